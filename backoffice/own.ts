/** What a table has under a key that came from outside. Keys that every object has, such as "constructor", are nothing. */
export const own = <T>(table: Record<string, T>, key = ''): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined
