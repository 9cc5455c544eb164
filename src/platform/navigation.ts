import { inject, markRaw, onMounted, onScopeDispose, shallowReactive, toValue, watch, type Component, type InjectionKey, type MaybeRefOrGetter } from 'vue'
import { entryPage, isPagePath, type PagePath } from '@/pages'
import { showToast } from './feedback'
import type { Queries, QueryArgument, QueryOf } from './pageQueries'
import { addQuery, toQuery } from './query'

/** What a page was opened with. Every value is a text, decoded once. An absent parameter is absent. */
export type Query = Record<string, string | undefined>

/**
 * What pages offer to the page above them, by name: a picker hands back its choice this way.
 * The page that calls a method declares it: `declare module '@/platform/navigation' { interface PageMethods { … } }`.
 */
export interface PageMethods {}

export interface OpenedPage {
  key: number
  path: PagePath
  query: Query
  component: Component
  methods: Partial<PageMethods>
  isShown: boolean
  /** Runs once, when the user has come back to this page and before it is shown. */
  beforeReturn?: () => void
  /** Takes the place of going back when the system's back key is pressed. */
  handleBackKey?: () => void
  hooks: Record<HookName, Set<Hook>>
}

type HookName = 'show' | 'hide' | 'unload'
/** A page that `renewTopPage` renews has been visible all the time, and should keep its place. */
type Hook = (isRenewal?: boolean) => void
export type PageLoaders = Record<string, () => Promise<{ default: Component }>>

/** The opened pages, the visible one last. Covered pages stay alive. */
export const pageStack = shallowReactive<OpenedPage[]>([])
export const pageKey: InjectionKey<OpenedPage> = Symbol('page')

let loaders: PageLoaders = {}
let getLaterLoaders: (() => Promise<PageLoaders>) | undefined
let lastKey = 0
/** The links whose pages are still loading. A second tap on one of them opens nothing. */
const loadingLinks = new Set<string>()
/** Rises when the pages that are still loading aren't wanted any more. */
let generation = 0
/** Drops the pages that are still loading, so that none opens on top of a page other than the one it was opened from. */
function dropLoadingPages() {
  generation++
  loadingLinks.clear()
}

export const topPage = (): OpenedPage | undefined => pageStack.at(-1)
export const pageBelow = (): OpenedPage | undefined => pageStack.at(-2)

export const writeLink = (path: PagePath, query: object = {}): string => addQuery(`/${path}`, toQuery(query))

/** A page's address with its query, every value encoded: a link that is kept or handed on, for `openLink`. */
export const pageLink = <Path extends PagePath>(path: Path, ...[query]: QueryArgument<Path>): string => writeLink(path, query as object | undefined)

/** The entry of the page table that a link names; nothing when there is none. */
export function readLink(link: string): { path: PagePath, query: Query } | undefined {
  const [address = '', ...rest] = link.split('?')
  const path = address.replace(/^\//, '')
  if (isPagePath(path)) return { path, query: Object.fromEntries(new URLSearchParams(rest.join('?'))) }
}

export const createPageRecord = (path: PagePath, query: Query, component: Component): OpenedPage => ({
  key: ++lastKey,
  path,
  query,
  component: markRaw(component),
  methods: {},
  isShown: false,
  hooks: { show: new Set(), hide: new Set(), unload: new Set() },
})

/** Nothing for an entry of the page table that has no file. */
async function findLoader(path: PagePath) {
  if (!loaders[path] && getLaterLoaders) {
    Object.assign(loaders, await getLaterLoaders())
    getLaterLoaders = undefined
  }
  return loaders[path]
}

/** A browser downloads the code of each page. That fails without a network, and once the server has another version of the app. This file is then gone too. */
async function tellLoadFailure() {
  showToast('网络异常，请稍后重试')
  const reply = await fetch(import.meta.url, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)
  if (reply?.status === 404) showToast('应用已更新，请刷新页面', { duration: 3000 })
}

async function createPage(link: string): Promise<OpenedPage | undefined> {
  // The query may hold a secret, so only the path is logged.
  const path = link.replace(/^\/|\?.*/g, '')
  const target = readLink(link)
  if (loadingLinks.has(link)) return
  loadingLinks.add(link)
  const startedIn = generation
  try {
    const load = target && await findLoader(target.path)
    if (!load) return void console.error(`at platform/navigation: 没有页面 ${path}`)
    const { default: component } = await load()
    if (startedIn !== generation) return
    return createPageRecord(target.path, target.query, component)
  }
  catch (error) {
    console.error(`at platform/navigation: ${path}`, error)
    if (startedIn === generation) void tellLoadFailure()
  }
  finally {
    loadingLinks.delete(link)
  }
}

/** Called whenever the number of steps that the user can go back may have changed. `history` hands it in. */
let handleStepsChange = () => {}
export const onStepsChange = (callback: () => void): void => { handleStepsChange = callback }

function runHooks(page: OpenedPage | undefined, name: HookName, isRenewal = false) {
  if (!page) return
  if (name !== 'unload') page.isShown = name === 'show'
  for (const run of [...page.hooks[name]]) run(isRenewal)
}

function returnTo(page?: OpenedPage) {
  page?.beforeReturn?.()
  delete page?.beforeReturn
  runHooks(page, 'show')
}

/** Replaces the pages from `start` on with `added`. The hooks run in the order that the user sees: hide, unload, show. */
function changeStack(start: number, ...added: OpenedPage[]) {
  const top = topPage()
  const removed = pageStack.slice(start)
  if (top?.isShown) runHooks(top, 'hide')
  pageStack.splice(start, removed.length, ...added)
  for (const page of removed.reverse()) runHooks(page, 'unload')
  if (!added.length) returnTo(topPage())
  handleStepsChange()
}

/** Downloads a page's code ahead of time, for a page that comes next or that must open without a network. */
export const preloadPage = async (path: PagePath): Promise<void> => void await findLoader(path).then(load => load?.()).catch(() => {})

/** Preloads several pages one after another, while the browser is idle. */
export async function preloadWhenIdle(paths: readonly PagePath[]): Promise<void> {
  for (const path of paths) {
    await new Promise(resolve => 'requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, 200))
    await preloadPage(path)
  }
}

const openings = {
  /** On top of the other pages. */
  push: () => pageStack.length,
  /** In place of the visible page. */
  replace: () => pageStack.length - 1,
  /** In place of the visible page and the one below it, such as a form and its last step. */
  replaceTwo: () => Math.max(0, pageStack.length - 2),
  /** In place of all pages. */
  relaunch: () => 0,
}

/** Opens a link that `pageLink` made, or one that came from outside as a text. */
export async function openLink(link: string, opening: keyof typeof openings = 'push'): Promise<OpenedPage | undefined> {
  if (opening === 'relaunch') dropLoadingPages()
  const page = await createPage(link)
  if (page) changeStack(openings[opening](), page)
  return page
}

/** Opens a page on top of the others. */
export const openPage = <Path extends PagePath>(path: Path, ...query: QueryArgument<Path>) => openLink(pageLink(path, ...query))

/** Opens a page in place of the visible one. */
export const replacePage = <Path extends PagePath>(path: Path, ...query: QueryArgument<Path>) => openLink(pageLink(path, ...query), 'replace')

/** Closes every page and starts anew with this one. */
export const relaunch = <Path extends PagePath>(path: Path, ...query: QueryArgument<Path>) => openLink(pageLink(path, ...query), 'relaunch')

const LEFT = 'The user has gone to another page.'

/** Awaits an answer after which the caller navigates. If the user has left the page by then, it throws a value that ends the caller silently. */
export async function whileHere<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const page = topPage()
  const value = await answer
  if (page !== topPage()) throw LEFT
  return value
}

/** Back to the page below; on the only page it does nothing. */
export function goBack(steps = 1): void {
  const start = Math.max(1, pageStack.length - steps)
  if (start === pageStack.length) return
  dropLoadingPages()
  changeStack(start)
}

/** Goes back to the newest page of this path, which may be the visible one. Returns false if none is open. */
export function goBackTo(path: PagePath): boolean {
  const place = pageStack.findLastIndex(page => page.path === path)
  if (place >= 0) goBack(pageStack.length - 1 - place)
  return place >= 0
}

/** Back to the home page, which opens anew only if it isn't among the opened pages. */
export function goHome(): void {
  if (!goBackTo('pages/home/index')) void relaunch('pages/home/index')
}

/** What lies over a page, such as a sheet, or over all pages, such as the scanner. */
interface Cover { close: () => void, page?: OpenedPage }
const covers = shallowReactive(new Set<Cover>())
/** A sheet counts only while its own page is on top. */
export const shownCovers = () => [...covers].filter(({ page }) => !page || page === topPage())

/** Registers what covers all pages, or one of them. The returned function unregisters it, and returns false if that has happened before. */
export function coverPages(close: () => void, page?: OpenedPage): () => boolean {
  const cover = { close, page }
  covers.add(cover)
  handleStepsChange()
  return () => {
    const wasThere = covers.delete(cover)
    handleStepsChange()
    return wasThere
  }
}

/** Registers what lies over this component's page for as long as `isOpen`. The back key closes the newest cover before it leaves the page. */
export function useCover(isOpen: MaybeRefOrGetter<unknown>, close: () => void): void {
  const page = inject(pageKey, undefined)
  watch(() => !!toValue(isOpen), (isCovered, _, onCleanup) => {
    if (isCovered) onCleanup(coverPages(close, page))
  }, { immediate: true })
}

/** Handles the system's back key. Returns true if there is nothing to go back to, so that the app should quit. */
export function handleBackKey(steps = 1): boolean {
  const cover = shownCovers().at(-1)
  const top = topPage()
  if (cover) cover.close()
  else if (top?.handleBackKey) top.handleBackKey()
  else if (pageBelow()) goBack(steps)
  else return true
  return false
}

/** The page that this component stands on. */
export const usePage = (): OpenedPage => inject(pageKey)!

/** The page's declared query: `useQuery<'pages/friend/friend-apply'>()`. A part that several pages show names the paths of all, joined by `|`. */
export const useQuery = <Path extends keyof Queries = never>(): QueryOf<Path> => usePage().query as QueryOf<Path>

/** Offers methods to the pages above, for as long as this page or part lives. */
export function offerMethods(offered: Partial<PageMethods>): void {
  const { methods } = usePage()
  Object.assign(methods, offered)
  onScopeDispose(() => {
    for (const name of Object.keys(offered) as (keyof PageMethods)[]) {
      if (methods[name] === offered[name]) delete methods[name]
    }
  })
}

/** Calls a method of the page below, if there is such a page and it offers the method. */
export function callPageBelow<Name extends keyof PageMethods>(name: Name, ...values: Parameters<PageMethods[Name]>): ReturnType<PageMethods[Name]> | undefined {
  const method = pageBelow()?.methods[name] as ((...values: unknown[]) => ReturnType<PageMethods[Name]>) | undefined
  return method?.(...values)
}

function useHook(name: HookName, run: Hook) {
  const { hooks } = usePage()
  hooks[name].add(run)
  onScopeDispose(() => hooks[name].delete(run))
}

/**
 * Runs each time the page becomes visible: opened, uncovered, or the app back in front. In a part that is mounted later it also runs at mounting.
 * It runs once more when what the page shows may be outdated, so it is the place to load that, and not what a form begins from.
 */
export function onShow(run: Hook): void {
  const page = usePage()
  useHook('show', run)
  onMounted(() => {
    if (page.isShown) run()
  })
}
export function onBackKey(handle: () => void): void {
  usePage().handleBackKey = handle
  handleStepsChange()
}
export const onHide = (run: () => void): void => useHook('hide', run)
export const onUnload = (run: () => void): void => useHook('unload', run)

/** For an event that makes a page load: a covered page loads once it is shown again. */
export function whenShown(load: () => unknown): () => void {
  const page = usePage()
  let isWaiting = false
  onShow(() => {
    if (isWaiting) load()
    isWaiting = false
  })
  return () => {
    if (page.isShown) load()
    else isWaiting = true
  }
}

/** Called by the page's frame once the page is mounted. */
export function showPage(page: OpenedPage): void {
  if (page === topPage()) runHooks(page, 'show')
}

/** These run the visible page's hooks when the app returns to the front or leaves it. */
export const showTopPage = (): void => runHooks(topPage(), 'show')
export const hideTopPage = (): void => runHooks(topPage(), 'hide')

let isSilent = false
/** Whether the loads that begin just now are silent. */
export const isLoadSilent = (): boolean => isSilent

/** Begins loads that the user hasn't asked for. If they are refused, he isn't told. */
export function loadSilently<Answer>(load: () => Answer): Answer {
  isSilent = true
  try {
    return load()
  }
  finally {
    isSilent = false
  }
}

/** Lets the visible page load again what it shows. A page that is still opening loads anyway. */
export function renewTopPage(): void {
  const page = topPage()
  if (page?.isShown) loadSilently(() => runHooks(page, 'show', true))
}

/** Opens the page that the browser's address names, else `firstPage`. A wrong address leaves an already opened page in place. */
export async function openAddress(firstPage: PagePath = entryPage): Promise<void> {
  const link = location.hash.slice(1)
  const target = readLink(link)
  // The address can change while the page of the last one still loads, and the newest must win.
  dropLoadingPages()
  const startedIn = generation
  // If the loaders can't be fetched, opening the page tries again and tells the user.
  const isPage = target && await findLoader(target.path).catch(() => true)
  if (startedIn !== generation) return
  if (isPage) return void await openLink(link, 'relaunch')
  if (link.length < 2 || !topPage()) return void await openLink(writeLink(firstPage), 'relaunch')
  console.error(`at platform/navigation: 没有页面 ${link.split('?')[0]}`)
  history.back()
}

/** The page loaders are handed in, because this module is a lower layer and can't import pages. The later ones are fetched on first use. */
export function startNavigation(firstLoaders: PageLoaders, getLater?: () => Promise<PageLoaders>): void {
  loaders = firstLoaders
  getLaterLoaders = getLater
}
