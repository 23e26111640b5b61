import { build } from '@config'
import { askQuietly, isOn, openInJd, pelDosetUrlRidVux, uid, withQuery } from '@/core'
import { engine, H, type Plain } from '@/engine/page'
import type { WebParam } from './param'
import { taskChannelLink } from './task-channel'
import { isTaskWall, taskWallLink } from './task-wall'

/** The address for a web window; `undefined` if it couldn't be prepared. */
export async function webLink(param: WebParam): Promise<string | undefined> {
  const { url = '', title = '', type = '', urlType } = param
  if (type === 'renwu') return taskChannelLink(url)
  if (isTaskWall(type)) return taskWallLink(type)
  if (urlType === '365zozediv') return askForLink('huodong/taoquan', { appid: build.serverAppid, id: url }, 'POST')
  if (isOn(param.isActivities)) return activityLink(param)

  // An address that only has a query would open the app itself.
  if (!url) return
  const link = await pelDosetUrlRidVux(url)
  return link && withQuery(link, `uid=${uid()}&title=${encodeURIComponent(title)}`)
}

async function askForLink(url: string, fields: Plain, method?: 'POST') {
  const link = await askQuietly<string>(url, fields, method)
  if (!link) H.toast('获取失败')
  return link
}

async function activityLink({ url = '', type = '', linkType = '', id = '' }: WebParam) {
  const encoded = engine.device.facts.systemType === 'ios' ? encodeURI(url) : encodeURIComponent(url)
  const link = await askForLink('huodong/index', { apitype: type, url: encoded, linkType, id })
  // The window shows the page, too, in case JD's app isn't installed.
  if (link && type === 'jd') void openInJd(link)
  return link
}
