/** Hides the middle of a stranger's name: 林****舟. */
export function hiddenName(name = ''): string {
  const letters = [...name]
  return name && `${letters[0]}****${letters.length > 1 ? letters.at(-1) : ''}`
}
