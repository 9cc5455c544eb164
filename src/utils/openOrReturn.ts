import { goBack, openLink, pageStack, readLink, type OpenedPage } from '@/platform/navigation'

/** A form lies at most this far above the page that its matter started from. A page further down belongs to an earlier errand. */
const reach = 2

/**
 * For pages that lead to one another and reload when they are shown. If the link's page lies just below, the user returns to it,
 * so that the pages don't pile up. That page may lack a value of the link, such as the id of a record that has been made since.
 */
export async function openOrReturn(link: string, opening: 'push' | 'replace' = 'push'): Promise<void> {
  const wanted = readLink(link)!
  const isWanted = ({ path, query }: OpenedPage) =>
    path === wanted.path && Object.entries(wanted.query).every(([name, value]) => !query[name] || query[name] === value)
  const pagesBelow = pageStack.slice(-reach - 1, -1).reverse()
  const index = pagesBelow.findIndex(isWanted)
  if (index >= 0) goBack(index + 1)
  else await openLink(link, opening)
}
