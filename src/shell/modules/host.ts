/**
 * What a page and the modules that it shows share. A page says so in its setup:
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
 * The list loads itself: its source, its look and its first page come from the design's list module, further pages with
 * the scrolling. The personal centre has no list, so it needs no host.
 */
import { inject, provide, reactive, type InjectionKey } from 'vue'
import { createList, painted } from '@/core'
import { engine } from '@/engine/page'
import type { ListStyle } from '@/kit'
import type { LayerQueue } from '../home/start-popups'
import { createBarStack } from './bars'

interface Options {
  /** The home frame shows popups one at a time; elsewhere an advert opens at once. */
  layers?: LayerQueue
}

export function hostModules({ layers }: Options = {}) {
  const host = reactive({
    /** The goods below the modules. */
    list: createList({ isCatalogue: true, start: 'scroll', pageSize: 1 }),
    /** Their look; nothing while no module has named goods. Then there is no list to draw. */
    goodsObj: undefined as ListStyle | undefined,
    /** Their platform. */
    apitype: '',
    /** The goods are those of the app's own mall or of local shops, and `goodsObj` is a look of theirs. */
    get isMall(): boolean {
      return ['mall', 'o2o'].includes(host.apitype)
    },
    /** Loads the first goods once it is known which, and once there is something to see above them. */
    async begin() {
      host.list.datastate.network = engine.device.facts.connectionType !== 'none'
      await painted()
      void host.list.restart()
    },
    /** How often `recheck` ran. */
    checks: 0,
    /** Looks anew who may see which module: call it when settings or the user's level have come from the server. */
    recheck: () => void host.checks++,
    bars: createBarStack(),
    layers,
  })
  provide(key, host)
  return host
}

type ModuleHost = ReturnType<typeof hostModules>

const key: InjectionKey<ModuleHost> = Symbol('modules')

/** The host of the page, for a module; nothing where the page has none. */
export const useHost = () => inject(key, undefined)
