import { demoPassword, demoPeople } from '../backend/seed.ts'
import { startServer } from '../backend/server.ts'
import { serveSource } from '../backend/web.ts'

/** The components, with a back end in a fresh world for those that ask one, and a person signed in. */
const { url, server } = await startServer({
  port: Number(process.env.PORT ?? 8090),
  serveWeb: async (web) => {
    const serve = await serveSource(web)
    return (request, response) => request.url === '/' ? void signIn().then(page => response.end(page)) : serve(request, response)
  },
})

async function signIn() {
  const payload = { userName: demoPeople[0]!.phoneNo, password: demoPassword, loginType: 1 }
  const reply = await server.inject({ method: 'POST', url: '/v1-zanth/user/login', payload })
  const loginInfo = JSON.stringify(JSON.stringify(reply.json().data))
  return `<script>localStorage.setItem('loginInfo', ${loginInfo}); location.replace('/gallery/')</script>`
}

console.log(`组件  ${url}`)
