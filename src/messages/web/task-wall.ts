import { hasConsent, pelDoajaxRequestVux, pelDoisJurisdictionVux } from '@/core'
import { engine, type Plain } from '@/engine/page'
import type { PackageName } from '@/engine/device/types'

export const isTaskWall = (type: string) => type.includes('duoyou')

const newWall = 'duoyounew'

const showToast = (msg: string, duration = 2000) => engine.toast({ msg, duration, location: 'middle' })

/** The ids by which the wall recognises the phone; `undefined` if the user doesn't allow the app to read them. */
async function deviceIds(type: string) {
  const { facts, permissions } = engine.device
  if (facts.systemType === 'ios') {
    const [answer] = await permissions.request('tracking')
    if (answer?.granted) return { type: 1, ids: facts.deviceId, oaid: '' }
    return showToast('请在系统设置中允许跟踪后再试')
  }
  if (!hasConsent() || !(await pelDoisJurisdictionVux('phone-r'))) return
  const isRecent = parseInt(facts.systemVersion) >= 10
  if (isRecent && type !== newWall) return showToast('暂不支持安Android版本10及以上', 3000)
  return { type: 2, ids: facts.deviceId, oaid: isRecent ? facts.deviceId : '' }
}

export async function taskWallLink(type: string): Promise<string | undefined> {
  const ids = await deviceIds(type)
  if (!ids) return
  const url = type === newWall ? 'douyou/juxiangGetUrl' : 'douyou/getUrl'
  const reply = await pelDoajaxRequestVux<string>(url, 'POST', { ...ids })
  return reply?.code === 1 ? reply.data : undefined
}

const isPackageName = (name: unknown): name is PackageName => /^\w+(\.\w+)+$/.test(String(name))

/** Whether the package can't be exchanged during the download. That holds for https and for this machine. */
const isSafe = ({ protocol, hostname }: URL) =>
  protocol === 'https:' || (protocol === 'http:' && /(^|\.)localhost$/.test(hostname))

/** The addresses of the packages that are being downloaded. */
const downloading = new Set<string>()
addEventListener('pagehide', () => downloading.size && engine.hideProgress())

/** Opens the app that the wall names. An app that isn't installed is downloaded, and the system installs it. */
export async function startMission({ url: address, packageName }: Plain) {
  const { apps, facts } = engine.device
  const url = URL.canParse(String(address)) ? new URL(String(address)) : undefined
  if (!url || !isSafe(url)) return
  if (facts.systemType === 'ios') return void apps.open(url.href)
  if (!isPackageName(packageName) || apps.launch(packageName)) return
  if (downloading.has(url.href)) return showToast('当前任务正在下载，请勿重复下载')
  if (!(await pelDoisJurisdictionVux('storage'))) return
  downloading.add(url.href)
  await install(url.href, packageName)
  downloading.delete(url.href)
}

async function install(url: string, packageName: PackageName) {
  const showPercent = (percent: number) =>
    engine.showProgress({ title: '正在下载', text: `已下载${percent}%`, modal: false })
  showPercent(0)
  const path = `saved/${packageName}.apk`
  const file = await engine.device.downloads.start({ url, path, onProgress: showPercent, reuse: true })
  engine.hideProgress()
  if (file.state === 1) engine.device.apps.install(path, packageName)
  else showToast(file.msg)
}
