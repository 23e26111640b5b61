import type { PageModule, ReviewSwitches, RouteRecord, Value } from '@/core'
import type { Plain } from '@/engine/page'

/** The box of a module. Sizes are hundredths of a rem. */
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
  /** 1: for users only. */
  islogin?: Value
  /** The grade or the level that it asks for. */
  newgrade?: Value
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

/** A module as its kind gets it, with the settings and the items of that kind. */
export interface Module<Settings = Plain, Item = ModuleItem> {
  moduleName: string
  public: BoxSettings
  private: Settings
  dataset: Item[]
}

/** What the server left out is empty. */
export const wholeModule = ({ moduleName, ...rest }: PageModule): Module => ({
  moduleName,
  public: rest.public ?? {},
  private: rest.private ?? {},
  dataset: rest.dataset ?? [],
})
