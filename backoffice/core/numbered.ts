/** A numbered list as HTML, for rules and notes. */
export const numbered = (...lines: string[]) => lines.map((line, place) => `<p>${place + 1}. ${line}</p>`).join('')
