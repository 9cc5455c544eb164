import { goBack, openLink, pageBelow, readLink } from '@/platform/navigation'

/** The real-name pages lead to one another. One that lies just below is returned to, and reloads, so that they don't pile up. */
export async function openOrReturn(link: string, opening: 'push' | 'replace' = 'push'): Promise<void> {
  const wanted = readLink(link)!
  const below = pageBelow()
  if (below?.path === wanted.path && below.query.businessId === wanted.query.businessId) goBack()
  else await openLink(link, opening)
}
