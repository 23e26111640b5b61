import type { PageModule, ReviewSwitches, RouteRecord, Value } from '@/core'
import type { Plain } from '@/engine/page'

/** The settings of a module's box. Sizes are in hundredths of a rem. */
export interface BoxSettings extends ReviewSwitches {
  margin_top?: Value
  margin_bottom?: Value
  padding_top?: Value
  padding_bottom?: Value
  backgroundimg?: string
  out_background?: string
  in_background?: string
  /** 1: a card with space at its sides. */
  cardType?: Value
  /** The round corners of a card. */
  radius?: Corner[]
  /** 1: only for users who are logged in. */
  islogin?: Value
  /** The grade of the users who see the module. */
  newgrade?: Value
  /** The levels of the users who see the module. */
  level_power?: Value
}

export type Corner = 'topl' | 'topr' | 'bottomr' | 'bottoml'

export interface ModuleItem extends ReviewSwitches {
  imgurl?: string
  text?: string
  color?: string
  remark?: string
  route?: RouteRecord
}

/** A module for the component of its kind, with the settings and items of that kind. */
export interface Module<Settings = Plain, Item = ModuleItem> {
  moduleName: string
  public: BoxSettings
  private: Settings
  dataset: Item[]
}

/** Adds the parts that the server has left out, as empty ones. */
export const completeModule = ({ moduleName, ...rest }: PageModule): Module => ({
  moduleName,
  public: rest.public ?? {},
  private: rest.private ?? {},
  dataset: rest.dataset ?? [],
})
