import { engine } from '@/engine/page'
import type { SharedContent, ShareResult } from '@/engine/partners/types'
import { isOn, pelDoisJurisdictionVux, siteUrl } from '@/core'
import { requireApp, leavePopup, reportTask, notify, shareSuccess, type TaskKey } from './apps'
import { localPicture, thumbnail } from './pictures'

type WechatScene = 'session' | 'timeline'
export type QqTarget = 'QFriend' | 'QZone'

type Refusal = Extract<ShareResult, { ok: false }>
type Kinds = Partial<Record<string, () => Promise<void>>>

/** Shows a toast if the share failed or was cancelled. */
const notifyFailure = (duration?: number) => () => notify('分享失败', duration)

/** Shows a toast if the share failed (code 3), but not if the user cancelled it. */
const notifyUnlessCancelled = ({ code }: Refusal) => void (code === 3 && notify('分享失败', 3000))

async function showOutcome(sharing: Promise<ShareResult>, onFailure: (refusal: Refusal) => void): Promise<boolean> {
  const result = await sharing
  if (result.ok) notify('分享成功')
  else onFailure(result)
  return result.ok
}

/**
 * Reports the task at once, whether the share works or not. Then it shows the outcome, and closes the popup after a
 * success.
 */
async function reportAndShowOutcome(taskType: TaskKey, ...outcome: Parameters<typeof showOutcome>) {
  reportTask(taskType)
  if (await showOutcome(...outcome)) leavePopup(taskType)
}

/**
 * Saves a picture to a file. Gives `undefined` if the user doesn't allow access to the storage, or if the picture can't
 * be loaded.
 */
async function pictureFile(img: string): Promise<string | undefined> {
  if (!(await pelDoisJurisdictionVux('storage'))) return undefined
  const path = await localPicture(img)
  if (!path) notify('分享失败')
  return path
}

/** The thumbnail of a card. Taobao's addresses take a suffix that gives a smaller picture. */
const cardPicture = (img: string, istbimg: number | string) =>
  thumbnail(isOn(istbimg) ? `${img}_200x200.jpg` : img, 200)

/** Shares through WeChat's SDK: a text, a picture (`image`), a link (`webPage`) or the app's mini program (`program`). */
export async function wechat(
  scene: WechatScene,
  kind: string,
  title = '',
  text = '',
  url = '',
  img = '',
  istbimg: number | string = 1,
  taskType: TaskKey = '',
) {
  if (!requireApp('wechat')) return
  const send = (content: SharedContent, to = scene) => engine.partners.wechat.share(to, content)

  const kinds: Kinds = {
    async text() {
      await reportAndShowOutcome(taskType, send({ text }), notifyFailure())
    },
    async image() {
      const picture = await pictureFile(img)
      if (!picture || !(await showOutcome(send({ thumb: img, pictures: [picture] }), notifyFailure()))) return
      // Report it at once, as the user may close the popup at any moment.
      shareSuccess(taskType)
    },
    async webPage() {
      const thumb = await cardPicture(img, istbimg)
      if (!thumb) return
      await reportAndShowOutcome(taskType, send({ title, description: text, thumb, url }), notifyUnlessCancelled)
    },
    async program() {
      const miniProgram = miniProgramAt('', '/pages/home/index')
      await reportAndShowOutcome(
        taskType,
        send({ title, description: text, thumb: img, miniProgram }, 'session'),
        notifyUnlessCancelled,
      )
    },
  }
  await kinds[kind]?.()
}

/** A page of a mini program. Phones that can't open it show the app's site. */
export const miniProgramAt = (userName: string, path: string) => ({
  userName,
  path,
  webpageUrl: siteUrl(),
  miniProgramType: 'release',
})

/** Shares through QQ's SDK: a text, a picture (`image`) or a link (`news`). */
export async function QQPlus(
  target: QqTarget,
  kind: string,
  title = '',
  text = '',
  url = '',
  img = '',
  taskType: TaskKey = '',
) {
  if (!requireApp('qq')) return
  const send = (content: SharedContent, onFailure: (refusal: Refusal) => void = notifyUnlessCancelled) =>
    reportAndShowOutcome(taskType, engine.partners.qq.share(target, content), onFailure)

  const kinds: Kinds = {
    async text() {
      await send({ text }, ({ msg }) => notify(msg))
    },
    async image() {
      const picture = await pictureFile(img)
      if (picture) await send({ title, description: text, pictures: [picture] })
    },
    async news() {
      await send({ title, description: text, thumb: img, url })
    },
  }
  await kinds[kind]?.()
}

/** Shares through Weibo's SDK: a text, a picture (`image`) or a link (`webPage`). */
export async function weibo(
  kind: string,
  title = '',
  text = '',
  url = '',
  img = '',
  istbimg: number | string = 1,
  taskType: TaskKey = '',
) {
  if (!requireApp('weibo')) return
  const send = (content: SharedContent) =>
    reportAndShowOutcome(taskType, engine.partners.weibo.share(content), notifyFailure(3000))

  const kinds: Kinds = {
    text: () => send({ text }),
    async image() {
      const picture = await pictureFile(img)
      if (picture) await send({ text: title, pictures: [picture] })
    },
    async webPage() {
      const thumb = await cardPicture(img, istbimg)
      if (thumb) await send({ text, title, description: text, thumb, url })
    },
  }
  await kinds[kind]?.()
}
