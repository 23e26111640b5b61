import { isDue } from '../core/calendar.ts'
import { isUpload, letGo } from '../core/uploads.ts'
import { escaped } from '../drawing/svg.ts'
import { ok, refuse, type ServerReply } from '../endpoints.ts'
import { asTimePasses, type Office } from '../office.ts'
import { endsWithAccount } from './closing.ts'
import { isMobile } from './sms.ts'
import { userByUid, type User } from './users.ts'

/* Applications with identity papers, such as those of merchants and anchors. They are reviewed after some minutes. */

/** The applicant's identity, with pictures as proof. */
export interface Papers {
  name: string
  mobile: string
  cardid: string
  company_name: string
  positive_card_img: string
  back_card_img: string
  hoid_card_img: string
  license_img: string
}

/** A user has one application of each kind. A refused one is replaced by the next try. */
export interface Application extends Papers {
  uid: number
  /** 0 waits for its review, 1 approved, 2 refused. */
  status: 0 | 1 | 2
  /** Why it was refused. */
  reason: string
  /** When it is startReviews, in seconds; `undefined` afterwards. */
  due?: number
}

/** How long the review takes, in seconds. */
const reviewTime = 10 * 60

/** The papers in a call. Only companies have a name and a licence. */
export function papersIn(fields: Record<string, string>, isCompany: boolean): Papers {
  const text = (name: keyof Papers) => (fields[name] ?? '').trim().slice(0, 200)
  return {
    name: text('name'),
    mobile: text('mobile'),
    cardid: text('cardid').toUpperCase(),
    positive_card_img: text('positive_card_img'),
    back_card_img: text('back_card_img'),
    hoid_card_img: text('hoid_card_img'),
    license_img: isCompany ? text('license_img') : '',
    company_name: isCompany ? text('company_name') : '',
  }
}

const pictures = ['positive_card_img', 'back_card_img', 'hoid_card_img'] as const

/** The first mistake in the form; `undefined` if it can be reviewed. */
function mistake(papers: Papers, isCompany: boolean): string | undefined {
  if (!/^[一-龥·]{2,20}$/.test(papers.name)) return '请输入真实姓名'
  if (!isMobile(papers.mobile)) return '请输入正确手机号'
  if (!/^\d{17}[\dX]$/.test(papers.cardid)) return '请输入正确格式身份证号'
  if (!pictures.every((name) => isUpload(papers[name]))) return '请上传身份证照片'
  if (isCompany && !papers.company_name) return '请输入公司全名'
  if (isCompany && !isUpload(papers.license_img)) return '请上传营业执照'
}

/** Stores an application in place of the user's refused one. */
export function handIn<A extends Application>(
  office: Office,
  all: A[],
  wanted: Omit<A, 'status' | 'reason' | 'due'>,
  isCompany: boolean,
): ServerReply {
  const former = all.find(({ uid }) => uid === wanted.uid)
  if (former?.status === 0) return refuse('您的资料正在审核中，请耐心等待')
  const problem = mistake(wanted, isCompany)
  if (problem) return refuse(problem)
  if (former) all.splice(all.indexOf(former), 1)
  all.push({ ...wanted, status: 0, reason: '', due: office.seconds() + reviewTime } as unknown as A)
  return ok('', former?.status === 2 ? '修改成功' : '提交成功')
}

/** Whether the owner of an identity card is 18 or older. Its number has the day of birth. */
function isGrownUp(office: Office, cardid: string): boolean {
  const [, year, month, day] = /^\d{6}(\d{4})(\d\d)(\d\d)/.exec(cardid)!.map(Number)
  const birth = new Date(year, month - 1, day)
  const isDay = birth.getMonth() === month - 1 && birth.getDate() === day
  return isDay && year > 1900 && new Date(year + 18, month - 1, day).getTime() <= office.now()
}

/** The reason to refuse an application; `undefined` if it is approved. */
function objection(office: Office, all: Application[], { uid, cardid }: Application, who: string): string | undefined {
  if (userByUid(office, uid)?.state !== 'active') return '该账号已停用。'
  if (!isGrownUp(office, cardid)) return `身份证号与证件照片不符，请核对后重新提交。入驻${who}须年满18周岁。`
  const isTaken = all.some((other) => other.uid !== uid && other.status === 1 && other.cardid === cardid)
  if (isTaken) return `该身份证已用于其他${who}，每人只能入驻一次。`
}

/** Reviews the applications of one kind when they are due, and then calls `decided` for each. */
export function startReviews<A extends Application>(
  read: (office: Office) => { all: A[] },
  who: string,
  decided: (office: Office, user: User, one: A) => void,
) {
  endsWithAccount((office, { uid }) => {
    const known = read(office)
    const own = known.all.find((one) => one.uid === uid)
    if (!own) return
    letGo(office, own.license_img, ...pictures.map((name) => own[name]))
    known.all = known.all.filter((one) => one !== own)
  })
  asTimePasses((office) => {
    const { all } = read(office)
    for (const one of all.filter(({ due }) => isDue(office, due)))
      office.at(one.due! * 1000, () => {
        const reason = objection(office, all, one, who) ?? ''
        delete one.due
        Object.assign(one, { reason, status: reason ? 2 : 1 })
        decided(office, userByUid(office, one.uid)!, one)
      })
  })
}

/** A text of several paragraphs as escaped HTML, which the app decodes. */
export const paragraphs = (...lines: string[]) => escaped(lines.map((line) => `<p>${line}</p>`).join(''))
