import { engine, on, parseJson } from '@/engine/page'
import { askQuietly, setting, stored, uid, type Value } from '@/core'
import type { LiveGoods } from '../record'

/** The types of messages in a live room. The server sends all of them except comments and `end`. */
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

/** A message in a live room. It is sent as JSON. */
export interface LiveImMessage {
  type: (typeof talkTypes)[keyof typeof talkTypes]
  /** Empty if the message only has data, such as the number of viewers. */
  text: string
  name?: string
  /** The number of viewers in the room. */
  num?: Value
  now_goods?: LiveGoods | ''
  /** The ids of the goods, if the anchor may have changed them. */
  goods_data?: readonly Value[]
  /** The new address of the picture, if it has changed. */
  bourl?: string
}

/**
 * Connects the page to the messages of a live room, until the page closes. Without a user, a group or a login at the
 * messaging service there are no messages.
 *
 *     const talk = useTalk((message) => comments.value.push(message))
 *     await talk.join(live.groupid)
 *     await talk.send({ type: talkTypes.viewer, text: '多少钱？' })
 */
export function useTalk(onMessage: (message: LiveImMessage) => void) {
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
    if (message?.type) onMessage(message)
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
      // Set this before the call: the first message may come before its answer.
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
