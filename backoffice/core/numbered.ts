/** A numbered list as HTML, for rules and notes. */
export const numbered = (...lines: string[]) => lines.map((line, index) => `<p>${index + 1}. ${line}</p>`).join('')
