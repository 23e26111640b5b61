import manifest from '../../config/manifest.json' with { type: 'json' }
import { userByUid, type User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import { book } from '../trade/books.ts'
import { nextId } from '../trade/state.ts'
import { texting } from './settings.ts'

interface Message {
  uid: number
  state: 'waiting' | 'sent' | 'failed'
  /** Cents. */
  cost: number
  /** Why it failed. */
  note: string
}

/** A text message to several fans. */
interface Sending {
  id: number
  uid: number
  number: string
  text: string
  /** How the fans were chosen, as a text for the user. */
  screening: string
  messages: Message[]
}

const sendings = slice('sendings', () => [] as Sending[])

export const sendingIn = (office: Office, id: string | number | undefined) =>
  sendings(office).find((one) => one.id === Number(id))

/**
 * The phone number of a fan, or '' without one. Invented fans have none in their account, so most of them get one here.
 */
export const numberOf = ({ uid, mobile, inviteCode }: User) =>
  mobile || (inviteCode === `F${uid}` && uid % 8 ? `139000${uid}` : '')

/** Sends the messages that wait, unless the provider is down. */
function handOver(office: Office, { text, messages }: Sending) {
  if (texting(office).isDown) return
  for (const message of messages) {
    if (message.state !== 'waiting') continue
    message.state = 'sent'
    const fan = userByUid(office, message.uid)
    const mobile = fan && numberOf(fan)
    if (mobile) office.phones.text({ mobile, text: `【${manifest.name}】${text}`, code: '', time: office.now() })
  }
}

/** Pays for messages to fans and sends them. `undefined` if there is too little money for them. */
export function sendTexts(
  office: Office,
  user: User,
  receivers: User[],
  about: Pick<Sending, 'text' | 'screening'>,
): Sending | undefined {
  const { price, refusing } = texting(office)
  const messages = receivers.map((fan): Message =>
    refusing.includes(numberOf(fan))
      ? { uid: fan.uid, state: 'failed', cost: 0, note: '对方已退订短信' }
      : { uid: fan.uid, state: 'waiting', cost: price, note: '' },
  )
  const id = nextId(sendings(office))
  const amount = messages.reduce((left, { cost }) => left - cost, 0)
  if (!book(office, user, { purse: 'texts', amount, name: '发送短信费用', about: { sending: id } })) return
  const number = `DX${office.seconds()}${String(id).padStart(4, '0')}`
  const sending: Sending = { id, uid: user.uid, number, messages, ...about }
  sendings(office).push(sending)
  handOver(office, sending)
  return sending
}

/** Sends a user's messages that still wait. */
export function sendWaiting(office: Office, { uid }: User) {
  for (const one of sendings(office)) if (one.uid === uid) handOver(office, one)
}
