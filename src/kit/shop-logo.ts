import { platforms } from '@/core'

/**
 * The colour of each platform's logo. Logos are drawn here as SVG: they need no request and are sharp on every screen.
 */
const colors: Partial<Record<string, string>> = {
  B: '#f0184a',
  C: '#ff5a1f',
  J: '#e2231a',
  P: '#e8402f',
  W: '#e6168a',
  M: '#fa4b7d',
  S: '#f79400',
}

interface Style {
  /** The whole name instead of its first character. */
  isWhole?: boolean
  look: 'filled' | 'outlined' | 'soft'
  corner: number
}

const styles: Partial<Record<string, Style>> = {
  one: { look: 'filled', corner: 8 },
  two: { look: 'filled', corner: 16, isWhole: true },
  three: { look: 'outlined', corner: 8 },
  four: { look: 'outlined', corner: 16, isWhole: true },
  five: { look: 'filled', corner: 8, isWhole: true },
  six: { look: 'soft', corner: 8, isWhole: true },
  seven: { look: 'filled', corner: 16 },
}

const drawn = new Map<string, string>()

/** The address of a platform's logo, in one of seven styles. */
export function shopLogo(shopType?: string, style?: string): string {
  const key = `${shopType} ${style || 'one'}`
  if (!drawn.has(key)) drawn.set(key, draw(shopType ?? '', style || 'one'))
  return drawn.get(key)!
}

function draw(shopType: string, styleName: string): string {
  const color = colors[shopType]
  const style = styles[styleName]
  if (!color || !style) return ''
  const { name, short } = platforms[shopType]!
  const text = style.isWhole ? name : short
  const width = 10 + text.length * 22
  const box = {
    filled: `fill="${color}"`,
    outlined: `fill="#fff" stroke="${color}" stroke-width="2"`,
    soft: `fill="${color}" fill-opacity=".12"`,
  }[style.look]
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="32" viewBox="0 0 ${width} 32"><rect x="1" y="1" width="${width - 2}" height="30" rx="${style.corner}" ${box}/><text x="50%" y="23.5" text-anchor="middle" font-family="system-ui,sans-serif" font-size="21" fill="${style.look === 'filled' ? '#fff' : color}">${text}</text></svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
