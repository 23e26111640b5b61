import type { Value } from '@/core'

/** Who somebody is who applies to the operator, and the pictures that prove it. */
export interface Papers {
  /** Of an application that was made before. */
  id?: Value
  /** 0 applies in their own name, 1 for a company. */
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

/** How far the review is. Who was approved and then broke the rules is disabled. */
export const stands = { pending: 0, approved: 1, refused: 2, disabled: 3 }

export interface Application extends Papers {
  status: Value
  /** Texts with markup: why it was refused, what one should know who is approved, and how applications are reviewed. */
  return_reason?: string
  note?: string
  auditpolicy?: string
  contract?: string
}

/** The wish to sell in the mall. Who has made none gets only the contract, under another code than 1. */
export const ownApplication = 'mall_tenants/merchants'

/** How the papers are asked for. */
export interface PapersLook {
  /** What one can be, in one's own name and for a company. */
  kinds: [own: string, company: string]
  /** Which of them it is, is known already. */
  isGiven?: boolean
  /** Tells the server what the pictures are for. */
  position: string
}

type Picture = 'positive_card_img' | 'back_card_img' | 'hoid_card_img' | 'license_img'

export interface Slot {
  name: Picture
  caption: string
  /** What the picture should look like. */
  sample: string
}

/** The pictures of both sides of an identity card, of who holds it, and of a company's licence. */
export const slots: Record<'card' | 'held' | 'licence', Slot[]> = {
  card: [
    { name: 'positive_card_img', caption: '正面', sample: 'upload-card-a' },
    { name: 'back_card_img', caption: '反面', sample: 'upload-card-b' },
  ],
  held: [{ name: 'hoid_card_img', caption: '正面', sample: 'upload-card-hand' }],
  licence: [{ name: 'license_img', caption: '正面', sample: 'upload-card-work' }],
}

export const isCompany = ({ type }: Pick<Papers, 'type'>) => Number(type) === 1

/** Whether everything is filled in; what is wrong with it is told by `mistakeIn`. */
export function isComplete(papers: Papers): boolean {
  const { name, mobile, cardid, company_name, license_img } = papers
  const pictures = [...slots.card, ...slots.held].every((slot) => papers[slot.name])
  return Boolean(name && mobile && cardid && pictures && (!isCompany(papers) || (company_name.trim() && license_img)))
}

/** What the server gets of them. */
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
