/** What delivery costs, in cents. */
export interface Tariff {
  /** Nothing where it is free. */
  fee: number
  /** From so many pieces on it is free; 0 for never. */
  freeFrom: number
}

/** How a seller charges for delivery: once for each order, or for each piece. */
export interface Postage extends Tariff {
  per: 'order' | 'piece'
  /** Provinces that cost more. */
  far?: Tariff & { provinces: string[] }
}

export const freeDelivery: Postage = { per: 'order', fee: 0, freeFrom: 0 }

/** Provinces are written with and without the word for province, and differ in their first two characters. */
const isIn = (address: string) => (province: string) => address.startsWith(province.slice(0, 2))

/** What it costs to send so many pieces to an address; the nearer price when nobody has said where. */
export function postageFor({ per, far, ...near }: Postage, count: number, address = ''): number {
  const { fee, freeFrom } = far?.provinces.some(isIn(address)) ? far : near
  if (freeFrom && count >= freeFrom) return 0
  return per === 'piece' ? fee * count : fee
}
