/** The value of a key that came from outside. It is `undefined` for inherited keys, such as "constructor". */
export const own = <T>(table: Record<string, T>, key = ''): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined
