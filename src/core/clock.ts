/** So many milliseconds apart, the phone's clock counts as right: replies tell only the second. */
const tolerance = 3000

/** How far the server's clock is ahead of the phone's, in milliseconds. */
let ahead = 0

/** Each reply says what time it is on the server. */
export function hearTime(date: string | null) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (!Number.isNaN(difference)) ahead = Math.abs(difference) > tolerance ? difference : 0
}

/**
 * The server's time in Unix seconds: sales begin, orders end and prizes are drawn by it, however slow or fast the clock of a
 * phone is.
 */
export const serverSeconds = () => Math.floor((Date.now() + ahead) / 1000)
