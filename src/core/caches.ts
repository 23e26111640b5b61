import { engine, H, parseJson, storage, type Plain } from '@/engine/page'
import { safeName } from './files'
import { pelDoisNullVux } from './format'
import { isOn } from './globals'
import { mayKeepFiles } from './permissions'
import { pelDoajaxRequestVux, type ServerReply } from './request'
import { setting } from './settings'

/** One module of a page design. `public` has the settings of its box, `private` its own, `dataset` its items. */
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

/** When each design was last changed, by its name. */
type Stamps = Record<string, string | number | undefined>

/** The key of a file: the names and values of the request's fields, in their order. */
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

/** The content of a file; `undefined` when it is missing, empty or damaged. */
export const pelDoreadFileVux = <T>(folder: string, key: string) =>
  parseJson<T>(engine.device.files.read(jsonPath(folder, key))) || undefined

const designFolder = (name: string) => `appSettingGetCustomPageModel${name}`

/** The stored copy of a page design. The server may have a newer one. */
export const keptDesign = (name: string, fields: Fields = { type: 3, id: name }) =>
  pelDoreadFileVux<PageModule[]>(designFolder(name), pelDoencodeParameterVux(fields))

/** The home page can't be drawn without its header. A home design without one is ignored, and the stored one stays. */
const isWhole = (name: string, design?: PageModule[]): design is PageModule[] =>
  Array.isArray(design) && (name !== 'home' || Boolean(design[0]?.public))

/**
 * The modules of a page design. They come from the stored copy if the server's stamp for it hasn't changed, otherwise
 * from the server. If the server doesn't answer, the stored copy is used although it is old. Resolves to `null` if there
 * is no such design, and to `undefined` if no answer came.
 */
export async function pelDodivCacheVux(
  name: string,
  { fields = { type: 3, id: name }, isQuiet = false }: { fields?: Fields; isQuiet?: boolean } = {},
): Promise<PageModule[] | null | undefined> {
  const kept = keptDesign(name, fields)
  return kept && isCurrent(name) ? kept : fetchDesign()

  async function fetchDesign() {
    const url = 'app_setting/getCustomPageModel'
    const reply = await pelDoajaxRequestVux<Partial<Design> | null>(url, 'GET', fields)
    if (!reply) return kept
    const { setting, update_time } = reply.data ?? {}
    if (reply.code === 0 || !isWhole(name, setting)) {
      if (!isQuiet) H.toast('数据获取失败！')
      return null
    }
    pelDowriteFileVux(setting, pelDoencodeParameterVux(fields), designFolder(name))
    // Read it again: another page may have stored a stamp in the meantime.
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

/** Milliseconds between showing a stored reply and asking for a newer one, so that the page is drawn first. */
const refreshAfter = 2000

/**
 * A reply that is stored, if the settings allow it: the stored reply is shown now, and a newer one is fetched for the
 * next visit. Without a stored reply the server is asked. Only good replies are stored. Resolves to `undefined` when
 * there is no reply. Pictures are stored by `<LazyImage cache>`.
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
