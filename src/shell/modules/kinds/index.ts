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

/** What a module of a kind draws, and how it sits in the page. */
export interface Kind {
  view: Component
  /** Its box is a card when the design says so. */
  canBeCard?: boolean
  /** It floats over the page or shows nothing, so it has no box. */
  isLoose?: boolean
}

/** By the name that designs have for them. */
export type Kinds = Partial<Record<string, Kind>>

const inCard = (view: Component): Kind => ({ view, canBeCard: true })
const loose = (view: Component): Kind => ({ view, isLoose: true })

/** Of the home page and of custom pages. */
export const commonKinds: Kinds = {
  // Pictures
  LunboImg: inCard(LunboImg),
  Custom: inCard(Custom),
  CustomTwo: inCard(CustomTwo),
  Btndan: { view: Btndan },
  // Ways to somewhere
  LunboCate: inCard(LunboCate),
  LunboCateTwo: inCard(LunboCate),
  LunboCateThree: inCard(LunboCateThree),
  Adtool: inCard(Adtool),
  AdtoolTwo: inCard(Adtool),
  AdtoolThree: inCard(AdtoolThree),
  Listtool: inCard(Listtool),
  CustomAdHeader: inCard(CustomAdHeader),
  // News
  Notice: inCard(Notice),
  Tongzhi: inCard(Tongzhi),
  // Goods
  AnchorDaily: inCard(AnchorDaily),
  GoodGoods: inCard(GoodGoods),
  Goodsgroom: inCard(Goodsgroom),
  GoodsgroomTwo: inCard(GoodsgroomTwo),
  TimedRobbery: inCard(TimedRobbery),
  ListData: loose(ListData),
  // Over the page
  Prompt: loose(Prompt),
  AdLayer: loose(AdLayer),
  FloatAd: loose(FloatAd),
  Btnshuang: loose(Btnshuang),
}

/** Of the personal centre. */
export const userKinds: Kinds = {
  LunboImg: inCard(LunboImg),
  Custom: inCard(Custom),
  Adtool: inCard(UserTool),
  AdtoolTwo: inCard(UserTool),
  AdtoolThree: inCard(UserTool),
  Tongzhi: inCard(UserTongzhi),
}
