import { endpoints, ok, refuse } from '../endpoints.ts'
import { unsavedSlice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { md5 } from './signature.ts'

/** Where a tap leads. */
export interface Route {
  url: string
  name: string
  title?: string
  openType: 'win' | 'frame' | 'frameGroup' | 'baichuan' | 'wechat'
  pageParam?: Record<string, unknown>
  /** 1: only for users who are logged in. */
  islogin?: 0 | 1
  /** The grade that a user needs. */
  newgrade?: number
  /** The same for the other commission mode, such as "2|1". */
  power?: string
  [more: string]: unknown
}

/** An entry of a module, such as an icon, a banner or a tab. */
export interface ModuleItem {
  imgurl?: string
  text?: string
  color?: string
  route?: Route
  [more: string]: unknown
}

/** A part of a page. Sizes are in hundredths of a rem. */
export interface PageModule {
  moduleName: string
  /** The header of the page. Only the first module has it. */
  page_info?: { title: string; headbgColor: string; headfontColor: string }
  public?: Record<string, unknown>
  /** The settings for this kind of module. */
  private?: Record<string, unknown>
  dataset?: (ModuleItem | ModuleItem[])[]
  /** The parts of a header module. */
  steps?: Record<string, unknown>
  header?: Record<string, unknown>
  search?: Record<string, unknown>
  /** The header's categories, or tabs with lists of their own. */
  cate?: Record<string, unknown> | object[]
  /** The channels of the task centre. */
  hot?: ModuleItem[]
}

interface Design {
  setting: PageModule[]
  /** Phones load the design again when this number has changed. */
  update_time: number
}

/** A number made from the content, so that phones notice when a new release of the server changes a design. */
const stampOf = (modules: PageModule[]) => parseInt(md5(JSON.stringify(modules)).slice(0, 7), 16)

const declared = new Map<string, (office: Office) => PageModule[]>()

/**
 * Declares a page that the operator designs, under the name by which the app asks for it.
 *
 *     design('mall', () => [banner(…), goodsList(…)])
 */
export function design(name: string, modules: (office: Office) => PageModule[]) {
  if (declared.has(name)) throw new Error(`Two designs are called ${name}`)
  declared.set(name, modules)
}

/**
 * Lists of links that several folders add to: the icons of the home page (`home`), three parts of the personal centre, and
 * the games and campaigns of the task centre (`tasks`). The home page shows ten icons at a time. So add no icon there for
 * a screen that has another link on the home page, or one in the personal centre.
 */
type EntryList = 'home' | 'orders' | 'earning' | 'tools' | 'tasks'

const entryLists: Record<EntryList, { rank: number; items: ModuleItem[] }[]> = {
  home: [],
  orders: [],
  earning: [],
  tools: [],
  tasks: [],
}

/**
 * Adds entries to a shared list. Entries with a smaller `rank` come first.
 *
 *     entries('tools', 20, [icon('收货地址', 'round-pushpin', ownPage('user/address', 'ruso-address'))])
 */
export const entries = (list: EntryList, rank: number, items: ModuleItem[]) =>
  void entryLists[list].push({ rank, items })

export const entriesOf = (list: EntryList) =>
  entryLists[list].toSorted((one, other) => one.rank - other.rank).flatMap(({ items }) => items)

const designs = unsavedSlice('designs', (office): Record<string, Design> => {
  const pages = [...declared].map(([name, modules]) => [name, structuredClone(modules(office))] as const)
  return Object.fromEntries(pages.map(([name, setting]) => [name, { setting, update_time: stampOf(setting) }]))
})

/** The versions of the app that the stores are reviewing. */
export const inReview = unsavedSlice('inReview', () => ({ android_version: '', ios_version: '' }))

export const designOf = (office: Office, name: string) => designs(office)[name]?.setting

/** Changes the design of a page. Phones load it at their next start. */
export function editDesign(office: Office, name: string, setting: PageModule[]) {
  const last = designs(office)[name]?.update_time ?? 0
  designs(office)[name] = { setting, update_time: Math.max(office.seconds(), last + 1) }
}

export const pageDesigns = endpoints({
  'app_setting/getDivUpdateTime': ({ office }) => {
    const stamps = Object.entries(designs(office)).map(([name, { update_time }]) => [name, update_time])
    return ok({ ...Object.fromEntries(stamps), ...inReview(office) })
  },

  /** Web pages ask without an `id`, for the current campaign. */
  'app_setting/getCustomPageModel': ({ office, fields: { id } }) => {
    const design = own(designs(office), id || 'sale')
    return design ? ok(design) : refuse('页面不存在')
  },
})
