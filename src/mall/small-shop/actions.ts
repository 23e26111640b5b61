import { openPage } from '@/core'
import type { ShopSource, SmallShopGoodsRecord } from './record'

/** What the owner can do with goods in the shop. */
interface GoodsAction {
  text: string
  isFor: (place: Place) => boolean
  open?: (goods: SmallShopGoodsRecord) => void
  /** A call that the user has to agree to, with what it is about and the word for how it ended. */
  call?: {
    url: string
    question: string
    what: string
    fields: (goods: SmallShopGoodsRecord) => object
    /** Where the goods are then; `undefined` when they are deleted. */
    status?: number
  }
}

interface Place {
  source: ShopSource
  isOnSale: boolean
  /** Nobody can buy the goods any more. Those of shops nearby may come back, so they stay as they are. */
  isGone: boolean
}

const isAlive = ({ source, isGone }: Place) => source === 'o2o' || !isGone

const moveTo = (status: number) => ({
  url: 'my_shop/shopGoodsStatus',
  fields: ({ id, type }: SmallShopGoodsRecord) => ({ id, status, type }),
  status,
})

const actions: GoodsAction[] = [
  {
    text: '下架商品',
    isFor: (place) => place.isOnSale && isAlive(place),
    call: { ...moveTo(2), question: '确定下架此商品', what: '下架' },
  },
  {
    text: '重新上架',
    isFor: (place) => !place.isOnSale && isAlive(place),
    call: { ...moveTo(1), question: '确定上架此商品', what: '上架' },
  },
  {
    text: '删除商品',
    isFor: ({ isOnSale, isGone }) => !isOnSale || isGone,
    call: { url: 'my_shop/shopGoodsDelete', question: '确定删除此商品', what: '删除', fields: (goods) => goods },
  },
  {
    text: '编辑商品',
    isFor: (place) => place.isOnSale && isAlive(place),
    open: (goods) =>
      openPage('my-store/mystore-goods-manage-setting', { ...goods }, { name: 'goodsSetting', reload: true }),
  },
]

export const actionsFor = (place: Place) => actions.filter(({ isFor }) => isFor(place))
