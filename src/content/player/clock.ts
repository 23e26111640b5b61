/** Formats a position in a video as minutes and seconds. Hours count as minutes, as in 75:00. */
export function clock(seconds: number): string {
  const wholeSeconds = Number.isFinite(seconds) ? Math.floor(seconds) : 0
  return `${Math.floor(wholeSeconds / 60)}:${String(wholeSeconds % 60).padStart(2, '0')}`
}
