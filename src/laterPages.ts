/** The pages past the sign-in, with their styles. The way to the sign-in loads nothing of this, so more pages don't slow it down. */
import type { App } from 'vue'
import type { PageLoaders } from './platform/navigation'
import './styles/all.css'

const files = import.meta.glob([
  './pages/**/*.vue',
  '!./pages/**/parts/**',
  '!./pages/login/login.vue',
  '!./pages/login/guide-page/{first,guide}-page.vue',
]) as PageLoaders

export function listLaterPages(root: App): PageLoaders {
  async function loadWithServices(load: PageLoaders[string]) {
    const [page, { publishServices }] = await Promise.all([load(), import('./services/services')])
    publishServices(root)
    return page
  }
  const toPath = (file: string) => file.slice('./'.length, -'.vue'.length)
  return Object.fromEntries(Object.entries(files).map(([file, load]) => [toPath(file), () => loadWithServices(load)]))
}
