import { frameName } from '@/engine/page'
import './face.css'

/** What each topic is known by: its colours, from the left to the right, and a thing beside its title. */
const faces = {
  sale: { from: '#ffd0c7', to: '#ffb1bd', art: 'alarm-clock' },
  hot: { from: '#ffe3b3', to: '#ffc2a1', art: 'fire' },
  ranking: { from: '#ffe9a8', to: '#ffcf8a', art: 'trophy' },
  coupons: { from: '#d3f6df', to: '#b4ebd3', art: 'admission-tickets' },
  brands: { from: '#e6e1ff', to: '#cfd3ff', art: 'crown' },
  brandShops: { from: '#d8ecff', to: '#bfdcff', art: 'shopping-bags' },
  venues: { from: '#ffdcd2', to: '#ffc0cb', art: 'party-popper' },
  recommended: { from: '#ffe1ec', to: '#ffc9dd', art: 'thumbs-up' },
  couponLive: { from: '#ffe0cf', to: '#ffbfa8', art: 'coin' },
  trend: { from: '#cdf5f1', to: '#b5e3f5', art: 'sunglasses' },
  featured: { from: '#e4f0ff', to: '#d6d0ff', art: 'gem-stone' },
}

export type FaceName = keyof typeof faces

const colors = ({ from, to }: { from: string; to: string }) => ({ '--face-from': from, '--face-to': to })

/**
 * The look of a topic's head, for whatever lies at the top of its window:
 *
 *     <TabWindow v-bind="face('sale')" … />
 */
export const face = (name: FaceName) => ({
  class: 'face',
  style: { ...colors(faces[name]), '--face-art': `url(/image/art/${faces[name].art}.webp)` },
})

/** The colours of the head go on behind the beginning of this page, and fade there. */
export function continueFace(name: FaceName) {
  for (const [color, value] of Object.entries(colors(faces[name]))) document.body.style.setProperty(color, value)
  document.body.classList.add('below-face')
  document.body.classList.toggle('in-frame', frameName !== '')
}
