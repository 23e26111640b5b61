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

/** The user who looks, as far as modules ask. */
export interface Power extends UserLevel {
  uid?: Value
}

const isFor = ({ islogin, newgrade, level_power }: BoxSettings, power?: Power) =>
  !(isOn(islogin) && pelDoisNullVux(power?.uid)) &&
  pelDopowerStatusVux(requiredLevel({ newgrade, power: level_power }), power)

/** Whether a module may be seen. Without a user it asks for the stored level, and what is for users only stays hidden. */
export const isModuleShown = (box: BoxSettings, power?: Power) =>
  pelDoisNullVux(setting()) || (isItemShown(box) && isFor(box, power))

/** The same in the personal centre, which knows its user and looks the same to the reviewers of Android apps. */
export const isUserModuleShown = (box: BoxSettings, power?: Power) =>
  !power || (isItemShown(box, ['ios']) && isFor(box, power))

const key: InjectionKey<ReviewedSystem[]> = Symbol('reviewed systems')

/** Says whose review switches count for the items of the modules below this component. */
export const countSwitchesOf = (...systems: ReviewedSystem[]) => provide(key, systems)

/** Tells which items of a module may be seen. */
export function useItemTest() {
  const systems = inject(key, undefined)
  return (item: ReviewSwitches) => isItemShown(item, systems)
}

/** The items of a module that may be seen. */
export function useShownItems<Item extends ReviewSwitches>(items: () => Item[]) {
  const isShown = useItemTest()
  return computed(() => items().filter(isShown))
}
