/** An extra ring that grows from nothing to full while the progress passes from `start` to `start + value`. */
export interface ProgressSegment { start: number, value: number, color: string }

/** How much of a segment's dash is still hidden. */
export function getSegmentOffset({ start, value }: ProgressSegment, progress: number, circumference: number): number {
  const filled = Math.min(Math.max((progress - start) / value, 0), 1)
  return circumference * (1 - filled)
}
