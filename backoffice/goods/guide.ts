/*
 * Makes the coupon guide as a picture and as a film, both from the same steps, and works out the
 * number of coupon users. The picture is an SVG of cards with the icons laid over it, while the
 * film treats the steps as if they were pictures of goods.
 */
import sharp from 'sharp'
import { centred, cutOut } from '../drawing/illustrations.ts'
import { cached } from '../drawing/cache.ts'
import { svg, text } from '../drawing/svg.ts'
import { catalogue } from './catalogue.ts'
import { film } from './film.ts'

/** The steps of the guide that shows new members how to find coupons. */
const steps = [
  { icon: 'shopping-bags', hue: 20, title: '复制宝贝标题', line: '在购物平台选好商品，复制标题或链接' },
  { icon: 'magnifying-glass-tilted-left', hue: 205, title: '打开小鹿查券', line: '粘贴到搜索框，马上看到优惠券和返利' },
  { icon: 'ticket', hue: 350, title: '领券再购买', line: '领券后下单，确认收货后返利到账' },
]

const width = 750
const stepHeight = 250

export const guidePicture = () =>
  cached({ guide: steps, stepHeight }, async () => {
    const cards = steps.map(({ hue, title, line }, index) => {
      const top = index * stepHeight
      return `<rect x="10" y="${top + 10}" width="730" height="${stepHeight - 20}" rx="28" fill="hsl(${hue}, 80%, 96%)"/>
        ${text(250, top + 112, `${index + 1}. ${title}`, { size: 40, bold: true, color: `hsl(${hue}, 45%, 30%)` })}
        ${text(250, top + 168, line, { size: 25, color: `hsl(${hue}, 30%, 42%)`, within: 460 })}`
    })
    const objects = await Promise.all(steps.map(({ icon }) => cutOut(icon, 140)))
    // Icons are centred in their cards, at heights 125, 375 and 625. A step whose icon can't be
    // drawn keeps its card and text.
    return sharp(Buffer.from(svg(width, steps.length * stepHeight, cards.join(''))))
      .composite(objects.flatMap((drawn, index) => (drawn ? centred(drawn, 130, (index + 0.5) * stepHeight) : [])))
      .webp({ quality: 86 })
      .toBuffer()
  })

/**
 * The film splits its intro at this comma again, so each title gets its own scene. A title must
 * therefore contain neither this comma nor a full-width exclamation mark.
 */
export const guideFilm = () =>
  film({ pictures: steps, shortTitle: '先领券，再购买', intro: steps.map(({ title }) => title).join('，') })

/**
 * Purchases counted per user: 48,000 sales with a coupon would give 2000 users.
 */
const boughtByEach = 24

/** The number of coupon users that the app shows. It follows from the sales of goods with a coupon. */
export const couponMembers = Math.round(
  catalogue.reduce((sum, { coupon, volume }) => sum + (coupon ? volume : 0), 0) / boughtByEach,
)
