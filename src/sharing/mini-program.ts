import { engine } from '@/engine/page'
import { ask, setting, siteUrl, stored, type GoodsRecord } from '@/core'
import { requireApp } from './apps'
import { thumbnail } from './pictures'
import { miniProgramAt } from './sdk'

type CardGoods = Pick<GoodsRecord, 'img' | 'title'>

/** The operator's mini program, with the title and the picture of its card. */
const program = () => {
  const { id = '', url = '', title = '', img = '' } = setting().xiao ?? {}
  return { id: String(id), url: String(url), title: String(title), img: siteUrl().replace(/\/$/, '') + img }
}

/** Sends a card to a WeChat chat. It opens a page of a mini program, with the user's invitation code in the path. */
export async function shareApplet(img: string, title: string, path: string, userName: string) {
  if (!requireApp('wechat')) return
  const thumb = await imgTailor(img, 31_001)
  if (!thumb) return
  const code = `${path.includes('?') ? '&' : '?'}invtecode=${stored('code')}`
  const miniProgram = miniProgramAt(userName, path + code)
  await engine.partners.wechat.share('session', { title, thumb, miniProgram })
}

/** Gives a picture in the size of a card. It is compressed when the file or `size` exceeds 31000 bytes. */
export const imgTailor = (img: string, size = 0) => thumbnail(img, 400, size)

/** Whether the operator has a mini program and has enabled WeChat. */
export function hasMiniProgram(): boolean {
  const { xiao, base } = setting()
  return Number(xiao?.applet) !== 0 && Number(base?.hasWechat) !== 0
}

function shareDefaultCard() {
  const { id, url, title, img } = program()
  return shareApplet(img, title, url, id)
}

/** Shares a card for the goods. Without goods or a path it shares the card of the mini program itself. */
export async function programgoodsWX(path?: string, goods?: CardGoods) {
  if (!path || !goods) return shareDefaultCard()
  await shareApplet(goods.img ?? '', goods.title ?? '', path, program().id)
}

/** The part of a path that tells the platform of the goods. Without one they are Taobao's. */
const markers = { pdd: 'pdd=1', jd: 'jd=1' }

/** Repairs a link that has no scheme or two of them. */
function repaired(link: string): string {
  if (!link.includes('http')) return `http:${link}`
  return link.split('http').length > 2 ? link.replace('http:', '') : link
}

/** Shares a card for the goods in the path. Without a path it shares the card of the mini program itself. */
export async function programWX(path?: string) {
  if (!path) return shareDefaultCard()
  const apitype = Object.entries(markers).find(([, marker]) => path.includes(marker))?.[0] ?? 'tb'
  const goodsid = path.split('goodsId=')[1]
  const details = await ask<{ goods?: CardGoods }>('goods_details', { goodsid, apitype })
  const goods = details?.goods
  if (goods?.img) await shareApplet(repaired(goods.img), goods.title ?? '', path, program().id)
}
