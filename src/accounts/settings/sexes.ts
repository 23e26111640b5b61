/** The server's codes and their texts, in the order in which the user can choose them. */
export const sexes = [
  { code: 2, text: '男' },
  { code: 1, text: '女' },
  { code: 0, text: '保密' },
]

/** Finds the entry for a code. An unknown code gets the first one. */
export const sexOf = (value: unknown) => sexes.find(({ code }) => code === Number(value ?? 2)) ?? sexes[0]
