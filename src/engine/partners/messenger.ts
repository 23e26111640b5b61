import type { Ground } from '../phone/world'
import { layLine, type Line } from './line'
import type { PartnerServer } from './server'
import type { Messenger } from './types'

type Wish = { act: string } & Record<string, string>

const nobody = { user: '', signature: '' }

const patience = 10_000

/** All pages of the phone share one connection. */
export function createMessenger(ground: Pick<Ground, 'emit' | 'online'>, server: PartnerServer): Messenger {
  const waiting = new Map<number, { message: string; answer: (ok?: boolean) => void }>()
  /**
   * The groups that the phone has joined, each with the number of pages that need it. When one page follows another,
   * both have joined for a moment.
   */
  const groups = new Map<string, number>()
  let account = nobody
  let line: Line | undefined
  let lastId = 0

  function count(group: string, change: number): number {
    const pages = (groups.get(group) ?? 0) + change
    if (pages > 0) groups.set(group, pages)
    else groups.delete(group)
    return pages
  }

  function hear(data: string | ArrayBuffer) {
    const { id, ok, group, text } = JSON.parse(String(data))
    if (id === undefined) ground.emit('groupmessage', { group, text })
    else settle(id, ok)
  }

  function settle(id: number, ok?: boolean) {
    waiting.get(id)?.answer(ok)
    waiting.delete(id)
  }

  /** `undefined` if the connection breaks before the answer, or if no answer comes in time. */
  const request = (wish: Wish) =>
    new Promise<boolean | undefined>((answer) => {
      const id = ++lastId
      const message = JSON.stringify({ id, ...wish })
      waiting.set(id, { message, answer })
      line?.send(message)
      setTimeout(settle, patience, id)
    })

  /** After a reconnect the server knows neither the user nor the groups. Unanswered requests are sent again, too. */
  async function introduce() {
    const unheard = [...waiting.values()]
    const isKnown = account.user ? request({ act: 'login', ...account }) : undefined
    for (const group of groups.keys()) void request({ act: 'join', group })
    for (const { message } of unheard) line?.send(message)
    if ((await isKnown) === false) account = nobody
  }

  function lose() {
    for (const id of waiting.keys()) settle(id)
    if (groups.size) return
    line?.close()
    line = undefined
  }

  async function ask(wish: Wish): Promise<boolean> {
    if (!ground.online()) return false
    line ??= layLine(ground, server.address('talk').href, { open: introduce, hear, lose, end: lose })
    return (await request(wish)) ?? false
  }

  return {
    init: async (appId) => appId !== '',
    user: () => account.user,
    async login(user, signature) {
      const isDone = await ask({ act: 'login', user, signature })
      if (isDone) account = { user, signature }
      return isDone
    },
    async join(group) {
      count(group, 1)
      const isDone = await ask({ act: 'join', group })
      if (!isDone) count(group, -1)
      return isDone
    },
    leave: async (group) => count(group, -1) > 0 || ask({ act: 'leave', group }),
    send: (group, text) => ask({ act: 'say', group, text }),
  }
}
