import { glyph } from './parts.ts'

export interface Animation {
  size: number
  /** The markup of each picture, and how many milliseconds it stays. */
  frames: { content: string; stays: number }[]
}

const spokes = 12

/** Twelve spokes, of which the darkest goes round. */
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

/** A tab's icon that hops when it is chosen, and now and then afterwards. */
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
