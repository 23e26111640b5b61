import { openBinding, pelDowxLoginVux } from '@/accounts'
import {
  noReply,
  offer,
  openForUser,
  openPage,
  pelDoaddTaskScoreVux,
  pelDoisLoginOpenVux,
  playTaskVideo,
  sendQuietly,
  showHome,
  uid,
} from '@/core'
import { H, storage } from '@/engine/page'
import { openPosters } from '../posters'
import { isDone, type TaskItem } from './records'

const explainClipboard = () =>
  openPage(
    'layer/hint',
    { title: '温馨提示', rule: '复制商品标题或链接再次进入APP点击弹窗搜索' },
    { name: 'rule', reload: true },
  )

const claimed = new Set<string>()

/** Who has done it already gets the points at once, and only once; others are led to where they can do it. */
async function claimOr(task: string, lead: () => unknown) {
  if (claimed.has(task)) return
  claimed.add(task)
  const isCredited = await pelDoaddTaskScoreVux(task, sendQuietly)
  if (isCredited) return
  claimed.delete(task)
  if (isCredited === false) lead()
  else if (uid()) H.toast(noReply)
}

async function offerWechat() {
  const question = { title: '是否绑定', content: '您还没有绑定微信', btn: ['取消', '立即绑定'] as [string, string] }
  if (await offer(question)) void pelDowxLoginVux()
}

/** The message centre reports the task as often as `taskNum` says. */
function readMessages({ count, finish }: TaskItem) {
  storage.set('taskNum', Number(count) - Number(finish))
  openPage('user/push-log-win')
}

/** What a tap does, by the name of the task. The screens to which it leads report the task once it is done. */
const kinds = new Map<string, (task: TaskItem) => unknown>([
  ['shareGoods', showHome],
  ['video', playTaskVideo],
  ['invite', openPosters],
  ['search', explainClipboard],
  ['board', explainClipboard],
  ['push', readMessages],
  ['sunburn', () => openForUser('goods/square-bask-single')],
  ['browseGoods', ({ time }) => openPage('marketing/task-goods', { time }, { reload: true })],
  ['mobile', () => claimOr('mobile', openBinding)],
  ['wechat', () => claimOr('wechat', offerWechat)],
  ['shopping', () => claimOr('shopping', showHome)],
  ['makeMoney', () => openPage('marketing/have-time-money')],
])

/** Nobody should watch a video for points that have no owner. */
export function goAddScore(key: string, task: TaskItem) {
  if (isDone(task)) return
  if (uid()) kinds.get(key)?.(task)
  else void pelDoisLoginOpenVux()
}
