/** Shortens an amount for an axis: 12000 becomes 1.2万. */
export function axisLabel(value: number): string {
  if (Math.abs(value) < 1e4) return String(value)
  return Math.abs(value) < 1e7 ? `${value / 1e4}万` : `${value / 1e7}千万`
}
