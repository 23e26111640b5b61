import { glyph } from './parts.ts'

export interface Animation {
  size: number
  /** The SVG content of each picture, and for how many milliseconds it is shown. */
  frames: { content: string; stays: number }[]
}

const spokes = 12

/** A turning wheel with twelve spokes. */
const loading: Animation = {
  size: 96,
  frames: Array.from({ length: spokes }, (_, darkest) => ({
    stays: 80,
    content: Array.from({ length: spokes }, (_, spoke) => {
      const behind = (darkest - spoke + spokes) % spokes
      const grey = 150 + Math.min(behind, 7) * 11
      return `<path d="M48 8V26" transform="rotate(${spoke * 30} 48 48)" stroke="rgb(${grey}, ${grey}, ${grey})" stroke-width="9" stroke-linecap="round"/>`
    }).join(''),
  })),
}

/** The icon of a chosen tab. It jumps at once, and again from time to time. */
function hopping(icon: string): Animation {
  const heights = [0, 6, 10, 11, 8, 3, 0, 3, 4, 3, 0]
  return {
    size: 96,
    frames: heights.map((height, index) => ({
      stays: index === heights.length - 1 ? 4000 : 40,
      content: `<rect width="96" height="96" fill="#fff"/>${glyph(icon, 48, 50 - height, 80, '#ff5a41')}`,
    })),
  }
}

/** The tabs of the posting robot: home, library, monitor, settings. */
export const robotTabs = ['home-5', 'shopping-bag-3', 'radar', 'settings-3']

export const animations: Record<string, Animation> = {
  'ajax_loading.gif': loading,
  ...Object.fromEntries(robotTabs.map((icon, index) => [`icon/robot-font-${index + 1}.gif`, hopping(`${icon}-fill`)])),
}
