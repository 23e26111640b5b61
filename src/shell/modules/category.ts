import { computed, inject, onMounted, provide, ref, type InjectionKey } from 'vue'
import { pelDoajaxRequestVux, type RouteRecord, type Value } from '@/core'
import { paramOf } from '@/engine/page'

interface Subcategory {
  id: Value
  name: string
  app_icon: string
}

/** The category that the page shows, as whoever opened it told. */
export const category = () => paramOf('special/cate').parameter ?? {}

/** The same page for a part of its category. */
const jumpToCateSpecial = ({ id, name }: Subcategory): RouteRecord => ({
  url: 'special/cate',
  name: `cate${id}`,
  openType: 'win',
  pageParam: { ...paramOf('special/cate'), parameter: { ...category(), cid: id }, title: name },
})

/** What the category is divided into, and its banner. Only Taobao's categories have parts. */
export function loadCategory() {
  const catelist = ref<Subcategory[] | undefined>([])
  const banner = ref('')
  onMounted(async () => {
    const { apitype, cid } = category()
    if (apitype !== 'tb') return
    const fields = { cid, apitype }
    const reply = await pelDoajaxRequestVux<{ banner?: string; cateList?: Subcategory[] }>(
      'goods_cate/cateNext',
      'GET',
      fields,
    )
    if (!reply || reply.code === 0) return
    banner.value = reply.data?.banner ?? ''
    catelist.value = reply.data?.cateList
  })
  const icons = computed(() =>
    (catelist.value ?? []).map((part) => ({ imgurl: part.app_icon, text: part.name, route: jumpToCateSpecial(part) })),
  )
  const loaded = { banner, icons, isKnown: computed(() => catelist.value !== undefined) }
  provide(key, loaded)
  return loaded
}

type Loaded = ReturnType<typeof loadCategory>

const key: InjectionKey<Loaded> = Symbol('category')

export const useCategory = () => inject(key)!
