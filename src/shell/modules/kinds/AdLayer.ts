import { onMounted } from 'vue'
import { isOn, isShownToday, openPage, pelDoisNullVux, setting, type RouteRecord } from '@/core'
import { storage } from '@/engine/page'
import { useHost } from '../host'
import type { Module } from '../module'
import { designName } from '../page-design'
import { invisible } from './invisible'

/** A popup with an advert, which opens with a home page. The operator's settings can limit it to once a day. */
export default invisible((module: Module<{ image?: string; topclick?: RouteRecord | '' }>) => {
  const host = useHost()

  onMounted(() => {
    const { image: img, topclick: route } = module.private
    const isFirstOpen = storage.get(`isFirstOpen${designName()}`) === 'false'
    if (!img || !isFirstOpen || pelDoisNullVux(setting())) return
    const wasShownToday = isShownToday(Number(storage.get(`lastAdlayerTime${designName()}`) ?? 0))
    if (wasShownToday && isOn(setting().base?.goodsAdlayer)) return
    const name = 'layer-ad'
    const pageParam = { img, route, design: designName() }
    if (host?.layers) host.layers.add({ name, url: 'layer/adlayer', openType: 'frame', pageParam })
    else openPage('layer/adlayer', pageParam, { name })
  })
})
