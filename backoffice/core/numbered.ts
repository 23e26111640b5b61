/** Rules or notes below each other, each with its number, as markup. */
export const numbered = (...lines: string[]) => lines.map((line, place) => `<p>${place + 1}. ${line}</p>`).join('')
