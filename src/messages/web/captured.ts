import { pelDogoodsdetailsVux, pelDohtmldecodeVux, setting } from '@/core'
import type { Plain } from '@/engine/page'
import { decoded } from './address'

/* Goods pages of the platforms, met while somebody looks round on a page of theirs. */

interface Found extends Plain {
  goods_id: string
  supplierid?: string
}

/** The operator's pattern for a platform; nothing when there is none, or none that can be read. */
function patternFor(type: string): RegExp | undefined {
  const { regular, suningregular, vipregular } = setting().base ?? {}
  const text = { suning: suningregular, vip: vipregular }[type] ?? regular
  try {
    return text ? new RegExp(pelDohtmldecodeVux(String(text))) : undefined
  } catch {
    return undefined
  }
}

/** Promotion links name the goods between their channel and their promoter. */
const promotion = /&union_lens=(.*)&pid=/

const promotedGoods = (address: string) => /_(.*)@/.exec(promotion.exec(decoded(address))?.[1] ?? '')?.[1]

/** Finds the goods in addresses; those of Suning are known by their supplier, too. */
export function goodsFinder(type: string) {
  const pattern = patternFor(type)
  return (address: string): Found[] => {
    const [, first, second] = pattern?.exec(address) ?? []
    const own = type === 'suning' ? { supplierid: first, goods_id: second } : { goods_id: first }
    return [own, { goods_id: promotedGoods(address) }].filter((found): found is Found => Boolean(found.goods_id))
  }
}

/** How the goods details call the platforms of these windows. */
const detailTypes: Partial<Record<string, string>> = {
  tb: 'tb',
  tmall: 'tb',
  jd: 'jd',
  pdd: 'pdd',
  mgj: 'mgj',
  vip: 'vip',
  suning: 'suning',
}

export function openFound(type: string, goods: Found) {
  const detailType = detailTypes[type]
  if (detailType) pelDogoodsdetailsVux(detailType, goods.supplierid ? goods : null, goods.goods_id)
}
