/** All combinations of one value from each group. A group is a list with its name first and then its values. */
export const combinations = (groups: string[][]): string[][] =>
  groups.length
    ? groups.reduce<string[][]>(
        (found, [, ...values]) => found.flatMap((attr) => values.map((value) => [...attr, value])),
        [[]],
      )
    : []
