import { frameName } from '@/engine/page'
import './topic-look.css'

/** The look of each topic: the colours of its header from left to right, and an illustration beside its title. */
const looks = {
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

export type TopicLook = keyof typeof looks

const colors = ({ from, to }: { from: string; to: string }) => ({ '--look-from': from, '--look-to': to })

/**
 * The class and the style for the header of a topic's window:
 *
 *     <TabWindow v-bind="topicLook('sale')" … />
 */
export const topicLook = (name: TopicLook) => ({
  class: 'topic-look',
  style: { ...colors(looks[name]), '--look-art': `url(/image/art/${looks[name].art}.webp)` },
})

/** Continues the colours of the header behind the beginning of this page, where they fade out. */
export function extendTopicLook(name: TopicLook) {
  for (const [color, value] of Object.entries(colors(looks[name]))) document.body.style.setProperty(color, value)
  document.body.classList.add('below-topic-head')
  document.body.classList.toggle('in-frame', frameName !== '')
}
