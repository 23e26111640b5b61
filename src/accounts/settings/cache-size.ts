const units = [...'BKMGTPEZY']

/** A size in bytes with three digits and the unit in which they are fewest: 2.05 K. */
export function pelDobytesToSizeVux(bytes: number): string {
  if (!bytes) return '0 B'
  let [size, unit] = [bytes, 0]
  // What rounds up to a thousand belongs to the next unit.
  while (Number(size.toPrecision(3)) >= 1000) {
    size /= 1000
    unit++
  }
  return `${size.toPrecision(3)} ${units[unit]}`
}
