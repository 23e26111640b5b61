/** Whether a value lies in a range such as "5,20", whose ends may be missing. */
export function isBetween(range = '', value: number): boolean {
  const [least, most] = range.split(',')
  return (!least || value >= Number(least)) && (!most || value <= Number(most))
}
