/** The classes that show where a check by others stands. "advice" is for the time before the first try. */
export const tones = {
  advice: { icon: 'ph-warning-circle', text: 'text-warning-deep', ground: 'bg-warning-soft' },
  waiting: { icon: 'ph-clock-fill text-warning', text: 'text-warning-deep', ground: 'bg-warning-soft' },
  passed: { icon: 'ph-check-circle-fill text-success', text: 'text-success-deep', ground: 'bg-success-soft' },
  failed: { icon: 'ph-x-circle-fill text-danger', text: 'text-danger-deep', ground: 'bg-danger-soft' },
}
export type BannerTone = keyof typeof tones

/** What a `state-banner` shows. */
export interface Banner { tone: BannerTone, title?: string, text?: string }
