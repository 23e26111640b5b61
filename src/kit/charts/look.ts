/** Colours of all charts. A canvas can't read CSS variables. */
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

/** Makes a tooltip of these lines. ECharts would read a text as HTML, so this is an element. */
export function tip(...lines: string[]): HTMLElement {
  const text = document.createElement('span')
  text.style.whiteSpace = 'pre'
  text.textContent = lines.join('\n')
  return text
}
