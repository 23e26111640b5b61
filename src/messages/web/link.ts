import { build } from '@config'
import { askQuietly, isOn, pelDosetUrlRidVux, topicLink, uid, type Value } from '@/core'
import { engine, type Plain } from '@/engine/page'

/** What the window of a web page is opened with. */
export interface WebParam extends Plain {
  /** The link, or the number of an activity that the server turns into one. */
  url?: string
  title?: string
  urlType?: string
  /** The platform. */
  type?: string
  /** A page design whose header the window takes. */
  id?: Value
  /** A topic written as a web page: `moduleName` 3 with `param`. */
  moduleName?: Value
  param?: Plain
  /** 1: an activity of a platform. */
  isActivities?: Value
  linkType?: Value
  /** The window closes when the user returns from the platform's app. */
  ispddDetail?: boolean
}

const joined = (link: string, fields: string) => `${link}${link.includes('?') ? '&' : '?'}${fields}`

/** The address that the window shows. Nothing when the server has none. */
export async function webLink(param: WebParam): Promise<string | undefined> {
  const { url = '', title = '', type = '', urlType } = param
  if (Number(param.moduleName) === 3 && param.param) return withIds(topicLink(url, param.param), title)
  if (urlType === '365zozediv')
    return askQuietly<string>('huodong/taoquan', { appid: build.serverAppid, uid: uid(), id: url }, 'POST')
  if (isOn(param.isActivities)) {
    const encoded = engine.device.facts.systemType === 'ios' ? encodeURI(url) : encodeURIComponent(url)
    return askQuietly<string>('huodong/index', {
      apitype: type,
      url: encoded,
      uid: uid(),
      linkType: param.linkType ?? '',
      id: url,
    })
  }
  return withIds(url, title)
}

async function withIds(url: string, title: string) {
  const link = await pelDosetUrlRidVux(url)
  return link && joined(link, `uid=${uid()}&title=${encodeURIComponent(title)}`)
}
