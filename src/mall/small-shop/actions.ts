import { openPage } from '@/core'
import type { ShopSource, SmallShopGoodsRecord } from './record'

/** A button for goods in the user's small shop. */
interface GoodsAction {
  text: string
  isFor: (goods: GoodsState) => boolean
  open?: (goods: SmallShopGoodsRecord) => void
  /**
   * A call that the user confirms first. `question` is the text of the confirmation, and `what` the word for the
   * message after it.
   */
  call?: {
    url: string
    question: string
    what: string
    fields: (goods: SmallShopGoodsRecord) => object
    /** The status of the goods after the call. `undefined` if they are deleted. */
    status?: number
  }
}

interface GoodsState {
  source: ShopSource
  isOnSale: boolean
  /** The goods can't be bought any more. Goods of local shops may come back, so their buttons don't change. */
  isUnavailable: boolean
}

const isUsable = ({ source, isUnavailable }: GoodsState) => source === 'o2o' || !isUnavailable

const moveTo = (status: number) => ({
  url: 'my_shop/shopGoodsStatus',
  fields: ({ id, type }: SmallShopGoodsRecord) => ({ id, status, type }),
  status,
})

const actions: GoodsAction[] = [
  {
    text: '下架商品',
    isFor: (goods) => goods.isOnSale && isUsable(goods),
    call: { ...moveTo(2), question: '确定下架此商品', what: '下架' },
  },
  {
    text: '重新上架',
    isFor: (goods) => !goods.isOnSale && isUsable(goods),
    call: { ...moveTo(1), question: '确定上架此商品', what: '上架' },
  },
  {
    text: '删除商品',
    isFor: ({ isOnSale, isUnavailable }) => !isOnSale || isUnavailable,
    call: { url: 'my_shop/shopGoodsDelete', question: '确定删除此商品', what: '删除', fields: (goods) => goods },
  },
  {
    text: '编辑商品',
    isFor: (goods) => goods.isOnSale && isUsable(goods),
    open: (goods) =>
      openPage('my-store/mystore-goods-manage-setting', { ...goods }, { name: 'goodsSetting', reload: true }),
  },
]

export const actionsFor = (goods: GoodsState) => actions.filter(({ isFor }) => isFor(goods))
