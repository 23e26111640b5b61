import { pelDogoodsdetailsVux, pelDohtmldecodeVux, setting } from '@/core'
import type { Plain } from '@/engine/page'
import { decoded } from './address'

/* Finds goods by the addresses of the platforms' pages that the user opens in a web window. */

interface FoundGoods extends Plain {
  goods_id: string
  supplierid?: string
}

/** The operator's pattern for a platform; `undefined` if there is none, or an invalid one. */
function patternFor(type: string): RegExp | undefined {
  const { regular, suningregular, vipregular } = setting().base ?? {}
  const text = { suning: suningregular, vip: vipregular }[type] ?? regular
  try {
    return text ? new RegExp(pelDohtmldecodeVux(String(text))) : undefined
  } catch {
    return undefined
  }
}

/** This field of promotion links has the id of the goods between its first "_" and its last "@". */
const promotion = /&union_lens=(.*)&pid=/

const promotedGoods = (address: string) => /_(.*)@/.exec(promotion.exec(decoded(address))?.[1] ?? '')?.[1]

/** Returns a function that finds the goods in an address. Suning's goods need the id of their supplier, too. */
export function goodsFinder(type: string) {
  const pattern = patternFor(type)
  return (address: string): FoundGoods[] => {
    const [, first, second] = pattern?.exec(address) ?? []
    const own = type === 'suning' ? { supplierid: first, goods_id: second } : { goods_id: first }
    return [own, { goods_id: promotedGoods(address) }].filter((found): found is FoundGoods => Boolean(found.goods_id))
  }
}

/** The type of the goods details for each platform that a web window can show. */
const detailTypes: Partial<Record<string, string>> = {
  tb: 'tb',
  tmall: 'tb',
  jd: 'jd',
  pdd: 'pdd',
  mgj: 'mgj',
  vip: 'vip',
  suning: 'suning',
}

export function openFound(type: string, goods: FoundGoods) {
  const detailType = detailTypes[type]
  if (detailType) pelDogoodsdetailsVux(detailType, goods.supplierid ? goods : null, goods.goods_id)
}
