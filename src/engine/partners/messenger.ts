import { watch } from 'vue'
import type { Ground } from '../phone/world'
import { PageListeners } from './listeners'
import type { PartnerServer } from './server'
import type { Messenger } from './types'

type Wish = { act: string } & Record<string, string>

const nobody = { user: '', signature: '' }

const patience = 10_000
const beforeNextTry = 1000

/** One line for all pages of the phone. When it breaks, it is laid again, and the phone is in its groups as before. */
export function createMessenger({ settings }: Pick<Ground, 'settings'>, server: PartnerServer): Messenger {
  const messages = new PageListeners<{ group: string; text: string }>()
  const waiting = new Map<number, (ok: boolean) => void>()
  /** The groups that the phone is in, and how many pages want it there: one may open before another is gone. */
  const groups = new Map<string, number>()
  let account = nobody
  let line: WebSocket | undefined
  let lastId = 0

  function count(group: string, change: number): number {
    const pages = (groups.get(group) ?? 0) + change
    if (pages > 0) groups.set(group, pages)
    else groups.delete(group)
    return pages
  }

  const isCutOff = () => settings.connection === 'none'

  function hear({ data }: MessageEvent<string>) {
    const { id, ok, group, text } = JSON.parse(data)
    if (id === undefined) return messages.tell({ group, text })
    waiting.get(id)?.(ok)
    waiting.delete(id)
  }

  function request(line: WebSocket, wish: Wish, answer: (ok: boolean) => void) {
    const id = ++lastId
    waiting.set(id, answer)
    line.send(JSON.stringify({ id, ...wish }))
    return id
  }

  /** At the other end of a new line nobody knows who the user is, and in which groups. */
  function introduce(current: WebSocket) {
    if (!account.user) return
    request(current, { act: 'login', ...account }, (isKnown) => {
      // Where the line breaks instead of an answer, the next one tries again.
      if (!isKnown && line) account = nobody
    })
    for (const group of groups.keys()) request(current, { act: 'join', group }, () => undefined)
  }

  function connect() {
    const address = server.address('talk')
    address.protocol = address.protocol.replace('http', 'ws')
    const opened = new WebSocket(address)
    opened.onopen = () => introduce(opened)
    opened.onmessage = hear
    opened.onclose = () => {
      if (line !== opened) return
      line = undefined
      for (const answer of waiting.values()) answer(false)
      waiting.clear()
      if (groups.size) setTimeout(returnToGroups, beforeNextTry)
    }
    return (line = opened)
  }

  const isOpen = (line: WebSocket) =>
    line.readyState === WebSocket.OPEN ||
    new Promise<boolean>((resolve) => {
      line.addEventListener('open', () => resolve(true), { once: true })
      line.addEventListener('close', () => resolve(false), { once: true })
    })

  async function ask(wish: Wish): Promise<boolean> {
    if (isCutOff()) return false
    const current = line ?? connect()
    if (!(await isOpen(current))) return false
    return new Promise((resolve) => {
      const id = request(current, wish, resolve)
      setTimeout(() => waiting.delete(id) && resolve(false), patience)
    })
  }

  const returnToGroups = () => void (groups.size && !line && !isCutOff() && connect())

  watch(isCutOff, (isCutOff) => (isCutOff ? line?.close() : returnToGroups()))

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
    onMessage: (listener) => messages.add(listener),
  }
}
