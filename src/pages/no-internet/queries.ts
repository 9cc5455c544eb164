import type { ScanAim } from '@/utils/scan'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `aim` is that of the scan which the user can repeat here. */
    'pages/no-internet/no-internet': { aim?: ScanAim }
  }
}
