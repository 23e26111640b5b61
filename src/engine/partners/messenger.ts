import type { PhoneContext } from '../phone/world'
import { openSocket, type Socket } from './socket'
import type { PartnerServer } from './server'
import type { Messenger } from './types'

type Call = { act: string } & Record<string, string>

const noAccount = { user: '', signature: '' }

const timeout = 10_000

/** All pages of the phone share one connection. */
export function createMessenger(context: Pick<PhoneContext, 'emit' | 'online'>, server: PartnerServer): Messenger {
  const waiting = new Map<number, { message: string; answer: (ok?: boolean) => void }>()
  /**
   * The groups that the phone has joined, each with the number of pages that need it. When one page follows another,
   * both have joined for a moment.
   */
  const groups = new Map<string, number>()
  let account = noAccount
  let socket: Socket | undefined
  let lastId = 0

  function count(group: string, change: number): number {
    const pages = (groups.get(group) ?? 0) + change
    if (pages > 0) groups.set(group, pages)
    else groups.delete(group)
    return pages
  }

  function receive(data: string | ArrayBuffer) {
    const { id, ok, group, text } = JSON.parse(String(data))
    if (id === undefined) context.emit('groupmessage', { group, text })
    else settle(id, ok)
  }

  function settle(id: number, ok?: boolean) {
    waiting.get(id)?.answer(ok)
    waiting.delete(id)
  }

  /** `undefined` if the connection breaks before the answer, or if no answer comes in time. */
  const request = (call: Call) =>
    new Promise<boolean | undefined>((answer) => {
      const id = ++lastId
      const message = JSON.stringify({ id, ...call })
      waiting.set(id, { message, answer })
      socket?.send(message)
      setTimeout(settle, timeout, id)
    })

  /** After a reconnect the server knows neither the user nor the groups. Unanswered requests are sent again, too. */
  async function restoreSession() {
    const unheard = [...waiting.values()]
    const isKnown = account.user ? request({ act: 'login', ...account }) : undefined
    for (const group of groups.keys()) void request({ act: 'join', group })
    for (const { message } of unheard) socket?.send(message)
    if ((await isKnown) === false) account = noAccount
  }

  function giveUp() {
    for (const id of waiting.keys()) settle(id)
    if (groups.size) return
    socket?.close()
    socket = undefined
  }

  async function ask(call: Call): Promise<boolean> {
    if (!context.online()) return false
    socket ??= openSocket(context, server.address('talk').href, {
      onOpen: restoreSession,
      onMessage: receive,
      onLost: giveUp,
      onEnd: giveUp,
    })
    return (await request(call)) ?? false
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
