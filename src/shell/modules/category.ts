import { computed, inject, onMounted, provide, type InjectionKey } from 'vue'
import { useResource, type RouteRecord, type Value } from '@/core'
import { paramOf } from '@/engine/page'

interface Subcategory {
  id: Value
  name: string
  app_icon: string
}

/** The category of the page, from its parameters. */
export const category = () => paramOf('special/cate').parameter ?? {}

/** The link to the category page of a subcategory. */
const jumpToCateSpecial = ({ id, name }: Subcategory): RouteRecord => ({
  url: 'special/cate',
  name: `cate${id}`,
  openType: 'win',
  pageParam: { ...paramOf('special/cate'), parameter: { ...category(), cid: id }, title: name },
})

/** Loads the banner and the subcategories. Only Taobao's categories have them. */
export function loadCategory() {
  const { apitype, cid } = category()
  const resource = useResource<{ banner?: string; cateList?: Subcategory[] }>(
    'goods_cate/cateNext',
    { cid, apitype },
    { start: 'call', once: true },
  )
  onMounted(() => apitype === 'tb' && resource.load())
  const icons = computed(() =>
    (resource.data?.cateList ?? []).map((subcategory) => ({
      imgurl: subcategory.app_icon,
      text: subcategory.name,
      route: jumpToCateSpecial(subcategory),
    })),
  )
  const loaded = {
    banner: computed(() => resource.data?.banner ?? ''),
    icons,
    isKnown: computed(() => !resource.data || resource.data.cateList !== undefined),
  }
  provide(key, loaded)
  return loaded
}

type Loaded = ReturnType<typeof loadCategory>

const key: InjectionKey<Loaded> = Symbol('category')

export const useCategory = () => inject(key)!
