import { inject, type InjectionKey } from 'vue'
import type { World } from '../world'

/** The buttons beside the phone. */
export interface PhoneKeys {
  back(): void
  leave(): void
  comeBack(): void
  shake(): void
  /** Shows that something has changed outside the app: the page in front loads its data again. */
  refresh(): void
  restart(): void
  /** Opens a page with all popups that are only shown on special occasions. */
  preview(): void
  reset(): void
}

export const worldKey: InjectionKey<World> = Symbol('world')

export const useWorld = () => inject(worldKey)!
