import type { Component } from 'vue'
import AdLayer from './AdLayer'
import Adtool from './Adtool.vue'
import AdtoolThree from './AdtoolThree.vue'
import AnchorDaily from './AnchorDaily.vue'
import Btndan from './Btndan.vue'
import Btnshuang from './Btnshuang.vue'
import Custom from './Custom.vue'
import CustomAdHeader from './CustomAdHeader.vue'
import CustomTwo from './CustomTwo.vue'
import FloatAd from './FloatAd.vue'
import GoodGoods from './GoodGoods.vue'
import Goodsgroom from './Goodsgroom.vue'
import GoodsgroomTwo from './GoodsgroomTwo.vue'
import ListData from './ListData'
import Listtool from './Listtool.vue'
import LunboCate from './LunboCate.vue'
import LunboCateThree from './LunboCateThree.vue'
import LunboImg from './LunboImg.vue'
import Notice from './Notice.vue'
import Prompt from './Prompt.vue'
import TimedRobbery from './TimedRobbery.vue'
import Tongzhi from './Tongzhi.vue'
import UserTongzhi from './UserTongzhi.vue'
import UserTool from './UserTool.vue'

/** A kind of module: its component, and whether that has a box. */
export interface Kind {
  view: Component
  /** The design can show the box as a card. */
  canBeCard?: boolean
  /** The component floats over the page or shows nothing, so it has no box. */
  hasNoBox?: boolean
}

/** The kinds by their names in designs. */
export type Kinds = Partial<Record<string, Kind>>

const possibleCard = (view: Component): Kind => ({ view, canBeCard: true })
const withoutBox = (view: Component): Kind => ({ view, hasNoBox: true })

/** The kinds of modules on the home page and on custom pages. */
export const commonKinds: Kinds = {
  // Pictures
  LunboImg: possibleCard(LunboImg),
  Custom: possibleCard(Custom),
  CustomTwo: possibleCard(CustomTwo),
  Btndan: { view: Btndan },
  // Links
  LunboCate: possibleCard(LunboCate),
  LunboCateTwo: possibleCard(LunboCate),
  LunboCateThree: possibleCard(LunboCateThree),
  Adtool: possibleCard(Adtool),
  AdtoolTwo: possibleCard(Adtool),
  AdtoolThree: possibleCard(AdtoolThree),
  Listtool: possibleCard(Listtool),
  CustomAdHeader: possibleCard(CustomAdHeader),
  // News
  Notice: possibleCard(Notice),
  Tongzhi: possibleCard(Tongzhi),
  // Goods
  AnchorDaily: possibleCard(AnchorDaily),
  GoodGoods: possibleCard(GoodGoods),
  Goodsgroom: possibleCard(Goodsgroom),
  GoodsgroomTwo: possibleCard(GoodsgroomTwo),
  TimedRobbery: possibleCard(TimedRobbery),
  ListData: withoutBox(ListData),
  // Floating parts
  Prompt: withoutBox(Prompt),
  AdLayer: withoutBox(AdLayer),
  FloatAd: withoutBox(FloatAd),
  Btnshuang: withoutBox(Btnshuang),
}

/** The kinds of modules in the personal centre. */
export const userKinds: Kinds = {
  LunboImg: possibleCard(LunboImg),
  Custom: possibleCard(Custom),
  Adtool: possibleCard(UserTool),
  AdtoolTwo: possibleCard(UserTool),
  AdtoolThree: possibleCard(UserTool),
  Tongzhi: possibleCard(UserTongzhi),
}
