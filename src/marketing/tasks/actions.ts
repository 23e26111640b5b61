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

/**
 * Claims the points of a task that the user may have done before. If they haven't, `openTask` shows where they can do
 * it. The points are claimed only once.
 */
async function claimOr(task: string, openTask: () => unknown) {
  if (claimed.has(task)) return
  claimed.add(task)
  const isCredited = await pelDoaddTaskScoreVux(task, sendQuietly)
  if (isCredited) return
  claimed.delete(task)
  if (isCredited === false) openTask()
  else if (uid()) H.toast(noReply)
}

async function offerWechat() {
  const question = { title: '是否绑定', content: '您还没有绑定微信', btn: ['取消', '立即绑定'] as [string, string] }
  if (await offer(question)) void pelDowxLoginVux()
}

/** Opens the message centre. `taskNum` tells it how many times looking at messages still earns points. */
function readMessages({ count, finish }: TaskItem) {
  storage.set('taskNum', Number(count) - Number(finish))
  openPage('user/push-log-win')
}

/** The action for a tap, by the name of the task. The page that it opens reports the task when the user has done it. */
const actions = new Map<string, (task: TaskItem) => unknown>([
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

/** Starts a task. Points need an account, so the user has to log in first. */
export function goAddScore(key: string, task: TaskItem) {
  if (isDone(task)) return
  if (uid()) actions.get(key)?.(task)
  else void pelDoisLoginOpenVux()
}
