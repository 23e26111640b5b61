import { slice, type Office } from '../../office.ts'
import { own } from '../../own.ts'
import { randomDigits } from '../random-digits.ts'
import { onPaid } from '../payment.ts'

/** An order on a partner's page, which the user pays in the app. */
export interface PartnerOrder {
  service: string
  title: string
  cents: number
  isPaid: boolean
}

const orders = slice('partner-orders', () => ({}) as Record<string, PartnerOrder>)

export const partnerOrder = (office: Office, id = '') => own(orders(office), id)

export function placePartnerOrder(office: Office, order: Omit<PartnerOrder, 'isPaid'>): string {
  const id = randomDigits(16)
  orders(office)[id] = { ...order, isPaid: false }
  return id
}

export const partnerOrderPaid = onPaid('partner-order', (office, { id }: { id: string }) => {
  orders(office)[id].isPaid = true
})
