/** As the server counts them, in the order in which they are offered. */
export const sexes = [
  { code: 2, text: '男' },
  { code: 1, text: '女' },
  { code: 0, text: '保密' },
]

/** Anything that isn't known reads like the first. */
export const sexOf = (value: unknown) => sexes.find(({ code }) => code === Number(value ?? 2)) ?? sexes[0]
