/** An amount as short as an axis needs it. */
export function axisLabel(value: number): string {
  if (Math.abs(value) < 1e4) return String(value)
  return Math.abs(value) < 1e7 ? `${value / 1e4}万` : `${value / 1e7}千万`
}
