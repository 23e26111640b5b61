import { buyGoods } from '@/goods'
import { pelDocopyVux, toast, uid, type Value } from '@/core'
import { pelDorobotshowshareVux } from '@/robot'
import { pelDocopyTaoKouLingVux, pelDodownlinkVux, usualComment } from './codes'
import type { Report } from './item'
import { linkLine, reportText } from './texts'

/* The actions of a report about cheap goods. */

async function keysLinkOf(type: string, id: Value, supplierId: Value) {
  if (type === 'tb') return pelDocopyTaoKouLingVux(id, usualComment)
  const link = await pelDodownlinkVux(id, type, supplierId)
  return link && linkLine(link)
}

/** The links or codes of the goods in all lines. `undefined` if one of them can't be loaded. */
async function keysLinksOf(report: Report): Promise<string | undefined> {
  if (report.keysLink !== undefined) return report.keysLink
  const loading = toast.loading('加载中...')
  const lines = report.content.filter(({ id }) => id)
  const found = await Promise.all(lines.map(({ id, supplierId }) => keysLinkOf(report.shop_type, id, supplierId)))
  loading.close()
  if (found.every((keysLink) => keysLink)) return (report.keysLink = found.map((keysLink) => `${keysLink}\n`).join(''))
}

async function fullText(report: Report) {
  const links = await keysLinksOf(report)
  return links === undefined ? undefined : `${reportText(report)}\n${links}`.trim()
}

export const copyReport = (report: Report) => pelDocopyVux(fullText(report), '', true)

/** Opens the goods of a line on the platform that sells them. */
export function pelDobuyCircleGodosVux(type: string, id: Value, supplierid: Value = '') {
  const window = { title: '购买商品', ispddDetail: false }
  return buyGoods({ card: { type, id, supplierid }, goods: {}, commission: 0, window })
}

/** Lets the robot post the report to WeChat groups or to Moments. */
export async function sendReportByRobot(report: Report) {
  const links = await keysLinksOf(report)
  const key = `${JSON.stringify(report.content)}${report.shop_type}${uid()}robotlimit`
  if (links !== undefined) await pelDorobotshowshareVux(report.img, reportText(report), links, '', key)
}
