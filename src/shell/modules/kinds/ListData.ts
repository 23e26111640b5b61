import { onMounted } from 'vue'
import { chosenPlace, pelDoisJurisdictionVux, uid } from '@/core'
import { engine, storage } from '@/engine/page'
import type { ListStyle } from '@/kit'
import { goodsSource, type GoodsSettings } from '../goods'
import { useHost } from '../host'
import type { Module } from '../module'
import { invisible } from './invisible'

/** Names the goods that the page lists below its modules, and their look. */
export default invisible((module: Module<ListStyle & GoodsSettings>) => {
  const host = useHost()
  const source = goodsSource(module.private)
  if (!host || !source) return
  const { list } = host

  onMounted(() => {
    host.goodsObj = module.private
    host.apitype = String(source.apitype ?? '')
    list.url = host.isMall ? 'mall_goods_list/index' : 'goods_data/index'
    list.parameter = { ...source, uid: uid(), page: 1, ...(host.apitype === 'o2o' && chosenPlace()) }
    if (isPersonal(module.private)) addDevice()
    host.begin()
  })

  /** Goods that are chosen for somebody are so by the phone, when it may be told. */
  function addDevice() {
    const { deviceId, systemType } = engine.device.facts
    const add = (deviceType: string) => Object.assign(list.parameter, { deviceValue: deviceId, deviceType })
    if (systemType === 'ios') return add('IDFA')
    let isLate = false
    void pelDoisJurisdictionVux('phone-r', (isGranted) => {
      if (!isGranted) return
      add('IMEI')
      if (isLate) host!.begin()
    })
    isLate = true
  }
})

const isPersonal = (settings: GoodsSettings) =>
  Number(settings.dataList ?? 0) === 0 &&
  goodsSource(settings)?.specialtype === 'guesslike' &&
  String(storage.get('isShowGuide')) === 'true'
