/** Settles after so many milliseconds. */
export const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
