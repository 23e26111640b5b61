import { day, hour } from '../core/calendar.ts'
import { dice } from '../core/random.ts'
import { sayings, subjectsOf, videoAbout } from '../live/first-videos.ts'
import { programme, showOf, type Show } from '../live/programme.ts'
import { stages, videos } from '../live/videos.ts'
import type { Office } from '../office.ts'
import type { Habit } from './days.ts'
import { activeFans } from './people.ts'

/**
 * An anchor of the programme makes a new video about the goods whose video is the oldest. The new video replaces the old
 * one.
 */
function film(office: Office, show: Show) {
  const known = videos(office)
  const isAbout = (id: string) => (video: (typeof known.posts)[number]) =>
    video.anchor === show.anchor && video.goods[0] === id
  const indexOf = (id: string) => known.posts.findLastIndex(isAbout(id))
  const [goods] = subjectsOf(show.store).sort((one, other) => indexOf(one.id) - indexOf(other.id))
  const former = known.posts.find(isAbout(goods.id))
  known.posts = known.posts.filter((video) => video !== former)
  const fresh = { time: office.seconds(), views: 0, others: 0, likes: [], comments: [] }
  known.posts.push({ ...videoAbout(goods, show, 0, 0), ...fresh, id: ++known.lastId, stage: stages.published })
}

/** How long videos get new viewers, in seconds. There are fewer each day. */
const freshFor = 8 * day

/** Adds viewers, likes and comments to the videos of the last days. */
function watch(office: Office, seed: string) {
  const roll = dice(seed)
  const now = office.seconds()
  for (const video of videos(office).posts) {
    const show = showOf(video.anchor)
    if (!show || video.time < now - freshFor) continue
    const viewers = Math.round((show.followers * (0.02 + 0.08 * roll.next()) * day) / (now - video.time + day))
    video.views += viewers
    video.others += Math.round(viewers * (0.02 + roll.next() * 0.08))
    const text = roll.pick(sayings)
    if (roll.chance(0.5) && !video.comments.some((comment) => comment.text === text))
      video.comments.push({ uid: roll.pick(activeFans(office)).uid, text, time: now })
  }
}

/** Each day another anchor makes a video. Fans watch all recent ones one hour and four hours later. */
export const filming: Habit = ({ number, at }) => {
  const time = at(11 + 8 * dice(`filming ${number}`).next())
  const show = programme[number % programme.length]
  return [
    { time, act: (office) => film(office, show) },
    ...[1, 4].map((hours) => ({
      time: time + hours * hour,
      act: (office: Office) => watch(office, `watching ${number} ${hours}`),
    })),
  ]
}
