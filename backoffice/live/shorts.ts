import { isRecent } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { anchorById } from './lives.ts'
import { anchorFacts, videoRecord } from './records.ts'
import { isPublished, postsOf, videos, type Comment, type Video } from './videos.ts'

const gone = '视频已下架'
const longestComment = 500
/** The most comments that are shown with a video, and the most that a user can write in a minute. */
const [mostShown, mostAMinute] = [500, 10]

/** The video that a call names, if the caller may watch it: anchors may also watch their own unpublished ones. */
function watched({ office, user, fields: { id } }: Call): Video | undefined {
  const video = videos(office).posts.find((one) => one.id === Number(id))
  return video && (isPublished(video) || video.anchor === user?.anchor?.id) ? video : undefined
}

/** Short videos for viewers: lists, likes and comments. */
export const shorts = endpoints({
  'short_video/getPostVideo'(call) {
    const { cid, aid } = call.fields
    const found = postsOf(call.office, aid).filter(
      (video) => isPublished(video) && (!Number(cid) || video.tag === Number(cid)),
    )
    return page(found, call.fields, 10, (video) => videoRecord(call, video))
  },

  'short_video/videoDetail'(call) {
    const video = watched(call)
    return video ? ok(videoRecord(call, video, mostShown)) : refuse(gone)
  },

  'short_video/videoWatch'(call) {
    const video = watched(call)
    if (!video) return refuse(gone)
    video.views++
    return ok('')
  },

  'short_video/videoLikes': forUser((call) => {
    const video = watched(call)
    if (!video) return refuse(gone)
    const others = video.likes.filter((uid) => uid !== call.user.uid)
    video.likes = call.fields.type === '1' ? [...others, call.user.uid] : others
    return ok('')
  }),

  'short_video/videoComment': forUser((call) => {
    const { office, user, fields } = call
    const video = watched(call)
    if (!video) return refuse(gone)
    if (!fields.count?.trim()) return refuse('请输入评论内容')
    const isTheirs = ({ uid, time }: Comment) => uid === user.uid && isRecent(office, time * 1000, 60_000)
    const lately = videos(office).posts.flatMap(({ comments }) => comments.slice(-mostShown).filter(isTheirs))
    if (lately.length >= mostAMinute) return refuse('评论太频繁，请稍后再试')
    video.comments.push({ uid: user.uid, text: fields.count.slice(0, longestComment), time: office.seconds() })
    return ok('')
  }),

  /** The anchor's public page. */
  'short_video/anchorUser': (call) =>
    anchorById(call.office, call.fields.aid) ? ok(anchorFacts(call, call.fields.aid)) : refuse('主播不存在'),
})
