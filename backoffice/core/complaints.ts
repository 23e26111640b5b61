import { ok, refuse, tooLong, type ServerReply, type UserCall } from '../endpoints.ts'
import { slice } from '../office.ts'
import { isUpload } from './uploads.ts'

/** The shop or the anchor that the complaint is about, by id. */
type Accused = { store: string } | { anchor: string }

/** A user's complaint, for the operator to check. */
type Complaint = Accused & {
  uid: number
  /** The positions of the chosen kinds in the app's list, from 1 on. */
  about: number[]
  text: string
  pictures: string[]
  /** Seconds. */
  time: number
}

export const complaints = slice('complaints', () => ({ all: [] as Complaint[] }))

const [shortest, longest, mostPictures] = [10, 500, 3]

interface Replies {
  /** How many kinds there are. */
  kinds: number
  done: string
  again: string
}

/** Stores a complaint. A user can't complain twice about the same shop or anchor. */
export function complain(
  { office, user, fields }: UserCall,
  accused: Accused,
  { kinds, done, again }: Replies,
): ServerReply {
  const { type = '', intro = '', images = '' } = fields
  const { all } = complaints(office)
  const about = [...new Set(type.split('|').map(Number))]
  const isSame = (other: Complaint) => Object.entries(accused).every(([whom, id]) => other[whom as never] === id)
  if (!about.every((one) => Number.isInteger(one) && one >= 1 && one <= kinds)) return refuse('请选择举报类型')
  if (intro.trim().length < shortest) return refuse(`请输入${shortest}个字以上的评论`)
  if (intro.length > longest) return tooLong
  if (all.some((other) => other.uid === user.uid && isSame(other))) return refuse(again)

  const pictures = images.split(',').filter(isUpload).slice(0, mostPictures)
  all.push({ ...accused, uid: user.uid, about, text: intro, pictures, time: office.seconds() })
  return ok('', done)
}
