/**
 * What a page shares with its modules. The page creates it in its setup:
 *
 *     const modules = hostModules()
 *     const { design } = usePageDesign('project')
 *
 *     <ModelCommon :design="design" routetype="root" />
 *     <template v-if="modules.goodsObj">
 *       <MallList v-if="modules.isMall" :list="modules.list.list" :liststyle="modules.goodsObj" />
 *       <GoodsList v-else :list="modules.list.list" :liststyle="modules.goodsObj" />
 *       <ListFooter :state="modules.list.datastate" />
 *     </template>
 *     <BottomBar :shown="isVisitor">…</BottomBar>
 *
 * The list module of the design sets the source and the look of the list, and loads its first page. Further pages are
 * loaded when the user scrolls. The personal centre has no list, so it doesn't need this.
 */
import { inject, provide, reactive, type InjectionKey } from 'vue'
import { createList, painted } from '@/core'
import { engine } from '@/engine/page'
import type { ListStyle } from '@/kit'
import type { LayerQueue } from '../home/start-popups'
import { createBarStack } from './bars'

interface Options {
  /** The queue for popups. Without one, adverts open at once. */
  layers?: LayerQueue
}

export function hostModules({ layers }: Options = {}) {
  const host = reactive({
    /** The goods below the modules. */
    list: createList({ isCatalogue: true, start: 'call', pageSize: 1 }),
    /** The look of the goods. `undefined` until a module has set the list, so there is none to draw. */
    goodsObj: undefined as ListStyle | undefined,
    /** The platform of the goods. */
    apitype: '',
    /** Whether the goods are from the operator's mall or from local shops. Then `goodsObj` is a look for `MallList`. */
    get isMall(): boolean {
      return ['mall', 'o2o'].includes(host.apitype)
    },
    /** Loads the first goods. Waits until the modules above them are drawn. */
    async begin() {
      host.list.datastate.network = engine.device.facts.connectionType !== 'none'
      await painted()
      void host.list.restart()
    },
    /** Counts the calls of `recheck`. */
    checks: 0,
    /**
     * Checks again which modules the user may see. The page calls it after the settings or the user's level were
     * loaded.
     */
    recheck: () => void host.checks++,
    bars: createBarStack(),
    layers,
  })
  provide(key, host)
  return host
}

type ModuleHost = ReturnType<typeof hostModules>

const key: InjectionKey<ModuleHost> = Symbol('modules')

/** What the page has shared by `hostModules()`. `undefined` if it hasn't called that. */
export const useHost = () => inject(key, undefined)
