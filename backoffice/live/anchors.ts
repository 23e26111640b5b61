import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { standOf } from './applications.ts'
import { anchorById } from './lives.ts'
import { showOf } from './programme.ts'

export const anchors = endpoints({
  /** The shop of an anchor, or the one whose goods they show. */
  'anchor/getManage'({ office, fields: { aid } }) {
    const store = anchorById(office, aid)?.merchant?.mallStoreId || showOf(aid)?.store
    return store ? ok(store) : refuse('主播暂无店铺')
  },

  /** The user's present roles: anchor, applicant, merchant. `manage` is 2 for merchants whose shop is open, else 1. */
  'anchor_apply/transition': forUser(({ office, user }) =>
    ok({
      anchor_type: user.anchor && !user.anchor.isBanned ? user.anchor.type : 0,
      ispass: standOf(office, user) === undefined ? 0 : 1,
      manage: user.merchant?.status === 1 ? 2 : 1,
    }),
  ),
})
