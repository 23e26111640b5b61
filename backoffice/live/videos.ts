import { endsWithAccount } from '../accounts/closing.ts'
import { userByUid } from '../accounts/users.ts'
import { isDue } from '../core/calendar.ts'
import { letGo } from '../core/uploads.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { notify } from '../messages/inbox.ts'
import { asTimePasses, slice, type Office } from '../office.ts'
import { firstVideos } from './first-videos.ts'
import { anchorById } from './lives.ts'

/** The stages of a posted video, by the app's numbers. */
export const stages = { refused: 0, inReview: 1, published: 2, withdrawn: 3 }

/** A film: the addresses of the file and of its first frame, and the length in seconds. */
export interface Film {
  path: string
  img: string
  length: number
}

/** A film that an anchor keeps in their library. Times are in seconds. */
export interface LibraryFilm extends Film {
  id: number
  /** The anchor's id. */
  anchor: string
  time: number
}

export interface Comment {
  uid: number
  text: string
  time: number
}

/** A short video that sells goods. */
export interface Video {
  id: number
  /** The anchor's id. */
  anchor: string
  title: string
  intro: string
  /** The address of the cover, without the host. */
  img: string
  film: Film
  /** The id of the library's film from which it was made. */
  source?: number
  tag: number
  /** Ids of goods of the mall, in the order in which they are shown. */
  goods: string[]
  stage: number
  /** When the review ends. Only videos in review have it. */
  due?: number
  time: number
  views: number
  /** The uids of users who like it. */
  likes: number[]
  /** The number of further likes, of people without an account. */
  others: number
  /** The oldest first. */
  comments: Comment[]
}

export interface Videos {
  library: LibraryFilm[]
  /** The oldest first. */
  posts: Video[]
  lastId: number
}

export const videos = slice('videos', firstVideos)

endsWithAccount((office, { anchor }) => {
  const isTheirs = (one: { anchor: string }) => one.anchor === anchor?.id
  const known = videos(office)
  for (const { path, img } of known.library.filter(isTheirs)) letGo(office, path, img)
  for (const { img, film } of known.posts.filter(isTheirs)) letGo(office, img, film.path, film.img)
  known.library = known.library.filter((film) => !isTheirs(film))
  known.posts = known.posts.filter((video) => !isTheirs(video))
})

/** All posted videos, or those of one anchor, the latest first. */
export const postsOf = (office: Office, anchor?: string) =>
  videos(office)
    .posts.filter((video) => !anchor || video.anchor === anchor)
    .reverse()

export const isPublished = ({ stage }: Video) => stage === stages.published

/** Whether a film has become a video. A film whose video was refused can be used again. */
export const isUsed = (office: Office, { id }: LibraryFilm) =>
  videos(office).posts.some(({ source, stage }) => source === id && stage !== stages.refused)

/** Adds a film to the library. A film that the app sends again, because the answer got lost, is there once. */
export function keepFilm(office: Office, film: Omit<LibraryFilm, 'id' | 'time'>): LibraryFilm {
  const known = videos(office)
  const former = known.library.find(({ path }) => path === film.path)
  if (former) return former
  const kept = { ...film, id: ++known.lastId, time: office.seconds() }
  known.library.push(kept)
  return kept
}

/** How long a review takes, in seconds. */
const reviewTime = 120

type Draft = Pick<Video, 'anchor' | 'title' | 'intro' | 'img' | 'film' | 'source' | 'tag' | 'goods'>

/** Hands a video in to be reviewed. */
export function post(office: Office, draft: Draft): Video {
  const known = videos(office)
  const time = office.seconds()
  const fresh = { stage: stages.inReview, due: time + reviewTime, time, views: 0, likes: [], others: 0, comments: [] }
  const video = { ...draft, ...fresh, id: ++known.lastId }
  known.posts.push(video)
  return video
}

/** Words that the advertising law forbids. */
const superlatives = /国家级|世界级|最高级|最佳|全网最低|全国第一|绝对有效|根治/

function objection(office: Office, { title, intro, goods }: Video): string | undefined {
  const [word] = superlatives.exec(`${title} ${intro}`) ?? []
  if (word) return `标题或简介中含有广告法禁用词“${word}”，请修改后重新发布。`
  if (!goods.some((id) => findMallGoods(office, 'Z', id))) return '视频中的商品均已下架，请重新选择商品。'
}

function review(office: Office, video: Video) {
  const reason = objection(office, video)
  delete video.due
  video.stage = reason ? stages.refused : stages.published
  const anchor = userByUid(office, anchorById(office, video.anchor)?.uid ?? 0)
  const content = reason ?? '您的视频已通过审核，大家现在可以看到了。'
  const title = `视频“${video.title}”${reason ? '审核未通过' : '发布成功'}`
  if (anchor) notify(office, anchor, { kind: 4, type: 'shortVideo', title, content })
}

asTimePasses((office) => {
  const isReviewed = ({ due }: Video) => isDue(office, due)
  if (!videos.look(office).posts.some(isReviewed)) return
  for (const video of videos(office).posts.filter(isReviewed)) office.at(video.due! * 1000, () => review(office, video))
})
