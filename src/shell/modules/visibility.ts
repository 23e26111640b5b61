import { computed, inject, provide, type InjectionKey } from 'vue'
import {
  isItemShown,
  isOn,
  pelDoisNullVux,
  pelDopowerStatusVux,
  requiredLevel,
  setting,
  type ReviewedSystem,
  type ReviewSwitches,
  type UserLevel,
  type Value,
} from '@/core'
import type { BoxSettings } from './module'

/** The user for whom modules are shown or hidden. */
export interface Viewer extends UserLevel {
  uid?: Value
}

const isFor = ({ islogin, newgrade, level_power }: BoxSettings, viewer?: Viewer) =>
  !(isOn(islogin) && pelDoisNullVux(viewer?.uid)) &&
  pelDopowerStatusVux(requiredLevel({ newgrade, power: level_power }), viewer)

/** Whether a module is shown. Without `viewer` the stored level counts, and modules for logged-in users are hidden. */
export const isModuleShown = (box: BoxSettings, viewer?: Viewer) =>
  pelDoisNullVux(setting()) || (isItemShown(box) && isFor(box, viewer))

/** Whether a module of the personal centre is shown. Only reviews of iOS apps hide modules there. */
export const isUserModuleShown = (box: BoxSettings, viewer?: Viewer) =>
  !viewer || (isItemShown(box, ['ios']) && isFor(box, viewer))

const key: InjectionKey<ReviewedSystem[]> = Symbol('reviewed systems')

/** Sets for which systems the items below this component are hidden during a store's review. */
export const setReviewedSystems = (...systems: ReviewedSystem[]) => provide(key, systems)

/** Returns a function that tells whether an item of a module is shown. */
export function useItemTest() {
  const systems = inject(key, undefined)
  return (item: ReviewSwitches) => isItemShown(item, systems)
}

/** The items of a module that are shown. */
export function useShownItems<Item extends ReviewSwitches>(items: () => Item[]) {
  const isShown = useItemTest()
  return computed(() => items().filter(isShown))
}
