import { engine } from '@/engine/page'
import type { SharedContent, ShareResult } from '@/engine/partners/types'
import { isOn, pelDoisJurisdictionVux, siteUrl } from '@/core'
import { isInstalled, leavePopup, reportTask, say, shareSuccess, type TaskKey } from './apps'
import { localPicture, thumbnail } from './pictures'

type WechatScene = 'session' | 'timeline'
export type QqTarget = 'QFriend' | 'QZone'

type Refusal = Extract<ShareResult, { ok: false }>
type Kinds = Partial<Record<string, () => Promise<void>>>

/** Each SDK has its own way to say that nothing went out. */
const sayFailure = (duration?: number) => () => say('分享失败', duration)
const sayRealFailure = ({ code }: Refusal) => void (code === 3 && say('分享失败', 3000))

async function tellOutcome(sharing: Promise<ShareResult>, tellFailure: (refusal: Refusal) => void): Promise<boolean> {
  const result = await sharing
  if (result.ok) say('分享成功')
  else tellFailure(result)
  return result.ok
}

/** The same for a share that counts for its task from the start. Its popup stays until the user is back and reads this. */
async function tellCounted(taskType: TaskKey, ...outcome: Parameters<typeof tellOutcome>) {
  reportTask(taskType)
  if (await tellOutcome(...outcome)) leavePopup(taskType)
}

/** The file of a picture, or nothing when the user keeps the storage closed or it can't be loaded. */
async function file(img: string): Promise<string | undefined> {
  if (!(await pelDoisJurisdictionVux('storage'))) return undefined
  const path = await localPicture(img)
  if (!path) say('分享失败')
  return path
}

/** Taobao offers its pictures in the size of a thumbnail. */
const cardPicture = (img: string, istbimg: number | string) =>
  thumbnail(isOn(istbimg) ? `${img}_200x200.jpg` : img, 200)

/** A share through WeChat's SDK: of a text, a picture (`image`), a link (`webPage`) or the app's mini program. */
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
  if (!isInstalled('wechat')) return
  const send = (content: SharedContent, to = scene) => engine.partners.wechat.share(to, content)

  const kinds: Kinds = {
    async text() {
      await tellCounted(taskType, send({ text }), sayFailure())
    },
    async image() {
      const picture = await file(img)
      if (!picture || !(await tellOutcome(send({ thumb: img, pictures: [picture] }), sayFailure()))) return
      // At once: the user may close the popup any moment.
      shareSuccess(taskType)
    },
    async webPage() {
      const thumb = await cardPicture(img, istbimg)
      if (!thumb) return
      await tellCounted(taskType, send({ title, description: text, thumb, url }), sayRealFailure)
    },
    async program() {
      const miniProgram = miniProgramAt('', '/pages/home/index')
      await tellCounted(
        taskType,
        send({ title, description: text, thumb: img, miniProgram }, 'session'),
        sayRealFailure,
      )
    },
  }
  await kinds[kind]?.()
}

/** A page of a mini program, with the site for phones that can't open it. */
export const miniProgramAt = (userName: string, path: string) => ({
  userName,
  path,
  webpageUrl: siteUrl(),
  miniProgramType: 'release',
})

/** A share through QQ's SDK: of a text, a picture (`image`) or a link (`news`). */
export async function QQPlus(
  target: QqTarget,
  kind: string,
  title = '',
  text = '',
  url = '',
  img = '',
  taskType: TaskKey = '',
) {
  if (!isInstalled('qq')) return
  const send = (content: SharedContent, tellFailure: (refusal: Refusal) => void = sayRealFailure) =>
    tellCounted(taskType, engine.partners.qq.share(target, content), tellFailure)

  const kinds: Kinds = {
    async text() {
      await send({ text }, ({ msg }) => say(msg))
    },
    async image() {
      const picture = await file(img)
      if (picture) await send({ title, description: text, pictures: [picture] })
    },
    async news() {
      await send({ title, description: text, thumb: img, url })
    },
  }
  await kinds[kind]?.()
}

/** A share through Weibo's SDK: of a text, a picture (`image`) or a link (`webPage`). */
export async function weibo(
  kind: string,
  title = '',
  text = '',
  url = '',
  img = '',
  istbimg: number | string = 1,
  taskType: TaskKey = '',
) {
  if (!isInstalled('weibo')) return
  const send = (content: SharedContent) => tellCounted(taskType, engine.partners.weibo.share(content), sayFailure(3000))

  const kinds: Kinds = {
    text: () => send({ text }),
    async image() {
      const picture = await file(img)
      if (picture) await send({ text: title, pictures: [picture] })
    },
    async webPage() {
      const thumb = await cardPicture(img, istbimg)
      if (thumb) await send({ text, title, description: text, thumb, url })
    },
  }
  await kinds[kind]?.()
}
