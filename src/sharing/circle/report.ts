import { buyGoods } from '@/goods'
import { pelDocopyVux, toast, uid, type Value } from '@/core'
import { pelDorobotshowshareVux } from '@/robot'
import { pelDocopyTaoKouLingVux, pelDodownlinkVux, usualComment } from './codes'
import type { Report } from './item'
import { linkLine, reportText } from './texts'

/* What can be done with a report of goods that are cheap just now. */

async function wayTo(type: string, id: Value, supplierId: Value) {
  if (type === 'tb') return pelDocopyTaoKouLingVux(id, usualComment)
  const link = await pelDodownlinkVux(id, type, supplierId)
  return link && linkLine(link)
}

/** By what friends buy the goods of all lines; nothing when one of them can't be had. */
async function ways(report: Report): Promise<string | undefined> {
  if (report.keysLink !== undefined) return report.keysLink
  const loading = toast.loading('加载中...')
  const lines = report.content.filter(({ id }) => id)
  const found = await Promise.all(lines.map(({ id, supplierId }) => wayTo(report.shop_type, id, supplierId)))
  loading.close()
  if (found.every((way) => way)) return (report.keysLink = found.map((way) => `${way}\n`).join(''))
}

async function wholeText(report: Report) {
  const links = await ways(report)
  return links === undefined ? undefined : `${reportText(report)}\n${links}`.trim()
}

export const copyReport = (report: Report) => pelDocopyVux(wholeText(report), '', true)

/** Buys the goods of a line on the platform that sells them. */
export function pelDobuyCircleGodosVux(type: string, id: Value, supplierid: Value = '') {
  const window = { title: '购买商品', ispddDetail: false }
  return buyGoods({ card: { type, id, supplierid }, goods: {}, commission: 0, window })
}

/** Lets the robot post it to WeChat groups or Moments. */
export async function sendReportByRobot(report: Report) {
  const links = await ways(report)
  const key = `${JSON.stringify(report.content)}${report.shop_type}${uid()}robotlimit`
  if (links !== undefined) await pelDorobotshowshareVux(report.img, reportText(report), links, '', key)
}
