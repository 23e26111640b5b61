/** Every way to choose one value of each group; a group is its name, followed by its values. None without groups. */
export const combinations = (groups: string[][]): string[][] =>
  groups.length
    ? groups.reduce<string[][]>(
        (found, [, ...values]) => found.flatMap((attr) => values.map((value) => [...attr, value])),
        [[]],
      )
    : []
