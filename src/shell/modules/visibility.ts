import { computed, inject, provide, type InjectionKey } from 'vue'
import { pelDoisNullVux, pelDopowerStatusVux, requiredLevel, setting, type Standing, type Value } from '@/core'
import { storage } from '@/engine/page'
import { isOn, type BoxSettings, type ReviewSwitches } from './module'

/** The user who looks, as far as modules ask. */
export interface Power extends Standing {
  uid?: Value
}

type System = 'ios' | 'android'

const reviewFlags: Record<System, string> = { ios: 'isIosShen', android: 'isAndroidShen' }

/** Whether something may be seen while a store reviews the app. */
export const isItemShown = (item: ReviewSwitches, systems: System[] = ['ios', 'android']) =>
  !systems.some((system) => isOn(item[`${system}switch`]) && isOn(storage.get(reviewFlags[system])))

const isFor = ({ islogin, newgrade, level_power }: BoxSettings, power?: Power) =>
  !(isOn(islogin) && pelDoisNullVux(power?.uid)) &&
  pelDopowerStatusVux(requiredLevel({ newgrade, power: level_power }), power)

/** Whether a module may be seen. Without a user it asks for the stored level, and what is for users only stays hidden. */
export const isModuleShown = (box: BoxSettings, power?: Power) =>
  pelDoisNullVux(setting()) || (isItemShown(box) && isFor(box, power))

/** The same in the personal centre, which knows its user and looks the same to the reviewers of Android apps. */
export const isUserModuleShown = (box: BoxSettings, power?: Power) =>
  !power || (isItemShown(box, ['ios']) && isFor(box, power))

const key: InjectionKey<System[]> = Symbol('reviewed systems')

/** Says whose review switches count for the items of the modules below this component. */
export const countSwitchesOf = (...systems: System[]) => provide(key, systems)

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
