/*
 * Answers the app's requests for the business school: a list by category, with banners, and one
 * lesson at a time. Lists are made of indexes into `lessons`, which `page` cuts and `record` turns
 * into replies only at the end. Opening a lesson raises its count in the office's state, and later
 * replies about it include that count.
 */
import { paragraphs } from '../accounts/applying.ts'
import { bannerAddress } from '../core/addresses.ts'
import { dayAfter } from '../core/calendar.ts'
import { openingDay } from '../core/opening.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { slice } from '../office.ts'
import { categories, lessons, type Lesson } from './lessons.ts'

/** How often users have opened each lesson, by its id. `record` adds a number of invented readers. */
const views = slice('lessonViews', () => ({}) as Record<number, number>)

function pictureOf({ picture, scenes }: Lesson) {
  if (!picture) return ''
  const [title, emoji, hue] = picture
  // Films get a wide picture of 16:9, lessons to read a square one.
  return bannerAddress({ title, emoji, hue, ...(scenes ? { width: 960, height: 540 } : { width: 300, height: 300 }) })
}

const isForAnchors = ({ category }: Lesson) => Boolean(categories[category].isForAnchors)

function record({ office, siteUrl }: Call, index: number) {
  const lesson = lessons[index]
  const id = index + 1
  // Counts from this lesson to the end, itself included, so the latest lesson for members and the
  // latest for anchors are both dated one week before the opening day, not on it.
  const weeksAgo = lessons.slice(index).filter((one) => isForAnchors(one) === isForAnchors(lesson)).length
  const time = dayAfter(openingDay(office), -weeksAgo * 7).at(10)
  // `view_count` gains one invented reader every 500 seconds, about 1210 a week, with the real
  // ones on top.
  return {
    id,
    cid: lesson.category + 1,
    title: lesson.title,
    is_video: lesson.scenes ? 1 : 0,
    img: pictureOf(lesson),
    videoPlayer: lesson.scenes ? `${siteUrl}pic/goods/video/school/${id}.webm` : '',
    author: '小鹿商学院',
    create_time: time,
    view_count: Math.round((office.seconds() - time) / 500) + (views(office)[id] ?? 0),
    content: paragraphs(...lesson.paragraphs),
  }
}

const latestFirst = lessons.map((_, index) => index).reverse()

/** The anchors' lessons of a category, the latest first. */
export const anchorLessons = (call: Call, category: '新人教程' | '平台规范及标准') =>
  latestFirst
    .filter((index) => categories[lessons[index].category].name === category)
    .map((index) => record(call, index))

const size = { width: 1080, height: 400 }

const banner = [
  bannerAddress({
    title: '小鹿商学院',
    subtitle: '每周一课，越分享越会分享',
    emoji: 'graduation-cap',
    hue: 28,
    ...size,
  }),
  bannerAddress({ title: '边看边学', subtitle: '十秒视频，一看就会', emoji: 'clapper-board', hue: 205, ...size }),
]

/**
 * Leaves out the anchors' categories but takes the ids from the full table, so that they match the
 * `cid` in `record`: index 2 becomes id 3.
 */
const catalist = categories.flatMap(({ name, emoji, hue, isForAnchors }, index) => {
  const img = bannerAddress({ title: '', emoji, hue, width: 330, height: 200 })
  return isForAnchors ? [] : { id: index + 1, name, img }
})

/** The business school with its lessons. */
export const school = endpoints({
  'business_school/index': (call) => {
    const { cid } = call.fields
    const wanted = latestFirst.filter((index) =>
      cid ? lessons[index].category + 1 === Number(cid) : !isForAnchors(lessons[index]),
    )
    const reply = page(wanted, call.fields, 8, (index) => record(call, index))
    return reply.code === 1 ? ok({ banner, catalist, list: reply.data }) : reply
  },

  'business_school/content': (call) => {
    const index = Number(call.fields.id) - 1
    if (!lessons[index]) return refuse('内容已下架')
    const seen = views(call.office)
    // Counted before `record` runs, so the reply includes this reader.
    seen[index + 1] = (seen[index + 1] ?? 0) + 1
    return ok(record(call, index))
  },
})

/** The content for the film of a lesson; `undefined` for lessons without a film. */
export function lessonFilm(id: string) {
  // An unknown id falls back to `{}`, which has no title, so it ends in `undefined` like a lesson
  // without scenes.
  const { title, scenes } = lessons[Number(id) - 1] ?? {}
  if (!title || !scenes) return undefined
  const [shortTitle] = title.split('：')
  return {
    shortTitle,
    pictures: scenes.map(({ picture }) => picture),
    intro: scenes.map(({ line }) => line).join('，'),
  }
}
