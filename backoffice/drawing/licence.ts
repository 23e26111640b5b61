/*
 * Draws a business licence as an SVG of 1000 × 720 and turns it into WebP with sharp. Later parts
 * of the SVG cover earlier ones: first the paper and its waves, then the two frames, the star and
 * the texts, and at the end the slightly transparent seal. The rows of facts come from `fact`, and
 * `star` draws both the emblem and the middle of the seal.
 */
import sharp from 'sharp'
import { cached } from './cache.ts'
import { lines, svg, text } from './svg.ts'

export interface Licence {
  name: string
  /** The line of business. */
  line: string
  address: string
  number: string
}

const [width, height] = [1000, 720]
const [gold, ink, red] = ['#c9a45c', '#3b3630', '#d7382f']

/** The wave pattern of the paper. */
const waves = Array.from({ length: 30 }, (_, row) => {
  // The 30 rows lie at 70 to 650 and the eight arcs run from 60 to 940, so the pattern stays
  // within the inner frame.
  const y = 70 + row * 20
  return `<path d="M60 ${y}q55 -16 110 0t110 0t110 0t110 0t110 0t110 0t110 0t110 0" fill="none" stroke="#efe2c4"/>`
}).join('')

const star = (x: number, y: number, radius: number, colour: string) => {
  // Ten corners in steps of 36°, starting at the top; odd ones reach only 40 % of the radius. With
  // (500, 104) and radius 34, the first corner is (500, 70) and the second about (508, 93).
  const points = Array.from({ length: 10 }, (_, index) => {
    const [angle, reach] = [(index * Math.PI) / 5, index % 2 ? radius * 0.4 : radius]
    return `${x + Math.sin(angle) * reach},${y - Math.cos(angle) * reach}`
  })
  return `<polygon points="${points.join(' ')}" fill="${colour}"/>`
}

function fact(name: string, content: string, y: number) {
  // Further lines go 36 lower each. As `licence` sets its rows 58 apart, a second line still fits
  // before the next row, but a third one, 72 lower, would run into it.
  const [first, ...more] = lines(content, 22, 2)
  return [
    text(130, y, name, { size: 24, color: '#8a7a58' }),
    text(290, y, first, { size: 26, color: ink }),
    ...more.map((line, index) => text(290, y + 36 * (index + 1), line, { size: 26, color: ink })),
  ].join('')
}

/** The business licence of a shop, as WebP. */
export const licence = (what: Licence): Promise<Buffer> =>
  cached({ licence: what }, () => {
    const { name, line, address, number } = what
    const paper = `
      <rect width="${width}" height="${height}" fill="#fffaf0"/>${waves}
      <rect x="24" y="24" width="952" height="672" rx="6" fill="none" stroke="${gold}" stroke-width="10"/>
      <rect x="42" y="42" width="916" height="636" rx="3" fill="none" stroke="${gold}" stroke-width="2"/>
      ${star(500, 104, 34, red)}
      ${text(500, 206, '营 业 执 照', { size: 60, color: ink, bold: true, anchor: 'middle' })}
      ${text(500, 250, `注册号 ${number}`, { size: 20, color: '#8a7a58', anchor: 'middle' })}
      ${fact('名　　称', name, 326)}${fact('类　　型', '个体工商户', 384)}
      ${fact('经营场所', address, 442)}${fact('经营范围', `${line}；凭许可证经营的项目以许可证为准`, 500)}
      <g opacity=".82" transform="rotate(-9 800 582)">
        <circle cx="800" cy="582" r="66" fill="none" stroke="${red}" stroke-width="5"/>${star(800, 574, 22, red)}
        ${text(800, 624, '登记专用章', { size: 19, color: red, bold: true, anchor: 'middle' })}
      </g>`
    return sharp(Buffer.from(svg(width, height, paper)))
      .webp({ quality: 88 })
      .toBuffer()
  })
