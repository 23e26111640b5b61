/** A gradient that gets darker towards the lower right. */
const shade = (id: string, light: string, dark: string) =>
  `<linearGradient id="${id}" x2=".8" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient>`

/**
 * A rectangle with round corners, measured in the 32 × 32 units of the drawing; what lies outside
 * 0 to 32 is cut off when `cutOut` draws it. `fill` is a plain colour or `url(#…)` with the id of
 * a `shade` in the same illustration. Such a gradient spans the box itself and not the whole
 * drawing, so a small box shows the full way from light to dark too. Boxes that come later cover
 * earlier ones: the fridge has its feet first, then the door over them, then the handles. Ids need
 * to be unique only within one illustration, as each is drawn in an SVG of its own.
 */
const box = (x: number, y: number, width: number, height: number, round: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`

/**
 * One blade of the fan, turned clockwise by `turn` degrees around the hub at (16, 11.5). Its
 * middle is 4.9 above the hub and it is 4.2 long to each side, so it reaches from 0.7 to 9.1 units
 * away from the hub. The inner end disappears under the white hub of radius 1.9, which is drawn
 * later, and the outer end just touches the inside of the ring, whose line of width 1 lies on
 * radius 9.6. A turn of 120 brings the middle to about (20.2, 14). The gradient `blade` has to be
 * defined in the same illustration, and it turns along with the shape.
 */
const blade = (turn: number) =>
  `<ellipse cx="16" cy="6.6" rx="3.1" ry="4.2" transform="rotate(${turn} 16 11.5)" fill="url(#blade)"/>`

/** Illustrations of goods that the icon set doesn't have, also 32 × 32 units. */
export const ownIllustrations: Partial<Record<string, string>> = {
  fridge: `${shade('door', '#f7fafd', '#b4c6db')}
    ${box(9.5, 28, 3, 2, 0.5, '#64748b')}${box(19.5, 28, 3, 2, 0.5, '#64748b')}
    ${box(8, 2, 16, 27, 2.5, 'url(#door)')}${box(8, 11.6, 16, 0.8, 0, '#8ea3bc')}
    ${box(10, 6, 1.3, 4, 0.6, '#7488a1')}${box(10, 14.5, 1.3, 7, 0.6, '#7488a1')}`,

  'electric-fan': `${shade('blade', '#7cc8ff', '#2f86e0')}${shade('foot', '#eef3f9', '#a9bbd0')}
    ${box(15, 20, 2, 8, 0, '#a9bbd0')}<ellipse cx="16" cy="28.6" rx="6.5" ry="1.8" fill="url(#foot)"/>
    <circle cx="16" cy="11.5" r="9.6" fill="#e6f1fb" stroke="#8fa6c0"/>
    ${[0, 120, 240].map(blade).join('')}
    <g fill="none" stroke="#fff" stroke-width=".35"><circle cx="16" cy="11.5" r="7.6"/><circle cx="16" cy="11.5" r="5"/></g>
    <circle cx="16" cy="11.5" r="1.9" fill="#fff"/>`,

  perfume: `${shade('glass', '#ffe3ec', '#f39ab5')}${shade('gold', '#ffe9a8', '#cf9a3a')}
    ${box(13, 9, 6, 4.5, 0.4, '#b98532')}${box(11.8, 2.5, 8.4, 7, 1.4, 'url(#gold)')}
    ${box(6.5, 12.5, 19, 17, 3.2, 'url(#glass)')}${box(8.5, 16, 15, 11.5, 2, '#ee7f9f')}
    ${box(11, 18.2, 10, 6.2, 0.8, '#fff6f8')}${box(13, 20.8, 6, 0.9, 0.4, '#d98ba1')}`,

  'solid-state-drive': `${shade('case', '#5d6b80', '#232b38')}
    ${box(13, 26, 6, 4, 1, '#c3ccd8')}${box(6.5, 3, 19, 24.5, 3.2, 'url(#case)')}
    ${box(9, 6, 14, 9.5, 1.6, '#3ec1c9')}${box(11, 8.4, 7, 1.2, 0.6, '#e8fbfc')}${box(11, 11.2, 10, 1.2, 0.6, '#a8e9ec')}
    <circle cx="21.6" cy="23.6" r="1" fill="#7dffa8"/>`,

  'yoga-mat': `${shade('mat', '#b79cf5', '#7453c9')}
    <path d="M8 21h20l2 5.5H11z" fill="#6746ba"/>${box(7.5, 8, 21.5, 14.5, 3, 'url(#mat)')}
    ${box(14, 8, 1.8, 14.5, 0, '#f3edff')}${box(22.5, 8, 1.8, 14.5, 0, '#f3edff')}
    <g fill="#cdb8fb" stroke="#6746ba" stroke-width=".8"><ellipse cx="7.5" cy="15.2" rx="4.6" ry="7.2"/>
    <ellipse cx="7.8" cy="15.6" rx="3" ry="4.8"/><ellipse cx="8" cy="16" rx="1.4" ry="2.4"/></g>`,

  'tea-cake': `${shade('leaves', '#93683f', '#4b301c')}
    <circle cx="16" cy="16" r="13.5" fill="url(#leaves)"/>
    <g fill="none" stroke="#b98a5a" stroke-width=".8" stroke-dasharray="2.2 3.1" stroke-linecap="round">
    <circle cx="16" cy="16" r="11.6"/><circle cx="16" cy="16" r="9.6" stroke="#3a2413"/><circle cx="16" cy="16" r="7.6"/></g>
    <circle cx="16" cy="16" r="5.4" fill="#f6ead0"/><circle cx="16" cy="16" r="3.9" fill="none" stroke="#b5362a" stroke-width=".9"/>
    <path d="M16 18.4c-2.2-1-2.2-3.4 0-4.9 2.2 1.5 2.2 3.9 0 4.9z" fill="#4f8a3c"/>`,

  'rice-cooker': `${shade('lid', '#ffffff', '#c9d3df')}${shade('pot', '#ffffff', '#b7c4d3')}
    ${box(12.5, 4, 7, 3, 1.5, '#7c8a9c')}<path d="M4.5 15c0-6 5-9 11.5-9s11.5 3 11.5 9z" fill="url(#lid)"/>
    ${box(4, 14.5, 24, 14.5, 5.5, 'url(#pot)')}${box(4, 14.3, 24, 1.6, 0.8, '#ff7a3d')}
    ${box(10.5, 19, 11, 7, 2, '#2b3442')}${box(12.5, 21, 4, 1.1, 0.5, '#7de3c3')}<circle cx="19" cy="22.6" r="1.3" fill="#ff7a3d"/>`,

  nappy: `${shade('fleece', '#ffffff', '#c4dcf2')}
    <path d="M3 7.5h26v6c-5.5.5-8.5 5-9.5 11.5-1.5 1-5.5 1-7 0C11.5 18.5 8.5 14 3 13.5z" fill="url(#fleece)" stroke="#a9c8e6" stroke-width=".6"/>
    ${box(3, 7.5, 26, 2.4, 0.6, '#8fc3f0')}${box(4, 10.6, 4, 2, 0.8, '#ffd166')}${box(24, 10.6, 4, 2, 0.8, '#ffd166')}
    <path d="M16 17.5l-2.4-2.4a1.5 1.5 0 0 1 2.4-1.8 1.5 1.5 0 0 1 2.4 1.8z" fill="#ff8fa3"/>`,

  'air-fryer': `${shade('shell', '#5a6575', '#1f2630')}
    ${box(9, 28, 14, 2, 0.8, '#161b22')}${box(6, 2.5, 20, 26.5, 7, 'url(#shell)')}
    ${box(8, 14, 16, 12.5, 3, '#39434f')}${box(12, 17.5, 8, 3.4, 1.7, '#dfe6ee')}
    <circle cx="16" cy="8.4" r="3.2" fill="#10151b" stroke="#ff9d4d"/>${box(15.6, 6.2, 0.8, 2.4, 0.4, '#fff')}`,

  humidifier: `${shade('tank', '#ffffff', '#b9d6ef')}
    <g fill="#d9ecfc"><circle cx="14" cy="7" r="2.6"/><circle cx="17.5" cy="5" r="3.2"/><circle cx="20" cy="7.6" r="2"/></g>
    ${box(13.5, 9.5, 5, 4, 1, '#8fb2d3')}${box(7.5, 12.5, 17, 17, 6, 'url(#tank)')}
    ${box(7.5, 24, 17, 5.5, 2.7, '#6fa3d4')}<path d="M16 15.5c2 2.6 2.6 3.5 2.6 4.6a2.6 2.6 0 0 1-5.2 0c0-1.1.6-2 2.6-4.6z" fill="#55aef0"/>`,

  'coffee-machine': `${shade('steel', '#f06a5d', '#b3332b')}
    ${box(6, 3, 20, 26.5, 2.8, 'url(#steel)')}${box(8.5, 11.5, 15, 14, 1.5, '#3a2522')}
    ${box(13.5, 11.5, 5, 3.2, 0.8, '#d5dbe2')}<path d="M12 18.5h7.5v3.6a2.4 2.4 0 0 1-2.4 2.4h-2.7a2.4 2.4 0 0 1-2.4-2.4z" fill="#fff"/>
    <circle cx="20" cy="20.6" r="1.4" fill="none" stroke="#fff" stroke-width=".8"/>${box(16 - 0.4, 14.7, 0.8, 3.8, 0, '#8a5a3a')}
    <circle cx="10.5" cy="7.3" r="1.3" fill="#fff"/><circle cx="14.5" cy="7.3" r="1.3" fill="#ffd9a0"/>${box(18, 6.5, 5.5, 1.6, 0.8, '#7d1f19')}`,

  juicer: `${shade('base', '#ffffff', '#c3cedb')}${shade('juice', '#ffc04d', '#f5812a')}
    ${box(10, 2, 12, 3, 1, '#5f7187')}<path d="M8.5 5h15l-1.8 15.5H10.3z" fill="#e4f0f8"/>
    <path d="M9.2 10.5h13.6l-1.2 10H10.4z" fill="url(#juice)"/><path d="M11.5 6.5h1.5l1 12h-1.2z" fill="#fff" opacity=".6"/>
    ${box(8, 20, 16, 9.5, 2.6, 'url(#base)')}<circle cx="16" cy="24.7" r="2.2" fill="#ff7a3d"/>`,
}
