import { handIn, papersIn, startReviews, type Application } from '../accounts/applying.ts'
import type { User } from '../accounts/users.ts'
import type { ServerReply, UserCall } from '../endpoints.ts'
import { notify } from '../messages/inbox.ts'
import { slice, type Office } from '../office.ts'

/** A user's application to become an anchor. */
interface AnchorApplication extends Application {
  /** 1 for personal anchors, 2 for anchors of a shop. */
  type: 1 | 2
}

const applications = slice('anchor-applications', () => ({ all: [] as AnchorApplication[] }))

export const applicationOf = (office: Office, { uid }: User) => applications(office).all.find((one) => one.uid === uid)

/** The state of a user's application. Banned anchors have 3, anchors without an application 1, and others `undefined`. */
export function standOf(office: Office, user: User) {
  if (user.anchor?.isBanned) return 3
  return applicationOf(office, user)?.status ?? (user.anchor ? 1 : undefined)
}

/** Takes an application with its papers. */
export function apply({ office, user, fields }: UserCall, type: AnchorApplication['type']): ServerReply {
  const isShop = type === 2
  return handIn(office, applications(office).all, { uid: user.uid, type, ...papersIn(fields, isShop) }, isShop)
}

/** An approved applicant gets a room. Anchors who already have one keep it, and only their type changes. */
startReviews(applications, '主播', (office, user, { uid, type, reason }) => {
  const tell = (title: string, content: string) => notify(office, user, { kind: 4, type: 'anchor', title, content })
  if (reason) return tell('主播入驻未通过', reason)
  const id = `80${uid}`
  user.anchor = { id, roomId: `${id}0`, ...user.anchor, type }
  tell('主播入驻审核通过', '您的直播间已开通，在“我的”里点“主播中心”就能开始直播。')
})
