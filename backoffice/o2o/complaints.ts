/*
 * Takes a logged-in user's complaint about a local shop; an unknown store and one of another kind
 * get the same refusal, before `complain` handles the rest.
 */
import { complain } from '../core/complaints.ts'
import { endpoints, forUser, refuse } from '../endpoints.ts'
import { findStore } from '../wares/shelves.ts'

export const complaining = endpoints({
  'o2o_merchant/inform': forUser((call) => {
    const store = findStore(call.office, call.fields.store_id)
    if (store?.kind !== 'o2o') return refuse('店铺不存在')
    return complain(call, { store: store.id }, { kinds: 5, done: '发布成功', again: '您已举报过商家' })
  }),
})
