import type { CharterTemplate } from '@/api/spaceSettings'

declare module '@/platform/events' {
  interface AppEvents {
    /** The template that the user has chosen, for the settings page below. */
    sentTempleteVal: CharterTemplate
  }
}
