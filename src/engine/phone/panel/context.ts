import { inject, type InjectionKey } from 'vue'
import type { World } from '../world'

/** What the keys beside the phone do. */
export interface PhoneKeys {
  back(): void
  leave(): void
  comeBack(): void
  shake(): void
  /** The user has the phone back from somebody else's hands. */
  lookAgain(): void
  restart(): void
  /** Shows the operator's people how popups look that only appear on some occasion. */
  preview(): void
  reset(): void
}

export const worldKey: InjectionKey<World> = Symbol('world')

export const useWorld = () => inject(worldKey)!
