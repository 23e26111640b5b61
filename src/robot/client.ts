import { build } from '@config'
import { frameName, H, storage, textStore, winName } from '@/engine/page'
import {
  askQuietly,
  callServer,
  confirm,
  openPage,
  pelDoajaxRequestVux,
  pelDoisLoginOpenVux,
  pelDorobotNotarizeVux,
  pelDosetImgFormatVux,
  stored,
  uid,
  type Value,
  wait,
} from '@/core'
import { toast } from '@/kit'

/* The posting robot writes into a user's WeChat groups and Moments. This is what screens with something to post need. */

/** What the operator sets for the robot. */
interface RobotSetting {
  /** Minutes between two posts. */
  limit_time?: Value
  /** 1: goods can be posted from their share page. */
  show_share?: Value
}

interface RobotSubscription {
  /** In Unix seconds. */
  end_time: Value
}

/** The WeChat account that the user logged into the robot. */
interface RobotWxAccount {
  wx_id: string
}

const account = () => storage.get<RobotWxAccount>('robotwxuser')
const now = () => Math.round(Date.now() / 1000)

export async function getRobotAppkey(callback?: () => void) {
  const setting = await askQuietly<RobotSetting>('billing_robot/index')
  if (!setting) return
  storage.set('robotsetting', setting)
  callback?.()
}

const goToPayment = () => openPage('robot/robot-chongzhi')

/** The first tab of the robot's home is the login. */
function goToLogin() {
  if (winName !== 'robot-index') return openPage('robot/robot-index', {}, { background: '#f5f5f5', reload: true })
  H.execScript('robot-index', '', 'footbtn', 0)
  if (frameName === 'robot-circle-search') H.closeFrame()
}

async function ask(title: string, content: string, go: () => void) {
  if (await confirm({ title, content })) go()
}

/** Whether the robot can work for this user; a popup leads to what is missing. */
async function isReady(): Promise<boolean> {
  if (!(await pelDoisLoginOpenVux())) return false
  // Asked each time: somebody else may use the phone by now, or the user has just paid.
  const reply = await callServer<RobotSubscription>('billing_robot/uesr', { uid: uid() }, 'GET')
  // Nobody who may have paid is told to pay.
  if (!reply) return false
  const paid = reply.code === 1 ? reply.data : undefined
  if (!paid) await ask('功能开通提示', '此功能需要付费才能使用, 是否开通', goToPayment)
  else if (now() >= Number(paid.end_time)) await ask('功能续费提示', '您的账号已过期, 是否续费', goToPayment)
  else if (!account()) await ask('提示', '当前未登录微信，请先登录微信', goToLogin)
  else if (textStore.get('__robotLoginStatus__') !== '1')
    await ask('提示', '当前微信为离线状态，请先上线微信', goToLogin)
  else return pelDogetRobotStatusAllVux()
  return false
}

/** Asks the robot itself whether the user's WeChat account is still there. Without an answer it can't post. */
async function pelDogetRobotStatusAllVux(): Promise<boolean> {
  const wxId = account()?.wx_id
  if (!wxId) return false
  const body = new URLSearchParams({ appKey: stored('robotappKeys'), app_uid: uid(), wxId })
  const reply = await fetch(`${build.robotServiceUrl}apps/ipad_agree/isOnline.html`, {
    method: 'POST',
    body,
    signal: AbortSignal.timeout(30_000),
  })
    .then((response) => response.json())
    .catch(() => undefined)
  const state = Number(reply?.data?.isOnline)
  if (state === 2) H.toast('请先登录')
  if (state === 3) {
    H.toast('机器人已掉线，请重新登录')
    pelDorobotNotarizeVux()
  }
  return reply !== undefined && state !== 2 && state !== 3
}

/**
 * Hands something to the robot. `group` lets the user choose WeChat groups, `circle` posts to Moments at once, and
 * without a type the user chooses between them. `keysLink` is the code or link by which the goods are bought, `timekey`
 * names the material.
 */
export async function pelDorobotshowshareVux(
  image: string[],
  text: string,
  keysLink: string,
  type: 'group' | 'circle' | '',
  timekey: string,
) {
  if (!(await isReady())) return
  if (type === 'circle') return pelDorobotMuchShareCircleVux(image, text, keysLink, timekey)
  const route = type ? 'robot/robot-circle-group' : 'layer/robot-share'
  openPage(route, { image, text, keysLink, timekey }, { isPopup: true })
}

const mostPictures = 9

async function pelDorobotMuchShareCircleVux(images: string[], text: string, keysLink: string, timekey: string) {
  if (!pelDoclickLimitVux('robotlimitcircle')) return
  const loading = toast.loading('发布中...')
  const uploads = images.slice(0, mostPictures).map((image) => upload(image, `${timekey}circle`))
  const pictures = await Promise.all(uploads)
  const isComplete = pictures.every((picture) => picture)
  const post = { guid: '', wx_id: account()?.wx_id ?? '', content: text, image: JSON.stringify(pictures), keysLink }
  const reply = isComplete
    ? await pelDoajaxRequestVux('billing_robot/sendMuchImgCircleFriends', 'GET', post)
    : undefined
  loading.close()
  if (reply?.code !== 1) return H.toast(reply?.msg || (isComplete ? '发布失败' : '图片上传失败'))
  toast.success('发布成功', 1000)
  H.sendEvent('robotSendCircleSuccess')
}

interface Upload {
  url?: string
  thumb?: string
}

/** The robot takes a picture in when it gets to it, so it is asked until it has. */
async function upload(image: string, timekey: string): Promise<Upload | undefined> {
  const fields = { guid: '', wx_id: account()?.wx_id ?? '', timekey, img: pelDosetImgFormatVux(image) }
  for (let tries = 0; tries < 20; tries++) {
    const reply = await pelDoajaxRequestVux<Upload>('billing_robot/uploadPictures', 'GET', fields)
    if (!reply) return undefined
    if (reply.data?.url && reply.data.thumb) return reply.data
    await wait(500)
  }
}

/** Whether enough time has passed since something of this kind was last sent; the next wait begins. */
function pelDoclickLimitVux(key: string): boolean {
  const minutes = storage.get<RobotSetting>('robotsetting')?.limit_time || 5
  const times = storage.get<Record<string, Value>>('robotCircleTimeLimit') ?? {}
  const last = Number(times[key] ?? 0)
  // One in the future (the clock was put back) says nothing.
  if (last <= now() && last + Number(minutes) * 60 > now()) {
    H.toast(`每隔${minutes}分钟发一次`)
    return false
  }
  storage.set('robotCircleTimeLimit', { ...times, [key]: String(now()) })
  return true
}
