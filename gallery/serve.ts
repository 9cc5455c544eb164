import { serveSource } from '../backend/core/web.ts'
import { signIn } from '../backend/demo/users.ts'
import { startServer } from '../backend/server.ts'

/** The components, with a back end in a fresh world for those that ask one, and a person signed in. */
const backend = await startServer({
  port: Number(process.env.PORT ?? 8090),
  serveWeb: async (web) => {
    const serve = await serveSource(web)
    return (request, response) => request.url === '/' ? void signInHere().then(page => response.end(page)) : serve(request, response)
  },
})

async function signInHere() {
  const loginInfo = JSON.stringify(JSON.stringify(await signIn(backend, '顾明远')))
  return `<script>localStorage.setItem('loginInfo', ${loginInfo}); location.replace('/gallery/')</script>`
}

console.log(`组件  ${backend.url}`)
