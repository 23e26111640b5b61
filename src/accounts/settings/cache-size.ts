const units = [...'BKMGTPEZY']

/** Formats a number of bytes with three digits and a unit: 2.05 K. */
export function pelDobytesToSizeVux(bytes: number): string {
  if (!bytes) return '0 B'
  let [size, unit] = [bytes, 0]
  // A size that is rounded to 1000 gets the next unit.
  while (Number(size.toPrecision(3)) >= 1000) {
    size /= 1000
    unit++
  }
  return `${size.toPrecision(3)} ${units[unit]}`
}
