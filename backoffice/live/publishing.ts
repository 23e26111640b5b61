/*
 * Keeps a library of uploaded films for anchors and turns those films into short videos. The app
 * first fetches upload credentials, stores the file, and then reports its path, which is checked
 * before the film enters the library. Posting takes an unused film from the library and adds a
 * video to the posts; that video can later be withdrawn, published again or removed. Library and
 * posts both belong to the state that `videos(office)` returns, and the handlers refuse a call
 * before they change any of it.
 */
import { absolute, uploadAddress } from '../core/addresses.ts'
import { isUpload, letGo, openUpload } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse, withLists, type Call, type UserCall } from '../endpoints.ts'
import { listIn } from '../fields.ts'
import { page } from '../core/paging.ts'
import { own } from '../own.ts'
import { storageCredentials } from '../partners/storage.ts'
import { followersFrom } from './followers.ts'
import { salesRecord, videoRecord } from './records.ts'
import { chosenGoods, ownAnchor } from './rooms.ts'
import { tags } from './tags.ts'
import { isUsed, keepFilm, post, postsOf, stages, videos, type LibraryFilm, type Video } from './videos.ts'

const noAnchor = '主播状态异常'

/**
 * What the anchor gets to see: the public record plus sales and new followers. Sales name their
 * video by a text id, so the number is turned into text before the comparison.
 */
const ownRecord = (call: Call, video: Video) => ({
  ...videoRecord(call, video),
  ...salesRecord(call.office, (live) => live.video === String(video.id)),
  newfans_num: followersFrom(call.office, { video: video.id }),
})

const filmRecord = ({ office, siteUrl }: Call, film: LibraryFilm) => ({
  id: film.id,
  path: absolute(siteUrl, film.path),
  img: absolute(siteUrl, film.img),
  length_time: film.length,
  status: isUsed(office, film) ? 1 : 0,
})

const bucket = 'shorts'
/** The largest film in megabytes, and the longest in seconds. */
const [largest, longest] = [100, 300]

/** The beginning of the names under which a user's films are stored. */
const prefixFor = ({ user }: UserCall) => `addvideo/${user.uid}`

/** Tells by its first bytes whether a file is an MP4, QuickTime or WebM film. */
const isFilm = async (file: Blob) =>
  /^([^]{4}ftyp|\x1aE\xdf\xa3)/.test(Buffer.from(await file.slice(0, 8).arrayBuffer()).toString('latin1'))

/**
 * `audit` selects the films that no video uses yet, `inaudit` those in use.
 */
const filters: Record<string, (call: Call, film: LibraryFilm) => boolean> = {
  audit: ({ office }, film) => !isUsed(office, film),
  inaudit: ({ office }, film) => isUsed(office, film),
}

/**
 * Longer texts are cut to these lengths, not refused.
 */
const [longestTitle, longestIntro] = [16, 500]

/**
 * A string, because it serves as a key of `operations` and is compared with the text in
 * `fields.type`.
 */
const publish = '3'

/** The actions of an anchor on a video, by the app's numbers. `from` is the stage that the video has to have. */
const operations: Record<string, { from?: number; act: (call: Call, video: Video) => void }> = {
  1: {
    // Removes the video at any stage, as there is no `from`. Its film stays in the library and can
    // be posted again.
    act({ office }, video) {
      const known = videos(office)
      known.posts = known.posts.filter((one) => one !== video)
    },
  },
  2: { from: stages.published, act: (_, video) => (video.stage = stages.withdrawn) },
  [publish]: { from: stages.withdrawn, act: (_, video) => (video.stage = stages.published) },
}

/** The anchor's library of films, and the short videos that are made of them. */
export const publishing = endpoints({
  'short_video/setting': forUser((call) => {
    if (!call.user.anchor) return refuse(noAnchor)
    // The grant counts in bytes and the app in megabytes: 100 becomes 100,000,000 here, while
    // `size` in the answer stays 100.
    const grant = { uid: call.user.uid, bucket, prefix: prefixFor(call), largest: largest * 1_000_000 }
    const credentials = storageCredentials(call.office, grant)
    const domain = absolute(call.siteUrl, uploadAddress(bucket))
    return ok({ CustomDomainName: domain, bucket, credentials, size: largest, time: longest })
  }),

  'short_video/getVideo': forUser((call) => {
    if (!ownAnchor(call)) return refuse(noAnchor)
    const { aid, type } = call.fields
    // A type without a filter gives the whole library of the anchor.
    const isWanted = own(filters, type) ?? (() => true)
    const found = videos(call.office).library.filter((film) => film.anchor === aid && isWanted(call, film))
    // `filter` has made a new array, so reversing it in place leaves the order of the library
    // alone.
    return page(found.reverse(), call.fields, 20, (film) => filmRecord(call, film))
  }),

  /** Adds a film to the library after the app has uploaded it. */
  'short_video/index': forUser(async (call) => {
    const { office, siteUrl, fields } = call
    if (!ownAnchor(call)) return refuse(noAnchor)
    // The app sends the full address, but uploads are opened and kept by their path within the
    // site.
    const path = (fields.path ?? '').replace(siteUrl, '')
    const isOwn = path.startsWith(`${uploadAddress(bucket)}/${prefixFor(call)}`)
    const film = isOwn ? await openUpload(office, path) : undefined
    // The content decides, not the name: WebM bytes stored as `.mp4` pass, and a text file with
    // that ending is refused.
    if (!film || !(await isFilm(film))) return refuse('视频上传失败，请重新上传')
    if (!isUpload(fields.img)) return refuse('视频封面上传失败，请重新上传')
    // Rounds to whole seconds between 0 and 300: '6.4' gives 6, '900' gives 300, and a missing or
    // unreadable length gives 0.
    const length = Math.min(Math.max(Math.round(Number(fields.length)) || 0, 0), longest)
    return ok(filmRecord(call, keepFilm(office, { anchor: fields.aid, path, img: fields.img, length })))
  }),

  'short_video/deleVideo': forUser((call) => {
    const { office, user, fields } = call
    if (!user.anchor) return refuse(noAnchor)
    const ids = listIn(fields.id)
    const known = videos(office)
    // Ids of other anchors' films match nothing and are passed over without an error.
    const isMeant = ({ id, anchor }: LibraryFilm) => anchor === user.anchor!.id && ids.includes(String(id))
    // Has to run before the library is filtered, or the films whose files are to be let go would
    // no longer be found.
    for (const { path, img } of known.library.filter(isMeant)) letGo(office, path, img)
    known.library = known.library.filter((film) => !isMeant(film))
    return ok('')
  }),

  'short_video/postVideo': withLists(
    ['goods_info'],
    forUser((call) => {
      const { office, fields } = call
      if (!ownAnchor(call)) return refuse(noAnchor)
      const film = videos(office).library.find(({ id, anchor }) => id === Number(fields.id) && anchor === fields.aid)
      // Trimming comes before the cut, so a title of blanks ends up empty and is refused below.
      const [title, intro] = [fields.title?.trim().slice(0, longestTitle), fields.intro?.trim().slice(0, longestIntro)]
      const goods = chosenGoods(call, fields.goods_info)
      if (!title) return refuse('请输入标题')
      if (!intro) return refuse('请输入简介')
      if (!isUpload(fields.img)) return refuse('请选择封面')
      if (!film) return refuse('请选择视频')
      if (isUsed(office, film)) return refuse('该视频已发布')
      if (typeof goods === 'string') return refuse(goods)
      if (!tags.some(({ id }) => id === Number(fields.cid))) return refuse('请选择标签')
      // The video gets its own copy of the film's path, picture and length, and remembers the
      // film's id as `source`. Its cover is the picture sent with the call, not the film's.
      const { id: source, path, img, length } = film
      const draft = {
        title,
        intro,
        img: fields.img,
        film: { path, img, length },
        source,
        tag: Number(fields.cid),
        goods,
      }
      return ok(post(office, { ...draft, anchor: fields.aid }).id)
    }),
  ),

  'short_video/videoList': forUser((call) =>
    ownAnchor(call)
      ? page(postsOf(call.office, call.fields.aid), call.fields, 20, (video) => ownRecord(call, video))
      : refuse(noAnchor),
  ),

  'short_video/videoOperation': forUser((call) => {
    const { office, user, fields } = call
    const video = postsOf(office, user.anchor?.id).find(({ id }) => id === Number(fields.id))
    const operation = own(operations, fields.type)
    if (!user.anchor || !video) return refuse('视频已下架')
    // An operation without `from` fits any stage, since the video's stage is then compared with
    // itself. Withdrawing a video that is already withdrawn fails here.
    if (!operation || (operation.from ?? video.stage) !== video.stage) return refuse('操作失败')
    // A banned anchor can still withdraw or remove videos, but not publish them again.
    if (fields.type === publish && user.anchor.isBanned) return refuse(noAnchor)
    operation.act(call, video)
    return ok('')
  }),
})
