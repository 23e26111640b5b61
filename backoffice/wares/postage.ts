/** The price of delivery, in cents. */
interface Tariff {
  /** 0 if it is free. */
  fee: number
  /** Delivery is free from this number of pieces on; 0 for never. */
  freeFrom: number
}

/** How a seller charges for delivery: once for each order, or for each piece. */
export interface Postage extends Tariff {
  per: 'order' | 'piece'
  /** Provinces that cost more. */
  far?: Tariff & { provinces: string[] }
}

export const freeDelivery: Postage = { per: 'order', fee: 0, freeFrom: 0 }

/** Compares the first two characters, as addresses may leave out the word 省. */
const isIn = (address: string) => (province: string) => address.startsWith(province.slice(0, 2))

/** The postage for so many pieces to an address. Without an address it is that for near provinces. */
export function postageFor({ per, far, ...near }: Postage, count: number, address = ''): number {
  const { fee, freeFrom } = far?.provinces.some(isIn(address)) ? far : near
  if (freeFrom && count >= freeFrom) return 0
  return per === 'piece' ? fee * count : fee
}

const farProvinces = ['西藏自治区', '新疆维吾尔自治区', '内蒙古自治区', '青海省', '宁夏回族自治区', '甘肃省', '海南省']

const far = { fee: 1500, freeFrom: 0, provinces: farProvinces }

/** The postage templates from which merchants of the mall choose. */
export const postageTemplates: { id: number; title: string; postage: Postage }[] = [
  { id: 1, title: '全国包邮', postage: freeDelivery },
  { id: 2, title: '包邮，偏远地区15元', postage: { ...freeDelivery, far } },
  { id: 3, title: '运费6元，满2件包邮', postage: { per: 'order', fee: 600, freeFrom: 2, far } },
  {
    id: 4,
    title: '大件每件5元，满3件包邮',
    postage: { per: 'piece', fee: 500, freeFrom: 3, far: { ...far, fee: 1800 } },
  },
]
