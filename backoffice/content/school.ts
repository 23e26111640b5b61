import { bannerAddress } from '../core/addresses.ts'
import { dayNumbered, lastDays } from '../core/calendar.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { page } from '../goods/paging.ts'
import { lessons } from './lessons.ts'

const escaped = (markup: string) =>
  markup.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;')

function article({ office }: Call, place: number) {
  const { title, picture, paragraphs } = lessons[place]
  const [word, emoji, hue] = picture
  const week = Math.floor(lastDays(office, 1)[0].number / 7)
  const time = dayNumbered((week - (lessons.length - place)) * 7).at(10)
  return {
    id: place + 1,
    title,
    is_video: 0,
    img: bannerAddress({ title: word, emoji, hue, width: 300, height: 300 }),
    author: '小鹿商学院',
    create_time: time,
    view_count: Math.round((office.seconds() - time) / 500),
    content: escaped(paragraphs.map((text) => `<p>${text}</p>`).join('')),
  }
}

const latestFirst = lessons.map((_, place) => place).reverse()

/** The business school, in which users learn from the operator. */
export const school = endpoints({
  'business_school/index': (call) => {
    const reply = page(latestFirst, call.fields, 8, (place) => article(call, place))
    return reply.code === 1 ? ok({ banner: [], catalist: [], list: reply.data }) : reply
  },

  'business_school/content': (call) => {
    const place = Number(call.fields.id) - 1
    return lessons[place] ? ok(article(call, place)) : refuse('内容已下架')
  },
})
