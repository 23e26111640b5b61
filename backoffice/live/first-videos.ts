/*
 * Invents the short videos with which an office opens, along with their films, figures and
 * comments. `firstVideos` takes subjects from the member's shop and then from the shop of each
 * show; `videoAbout` makes a video of each, and the inner `add` gives it an id and comments. The
 * dice are named after shop, anchor, goods or video id, so those names and the order of the rolls
 * decide what comes out.
 */
import { allUsers } from '../accounts/users.ts'
import { bannerAddress } from '../core/addresses.ts'
import { day } from '../core/calendar.ts'
import { filmLength } from '../goods/film.ts'
import { dice, type Dice } from '../core/random.ts'
import type { MallGoods } from '../wares/goods.ts'
import { openingGoods } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { programme, type Show } from './programme.ts'
import { stages, type Comment, type Film, type Video, type Videos } from './videos.ts'

/** Titles of videos. `{}` stands for the kind of goods. */
const titles = [
  '后悔没早买的 {}',
  '{} 我只认这一款',
  '被问了八百遍的 {}',
  '{} 怎么挑不踩雷',
  '用了一个月的 {}',
  '一分钟看懂 {}',
  '{} 开箱测评',
  '回购三次的 {}',
]
/**
 * In letters, without the `{}` and the space of the pattern. The shortest pattern adds four
 * letters, so a kind's name may have at most 12; beyond that no title is left to pick.
 */
const longestTitle = 16

const intros = [
  '{boasts}，{use}特别合适。喜欢的点下方同款，先领券再下单。',
  '自己家里一直在用，{boasts}，一点不夸张。有问题评论区问我。',
  '挑了好多家才定下来，{boasts}，{use}也合适，可以闭眼入。',
  '老粉都知道我不乱推荐，这款{boasts}，券后价很实在。',
]

export const sayings = [
  '讲得好清楚，已经下单了',
  '有没有小一点的？',
  '等了一个星期，终于又有货了！',
  '和我上次买的是同一家吗',
  '刚收到，比视频里还好看',
  '券领到了，谢谢主播',
  '想看和另一款的对比',
  '给我妈买了一个，她说好用',
  '第二次回购了，质量一直很稳',
  '请问几天能到？',
  '本来没想买，看完就忍不住了哈哈',
  '求多出这种视频，不啰嗦',
  '颜色选哪个好呀，纠结半天了',
  '室友看到也要了链接',
  '价格比我在店里看到的便宜不少',
  '用了两周回来说一声，真的不错',
  '背景音乐叫什么名字？',
  '关注你一年了，推荐的都没踩过雷',
]

/** A shop's goods that users of every grade may buy. */
const shelfOf = (store: string) =>
  openingGoods.Z.filter((goods) => goods.store.id === store && goods.sort && !goods.grants && !goods.level)

/** The film about these goods. The server draws it when it is first watched. */
const filmOf = ({ id, sort }: MallGoods): Film => ({
  path: `pic/goods/video/mall/${id}.webm`,
  img: `pic/goods/video/mall/${id}.webp`,
  length: filmLength(sort!.boasts.length),
})

/** The goods of a shop for which there are videos: one of each kind. */
export const subjectsOf = (store: string): MallGoods[] => [
  ...new Map(shelfOf(store).map((goods) => [goods.sort!.kind.id, goods])).values(),
]

const subjects = (store: string, count: number) => dice(`subjects ${store}`).some(subjectsOf(store), count)

/**
 * Divides the time since the video into equal gaps and puts one comment at a random point in each,
 * so they stay in order. With three comments on a video 90000 seconds old, the second comes 30000
 * to 60000 seconds after it.
 */
function commentsSince(time: number, now: number, uids: number[], roll: Dice): Comment[] {
  const texts = roll.some(sayings, roll.between(1, 9))
  const gap = (now - time) / texts.length
  return texts.map((text, index) => {
    return { uid: roll.pick(uids), text, time: time + Math.round((index + roll.next()) * gap) }
  })
}

type Host = Pick<Show, 'anchor' | 'tag' | 'store' | 'followers'>

/**
 * `ago` counts days, and a random part of a day is added: 9 means nine to ten days before `now`.
 */
export function videoAbout(goods: MallGoods, { anchor, tag, store, followers }: Host, now: number, ago: number) {
  const roll = dice(`video ${anchor} ${goods.id}`)
  const { boasts, kind } = goods.sort!
  const { name, uses } = kind
  const [{ icon, hue }] = goods.pictures
  const title = roll.pick(titles.filter((one) => one.length + name.length - 3 <= longestTitle))
  const [first, second] = title.replace('{}', name).split(' ')
  const time = now - Math.round((ago + roll.next()) * day)
  // From 5 to 65 percent of the followers: 130 to 1690 views for the member's 2600.
  const views = Math.round(followers * (0.05 + roll.next() * 0.6))
  return {
    anchor,
    title: first + second,
    intro: roll.pick(intros).replace('{boasts}', boasts.slice(0, 2).join('、')).replace('{use}', roll.pick(uses)),
    img: bannerAddress({ title: first, subtitle: second, emoji: icon, hue, width: 540, height: 720 }),
    film: filmOf(goods),
    tag,
    goods: [...new Set([goods.id, ...roll.some(shelfOf(store), roll.between(0, 2)).map(({ id }) => id)])],
    time,
    views,
    others: Math.round(views * (0.02 + roll.next() * 0.08)),
  }
}

const perShow = 5

/** The member who is an anchor. `films` are her films: how many days ago she made each, and the state of its video. */
const member: Host = { anchor: '8010', tag: 5, store: '601', followers: 2600 }
/**
 * Paired by position with the subjects of the shop, so a shop with fewer kinds leaves the last
 * films out. A film without a state stays in the library and gets no post.
 */
const films: [ago: number, stage?: keyof typeof stages][] = [
  [41, 'published'],
  [27, 'published'],
  [19, 'withdrawn'],
  [12, 'published'],
  [9],
  [4, 'published'],
  [3],
  [1],
]

/** The videos with which an office opens. */
export function firstVideos(office: Office): Videos {
  const now = office.seconds()
  const videos: Videos = { library: [], posts: [], lastId: 30_000 }
  const viewers = allUsers(office).flatMap(({ uid, mobile, anchor }) => (mobile || anchor ? [] : uid))

  function add(video: ReturnType<typeof videoAbout>, more: Partial<Video> = {}) {
    const id = ++videos.lastId
    const comments = commentsSince(video.time, now, viewers, dice(`comments ${id}`))
    videos.posts.push({ ...video, id, stage: stages.published, likes: [], comments, ...more })
  }

  for (const [index, goods] of subjects(member.store, films.length).entries()) {
    const [ago, stage] = films[index]
    const video = videoAbout(goods, member, now, ago)
    // Films and posts draw ids from the same counter, so a film never shares its id with a video.
    const source = ++videos.lastId
    videos.library.push({ ...video.film, id: source, anchor: member.anchor, time: video.time - 3600 })
    if (stage) add(video, { source, stage: stages[stage] })
  }
  // The remainder shifts the days between anchors: 8003 starts at 3, then 12, 21, 30 and 39 days
  // ago.
  for (const show of programme)
    for (const [index, goods] of subjects(show.store, perShow).entries())
      add(videoAbout(goods, show, now, index * 9 + (Number(show.anchor) % 8)))

  // Posts were added anchor by anchor. This puts the oldest first, while the ids keep the order of
  // adding.
  videos.posts.sort((one, other) => one.time - other.time)
  return videos
}
