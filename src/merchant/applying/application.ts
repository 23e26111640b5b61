import type { Value } from '@/core'

/** The applicant's data, and the pictures that prove it. */
export interface Papers {
  /** The id of an earlier application. */
  id?: Value
  /** 0: the user applies in their own name. 1: for a company. */
  type: Value
  name: string
  mobile: string
  cardid: string
  company_name: string
  positive_card_img: string
  back_card_img: string
  hoid_card_img: string
  license_img: string
}

/** The states of a review. `disabled` is for users who were approved and whom the operator has blocked later. */
export const reviewStates = { pending: 0, approved: 1, refused: 2, disabled: 3 }

export interface Application extends Papers {
  status: Value
  /** The reason of a refusal, as HTML. */
  return_reason?: string
  /** Notes after an approval, as HTML. */
  note?: string
  /** The rules of the review, as HTML. */
  auditpolicy?: string
  contract?: string
}

/**
 * The endpoint for the user's application as a merchant. Without an application the reply has only the contract, and
 * its code isn't 1.
 */
export const ownApplication = 'mall_tenants/merchants'

/** Options of the form for an application. */
export interface PapersOptions {
  /** The names of the two types of applicants. */
  kinds: [own: string, company: string]
  /** The type is known, so the user can't choose it. */
  isTypeGiven?: boolean
  /** The server's name for the purpose of the pictures. */
  position: string
}

type Picture = 'positive_card_img' | 'back_card_img' | 'hoid_card_img' | 'license_img'

export interface Slot {
  name: Picture
  caption: string
  /** The name of the example picture. */
  sample: string
}

/** The pictures: both sides of the identity card, the applicant who holds it, and the company's licence. */
export const slots: Record<'card' | 'held' | 'licence', Slot[]> = {
  card: [
    { name: 'positive_card_img', caption: '正面', sample: 'upload-card-a' },
    { name: 'back_card_img', caption: '反面', sample: 'upload-card-b' },
  ],
  held: [{ name: 'hoid_card_img', caption: '正面', sample: 'upload-card-hand' }],
  licence: [{ name: 'license_img', caption: '正面', sample: 'upload-card-work' }],
}

export const isCompany = ({ type }: Pick<Papers, 'type'>) => Number(type) === 1

/** Whether all fields are filled in. `mistakeIn` checks their values. */
export function isComplete(papers: Papers): boolean {
  const { name, mobile, cardid, company_name, license_img } = papers
  const pictures = [...slots.card, ...slots.held].every((slot) => papers[slot.name])
  return Boolean(name && mobile && cardid && pictures && (!isCompany(papers) || (company_name.trim() && license_img)))
}

/** The fields for the server. Applications without a company have no licence. */
export function fieldsOf(papers: Papers) {
  const { id, type, name, mobile, cardid, company_name, license_img } = papers
  const { positive_card_img, back_card_img, hoid_card_img } = papers
  return {
    id,
    type,
    name,
    mobile,
    cardid,
    company_name,
    positive_card_img,
    back_card_img,
    hoid_card_img,
    license_img: isCompany(papers) ? license_img : '',
  }
}

export function mistakeIn({ mobile, cardid }: Papers): string | undefined {
  if (mobile.length < 11) return '请输入正确手机号'
  if (cardid.length !== 18) return '请输入正确格式身份证号'
}
