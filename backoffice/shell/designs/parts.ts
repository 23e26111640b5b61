import { bannerAddress, iconAddress, signAddress } from '../../core/addresses.ts'
import type { ModuleItem, PageModule, Route } from '../../core/designs.ts'
import { fromAbove } from '../../from-above.ts'
import { category, home, page } from './routes.ts'

/* The parts that designs are made of. */

const allCorners = ['topl', 'topr', 'bottomr', 'bottoml']

/** The settings of a white card with space above it. */
export const card = (more: Record<string, unknown> = {}) => ({
  cardType: 1,
  radius: allCorners,
  margin_top: 20,
  ...more,
})

/** The card below the first banner of a home window. Its surroundings are transparent, as the header's colour ends there. */
export const firstCard = (more: Record<string, unknown> = {}) => card({ out_background: 'transparent', ...more })

/** An icon with its caption. It is an illustration, unless `imgurl` names another picture. */
export const icon = (text: string, illustration: string, route: Route, more: Partial<ModuleItem> = {}): ModuleItem => ({
  text,
  color: '#333333',
  imgurl: iconAddress(illustration),
  route,
  ...more,
})

interface Slide {
  title: string
  subtitle: string
  button?: string
  emoji: string
  hue: number
  route: Route
  /** The colours of the header while the slide is shown: left, right. */
  header?: [string, string]
}

/** A banner whose slides change by themselves. */
export const banner = (
  slides: Slide[],
  box: Record<string, unknown> = card(),
  { imgh = 2.4, ...more }: { imgh?: number; [setting: string]: unknown } = {},
): PageModule => ({
  moduleName: 'LunboImg',
  public: box,
  private: { imgh, autoplay: 1, speed: 4, loop: 1, showdot: 1, style: 'slide', headnav: 1, ...more },
  dataset: slides.map(({ route, header: [bgcolorl, bgcolorr] = ['', ''], ...picture }) => ({
    imgurl: bannerAddress({ ...picture, width: 1030, height: Math.round(1030 / imgh) }),
    bgcolorl,
    bgcolorr,
    deg: 90,
    iosswitch: 0,
    androidswitch: 0,
    route,
  })),
})

type Words = Parameters<typeof bannerAddress>[0]

interface Room {
  top?: number
  right?: number
  bottom?: number
  left?: number
}

/** A picture in a `Custom` module. Its size is in hundredths of a rem, and `room` is the space around it. */
export const tile = (words: Words, [width, height]: [number, number], route: Route, room: Room = {}): ModuleItem => ({
  imgurl: bannerAddress({ ...words, width, height }),
  text: words.title,
  imgh: width / height,
  route,
  margin: {
    margin_top: room.top ?? 0,
    margin_right: room.right ?? 0,
    margin_bottom: room.bottom ?? 0,
    margin_left: room.left ?? 0,
  },
  radius: { topl: 20, topr: 20, bottomr: 20, bottoml: 20 },
})

type Source = Record<string, string>

/** The setting of a module that says which goods it shows. */
export const goodsFrom = (source: Source) => ({ dataList: 0, goodsdata: { parameter: [source] } })

/** Shows one of a platform's special selections, such as the goods with the largest coupons. */
export const special = (apitype: string, specialtype: string, more: Source = {}) =>
  goodsFrom({ datatype: 'special', apitype, specialtype, ...more })

/** The goods of a platform with the largest coupons. Prices and coupons have this colour. `head` adds to the heading. */
export const largeCoupons = (type: string, color: string, head: Record<string, unknown> = {}): PageModule => ({
  moduleName: 'Goodsgroom',
  public: card(),
  private: {
    style: 'two',
    topshow: 1,
    toptitle: '大额券',
    toptitlecolor: '#333333',
    ...head,
    titlecolor: '#333333',
    pricecolor: color,
    couponcolor: color,
    ...special(type, 'largeCoupon'),
  },
})

/** The look of a list of goods with two cards in each row. */
export const goodsCards = {
  isheng: 0,
  liststyle: 'nine',
  couponstyle: 'one',
  shopstyle: 'one',
  show: '',
  pricecolor: '#ff454d',
  couponcolor: '#ff454d',
  expensecolor: '#ff702a',
  expensebg_color: '#ffeee6',
}

/** The list of goods at the end of a page. */
export const goodsList = (source: ReturnType<typeof goodsFrom>, more: Record<string, unknown> = {}): PageModule => ({
  moduleName: 'ListData',
  public: {},
  private: {
    ...goodsCards,
    ...source,
    ...more,
  },
})

export const [roomsOnAir, showsOnAir] = fromAbove((): ModuleItem[] => [])

/** The live rooms with the most viewers. */
export const liveRooms = (): PageModule => ({
  moduleName: 'AnchorDaily',
  public: card(),
  private: {
    title: '正在直播',
    remark: '全部直播',
    titlecolor: '#ffffff',
    lookbgcolor: '#ff454d',
    ...special('tb', 'live'),
  },
  dataset: roomsOnAir(),
})

/** Icons that lead to selected lists of goods. */
export const superChannels = (dataset: ModuleItem[]): PageModule => ({
  moduleName: 'AdtoolTwo',
  public: card({ padding_bottom: 10 }),
  private: { topshow: 1, toptitle: '超值频道', toptitlecolor: '#333333' },
  dataset,
})

/** A heading between two sections of a page, without a card. */
export const heading = (title: string, illustration: string, more?: { text: string; route: Route }): PageModule => ({
  moduleName: 'CustomAdHeader',
  public: { in_background: 'transparent' },
  private: {
    imgl: iconAddress(illustration),
    textl: title,
    fontcolorl: '#333333',
    textr: more?.text ?? '',
    imgr: more ? signAddress('arrow-right-s-line', '999999') : '',
    fontcolorr: '#999999',
    topclick: more?.route ?? '',
  },
})

/** A tab of a home window. */
export const tab = (text: string, line: string, route: Route): ModuleItem => ({
  text,
  imgurl: signAddress(`${line}-fill`, 'ff454d'),
  imgurlTwo: signAddress(`${line}-line`, '666666'),
  color: '#666666',
  selectColor: '#ff454d',
  route,
})

/** The tab bar of the home window of a platform, of the mall or of local shops. `more` are its additional tabs. */
export const footBar = (name: string, ...more: ModuleItem[]): PageModule => ({
  moduleName: 'FootBar',
  dataset: [
    tab('首页', 'home-5', { url: 'index/index', name, openType: 'frame', headType: 'tbhome' }),
    tab('分类', 'apps-2', page('goods/goods-cate', 'goods-cate', { type: name })),
    ...more,
    tab('返回小鹿', 'arrow-go-back', home('home')),
  ],
})

/** A category in the header of a home window. It opens as a tab. */
export const categoryTab = (text: string, illustration: string, cid: number, apitype = 'tb') => ({
  text,
  imgurl: iconAddress(illustration),
  route: category('', cid, apitype, { openType: 'frame' }),
})

const white = { fontcolor: '#ffffff' }

/** The header of a home window: a search field and, if there are any, categories. */
export const header = (
  [bgcolorl, bgcolorr]: [string, string],
  keywords: string,
  { categories = [], left = [], right = [] }: { categories?: ModuleItem[]; left?: object[]; right?: object[] } = {},
): PageModule => ({
  moduleName: 'Header',
  public: { bgcolorl, bgcolorr, deg: 90, headerbgtype: 0, ...white },
  private: { headerSearch: '2', title: '', headerNotice: '0', headerCate: categories.length ? '1' : '0' },
  header: { iconl: left, iconr: right },
  search: { keywords, radius: 50, bgcolor: '#ffffff', fontcolor: '#999999' },
  cate: { bgcolorl: '', bgcolorr: '', deg: 0, bordercolor: '#ffffff', ...white },
  dataset: categories,
})

/** An icon in a header, white like its texts. */
export const headerIcon = (line: string, route: Route) => ({ img: signAddress(`${line}-line`, 'ffffff'), route })

/** A line in a list of tools. The hint stands beside the arrow. */
export const row = (text: string, illustration: string, route: Route, hint = ''): ModuleItem => ({
  text,
  imgurl: iconAddress(illustration),
  color: hint,
  route,
})

export const rows = (dataset: ModuleItem[]): PageModule => ({
  moduleName: 'Listtool',
  public: card(),
  private: { textcolor: '#333333', remarkcolor: '#999999' },
  dataset,
})
