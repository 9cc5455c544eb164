/** Returns a function to call at each tap. It answers whether that tap completes `count` taps within `period` ms. */
export function createTapCounter(count: number, period: number): (time: number) => boolean {
  let times: number[] = []
  return (time) => {
    times = [...times, time].filter(earlier => time - earlier <= period)
    return times.length >= count
  }
}
