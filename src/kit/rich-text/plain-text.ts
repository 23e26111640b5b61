/** The plain text of some markup. `keepLines` keeps its line breaks. */
export function plainText(html: string, { keepLines = false } = {}): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  if (keepLines) {
    for (const line of body.querySelectorAll('br')) line.replaceWith('\n')
    for (const block of body.querySelectorAll('div, p, li')) block.append('\n')
  }
  return body.textContent ?? ''
}
