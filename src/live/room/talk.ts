import { engine, on, parseJson } from '@/engine/page'
import { askQuietly, setting, stored, uid, type Value } from '@/core'
import type { LiveGoods } from '../record'

/** The kinds of messages in the group of a live room. The server sends all but the comments and the end. */
export const talkTypes = {
  came: 1,
  bought: 2,
  inCart: 3,
  explains: 4,
  ordered: 5,
  viewer: 6,
  anchor: 7,
  end: 8,
  banned: 9,
} as const

/** What is said in a live room; it travels as a JSON text. */
export interface LiveImMessage {
  type: (typeof talkTypes)[keyof typeof talkTypes]
  /** Empty when there is only something to know, such as how many are left. */
  text: string
  name?: string
  /** How many are in the room now. */
  num?: Value
  now_goods?: LiveGoods | ''
  /** The ids of all that is sold, when the anchor may have changed it. */
  goods_data?: readonly Value[]
  /** Where the picture comes from from now on, when that changes along. */
  bourl?: string
}

/**
 * Takes part in the talk of a live room, until the page closes. Without a user, a signature, a login or a group the room
 * stays silent.
 *
 *     const talk = useTalk((message) => comments.value.push(message))
 *     await talk.join(live.groupid)
 *     await talk.send({ type: talkTypes.viewer, text: '多少钱？' })
 */
export function useTalk(hear: (message: LiveImMessage) => void) {
  const { messenger } = engine.partners
  let joined = ''

  async function isLoggedIn() {
    if (!uid() || !(await messenger.init(String(setting().anchor?.sdkappid ?? '')))) return false
    if (messenger.user() === uid()) return true
    const signature = await askQuietly<string>('anchor_user/anchorEdit', { type: 'login' }, 'POST')
    return signature !== undefined && messenger.login(uid(), signature)
  }

  on('groupmessage', ({ group, text }) => {
    const message = group === joined ? parseJson<LiveImMessage>(text) : undefined
    if (message?.type) hear(message)
  })

  function leave() {
    if (joined) void messenger.leave(joined)
    joined = ''
  }
  addEventListener('pagehide', leave)
  on('loginOutSuccessEvent', leave)

  return {
    async join(group: string) {
      if (!group || !(await isLoggedIn())) return false
      if (joined === group) return true
      // The room greets who comes before it answers them.
      joined = group
      const isIn = await messenger.join(group)
      if (!isIn) joined = ''
      return isIn
    },
    send: async (message: Omit<LiveImMessage, 'name'> & { name?: string }) =>
      joined !== '' && messenger.send(joined, JSON.stringify({ name: stored('username'), ...message })),
    leave,
  }
}
