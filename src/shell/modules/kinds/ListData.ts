import { onMounted } from 'vue'
import { chosenPlace, deviceFields } from '@/core'
import type { ListStyle } from '@/kit'
import { goodsSource, type GoodsSettings } from '../goods'
import { useHost } from '../host'
import type { Module } from '../module'
import { invisible } from './invisible'

/** Sets the goods that the page lists below its modules, and their look. */
export default invisible((module: Module<ListStyle & GoodsSettings>) => {
  const host = useHost()
  const source = goodsSource(module.private)
  if (!host || !source) return
  const { list } = host

  onMounted(() => {
    host.goodsObj = module.private
    host.apitype = String(source.apitype ?? '')
    list.url = host.isMall ? 'mall_goods_list/index' : 'goods_data/index'
    list.parameter = { ...source, page: 1, ...(host.apitype === 'o2o' && chosenPlace()) }
    const isOwnList = Number(module.private.dataList ?? 0) === 0
    if (isOwnList)
      Object.assign(
        list.parameter,
        deviceFields(source, (fields) => void list.restart(fields)),
      )
    host.begin()
  })
})
