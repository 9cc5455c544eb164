import { goBack, goHome, pageBelow } from '@/platform/navigation'

/** Goes back one page. A page that a link opened has none below it, so the home page opens instead. */
export function leavePage(): void {
  if (pageBelow()) goBack()
  else goHome()
}
