import { replacePage, topPage } from '@/platform/navigation'

/**
 * For the load of a page that links lead to: if its record is gone, the page that says so takes its place.
 * Whoever has gone on to another page meanwhile keeps that one, and comes back to a load of its own.
 */
export async function orNoContent<Record>(loading: Promise<Record | null | undefined>): Promise<Record | null> {
  const page = topPage()
  const record = await loading
  if (record) return record
  if (page === topPage()) await replacePage('pages/leilan/no-content/no-content')
  return null
}
