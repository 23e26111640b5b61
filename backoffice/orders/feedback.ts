import { endsWithAccount } from '../accounts/closing.ts'
import { isUpload, letGo } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse, tooLong } from '../endpoints.ts'
import { textsIn } from '../fields.ts'
import { slice } from '../office.ts'

interface Feedback {
  uid: number
  /** 1 goods, 2 the account, 3 a suggestion, 4 anything else. */
  type: number
  text: string
  /** How the user wants to be reached. */
  contact: string
  images: string[]
  time: number
}

/** The newest last. */
export const feedbacks = slice('feedback', () => [] as Feedback[])

endsWithAccount((office, { uid }) => {
  const all = feedbacks(office)
  for (const one of all.filter((sent) => sent.uid === uid)) {
    letGo(office, ...one.images)
    all.splice(all.indexOf(one), 1)
  }
})

const longest = 2000

export const feedback = endpoints({
  'user/feedback': forUser(({ office, user, fields }) => {
    const { type = '', info = '', information = '' } = fields
    const images = textsIn(fields, 'image')
    if (!/^[1-4]$/.test(type) || info.length < 10) return refuse('请用10个字以上描述您遇到的问题')
    if (info.length > longest || information.length > 100) return tooLong
    if (images.length > 9 || !images.every(isUpload)) return refuse('请重新上传图片')
    const { uid } = user
    feedbacks(office).push({
      uid,
      type: Number(type),
      text: info,
      contact: information,
      images,
      time: office.seconds(),
    })
    return ok('', '反馈成功')
  }),
})
