import { absolute, iconAddress } from '../core/addresses.ts'
import { scoreOf, timesDone } from '../core/tasks.ts'
import type { Call } from '../endpoints.ts'
import { goodsToLookAt } from '../goods/tasks.ts'

/** A task on the page of the daily sign-in. The app has other field names for each. */
interface Row {
  task: string
  /** How often the task has to be done. */
  times: number
  picture: string
  title: string
  intro: string
  fields: Record<'shown' | 'picture' | 'title' | 'intro' | 'score' | 'isDone', string>
}

const rows: Row[] = [
  {
    task: 'invite',
    times: 1,
    picture: 'mobile-phone',
    title: '分享APP',
    intro: '把海报发给一位朋友',
    fields: {
      shown: 'share',
      picture: 'shareimg',
      title: 'share_title',
      intro: 'share_jie',
      score: 'share_jifen',
      isDone: 'yingyong',
    },
  },
  {
    task: 'lookAround',
    times: 1,
    picture: 'eyes',
    title: '浏览商品',
    intro: `看看${goodsToLookAt}件喜欢的商品`,
    fields: {
      shown: 'browse',
      picture: 'liuimg',
      title: 'liu_title',
      intro: 'liu_jie',
      score: 'lian_jifen',
      isDone: 'readNum',
    },
  },
  {
    task: 'invite',
    times: 2,
    picture: 'handshake',
    title: '邀请粉丝',
    intro: '把海报发给第二位朋友',
    fields: {
      shown: 'fans',
      picture: 'fansimg',
      title: 'fans_title',
      intro: 'fans_jie',
      score: 'fans_jifen',
      isDone: 'yaofen',
    },
  },
]

export const tasksOfSignIn = ({ office, user, siteUrl }: Call) =>
  Object.fromEntries(
    rows.flatMap(({ task, times, picture, title, intro, fields }) => [
      [fields.shown, 1],
      [fields.picture, absolute(siteUrl, iconAddress(picture))],
      [fields.title, title],
      [fields.intro, intro],
      [fields.score, scoreOf(task)],
      [fields.isDone, user && timesDone(office, user, task) >= times ? 'yes' : 'no'],
    ]),
  )
