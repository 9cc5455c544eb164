import { goBack, pageBelow, relaunch } from '@/platform/navigation'

/** One page back. A page that a link opened has none below: from there the way out is the home page. */
export function leavePage(): void {
  if (pageBelow()) goBack()
  else void relaunch('pages/home/index')
}
