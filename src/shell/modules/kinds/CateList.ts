import { onMounted } from 'vue'
import { chosenPlace } from '@/core'
import { winName } from '@/engine/page'
import type { ListStyle } from '@/kit'
import { category } from '../category'
import { useHost } from '../host'
import type { Module } from '../module'
import { invisible } from './invisible'

const isGoods = (attr?: string) => !attr || attr === 'G'

/** The looks of lists with goods of the mall, and with goods or stores of local shops. */
const mallLook = (apitype: string, attr?: string) =>
  apitype === 'mall' ? 'mallThree' : isGoods(attr) ? 'o2oGoods' : 'o2oStore'

/** Lists the goods of the category below the modules. For local shops `attr` can ask for the shops instead. */
export default invisible((module: Module<ListStyle>) => {
  const host = useHost()
  if (!host) return

  onMounted(() => {
    const { cid, attr, apitype = winName === 'root' ? 'tb' : winName } = category()
    const { list } = host
    host.apitype = apitype
    host.goodsObj = host.isMall ? { liststyle: mallLook(apitype, attr) } : module.private
    list.url = host.isMall ? 'mall_goods_list/index' : 'goods_data/index'
    list.pageSize = 10
    list.parameter = {
      apitype,
      cid,
      sort: 'pop',
      page: 1,
      ...(host.isMall ? { attr: attr || 'G', pageSize: 20 } : { datatype: 'custom', pageSize: 10 }),
      ...(apitype === 'o2o' && chosenPlace()),
    }
    host.begin()
  })
})
