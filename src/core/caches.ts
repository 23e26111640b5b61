import { engine, H, parseJson, storage, type Plain } from '@/engine/page'
import { safeName } from './files'
import { pelDoisNullVux } from './format'
import { isOn } from './globals'
import { mayKeepFiles } from './permissions'
import { pelDoajaxRequestVux, type ServerReply } from './request'
import { setting } from './settings'

/** One module of a page design: its kind, its box, its own settings and its items. */
export interface PageModule {
  moduleName: string
  public: Plain
  private: Plain
  dataset: Plain[]
  page_info?: { title: string; headbgColor: string; headfontColor: string }
}

interface Design {
  setting: PageModule[]
  update_time: string | number
}

type Fields = Record<string, string | number>

/** Design name to update stamp. */
type Stamps = Record<string, string | number | undefined>

/** The key of a file: each field of the request followed by its value, in their order. */
export function pelDoencodeParameterVux(parameter: Fields | string = ''): string {
  if (typeof parameter === 'string') return parameter
  return Object.entries(parameter)
    .map(([name, value]) => name + value)
    .join('')
}

const jsonPath = (folder: string, key: string) => `cache/${safeName(folder)}/${safeName(key)}.json`

export function pelDowriteFileVux(json: unknown, key: string, folder: string) {
  engine.device.files.write(jsonPath(folder, key), JSON.stringify(json))
}

/** What a file holds, or nothing when it is missing, empty or damaged. */
export const pelDoreadFileVux = <T>(folder: string, key: string) =>
  parseJson<T>(engine.device.files.read(jsonPath(folder, key))) || undefined

const designFolder = (name: string) => `appSettingGetCustomPageModel${name}`

/** A page design as it was last fetched, whatever the server has by now. */
export const keptDesign = (name: string, fields: Fields = { type: 3, id: name }) =>
  pelDoreadFileVux<PageModule[]>(designFolder(name), pelDoencodeParameterVux(fields))

/** A home window stands on its header: without one a design counts as none, and the last good one stays. */
const isWhole = (name: string, design?: PageModule[]): design is PageModule[] =>
  Array.isArray(design) && (name !== 'home' || Boolean(design[0]?.public))

/**
 * The modules of a page design: from its file while the server's stamp for it is the same, else from the server. While
 * that can't be reached an older design is better than none. The promise settles with nothing when there is no design to
 * be had, so that a page can draw itself without one.
 */
export async function pelDodivCacheVux(
  name: string,
  { fields = { type: 3, id: name }, isQuiet = false }: { fields?: Fields; isQuiet?: boolean } = {},
): Promise<PageModule[] | undefined> {
  const kept = keptDesign(name, fields)
  return kept && isCurrent(name) ? kept : fetchDesign()

  async function fetchDesign() {
    const url = 'app_setting/getCustomPageModel'
    const reply = await pelDoajaxRequestVux<Partial<Design> | null>(url, 'GET', fields)
    if (!reply) return kept
    const { setting, update_time } = reply.data ?? {}
    if (reply.code === 0 || !isWhole(name, setting)) {
      if (!isQuiet) H.toast('数据获取失败！')
      return undefined
    }
    pelDowriteFileVux(setting, pelDoencodeParameterVux(fields), designFolder(name))
    // Read again: another page may have stored a stamp while this one waited.
    storage.set('locationDivTime', { ...storage.get<Stamps>('locationDivTime'), [name]: update_time })
    return setting
  }
}

function isCurrent(name: string): boolean {
  const server = storage.get<Stamps>('serverDivTime')?.[name]
  const local = storage.get<Stamps>('locationDivTime')?.[name]
  const isSame = !pelDoisNullVux(server) && String(server) === String(local)
  return isSame && mayKeepFiles()
}

/** So long after showing a stored reply the app asks for a newer one, off the page's first drawing. */
const refreshAfter = 2000

/**
 * A reply from its file when the settings allow it, refreshed in the background for the next visit; otherwise from the
 * server. Only successes are kept. The promise settles with what was shown, or with nothing. (Pictures that should be there
 * just as soon are drawn by `<LazyImage cache>`.)
 */
export async function pelDodoCacheVux<T>(
  folder: string,
  url: string,
  parameter: Fields,
): Promise<ServerReply<T> | undefined> {
  const key = pelDoencodeParameterVux(parameter)
  const stored = isOn(setting().base?.appcache) ? pelDoreadFileVux<ServerReply<T>>(folder, key) : undefined
  if (stored) setTimeout(() => void fetch(), refreshAfter)
  return stored ?? fetch()

  async function fetch() {
    const fresh = await pelDoajaxRequestVux<T>(url, 'GET', parameter)
    if (fresh?.code === 1 && JSON.stringify(fresh) !== JSON.stringify(stored)) pelDowriteFileVux(fresh, key, folder)
    return fresh
  }
}
