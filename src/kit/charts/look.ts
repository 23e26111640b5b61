/** What all charts share. A canvas knows no variables of the style sheets. */
export const accent = '#ff454d'
export const hair = '#f0f0f0'
export const pale = '#999'

export const tooltip = {
  confine: true,
  padding: [4, 8],
  borderWidth: 0,
  textStyle: { color: '#fff', fontSize: 12 },
  extraCssText: 'background: linear-gradient(90deg, #ff383a, #ff5e5f)',
}

/** The lines of a tooltip. An element, so that nothing the server sends is read as markup. */
export function tip(...lines: string[]): HTMLElement {
  const text = document.createElement('span')
  text.style.whiteSpace = 'pre'
  text.textContent = lines.join('\n')
  return text
}
