/*
 * Builds the anchor's home page in a single reply, from the room, the earnings per period, the
 * lessons and the broadcast that is still on air.
 */
import { anchorLessons } from '../content/school.ts'
import { periods, type Period } from '../core/periods.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { pushAddress } from '../partners/streams.ts'
import { expected } from '../trade/earnings.ts'
import { groupOf, liveOnAir } from './lives.ts'
import { anchorFacts, liveRecord } from './records.ts'

const notice = '直播间请勿引导观众到平台以外交易；商品功效以详情页为准，违规的直播间会被封禁。'

export const centre = endpoints({
  /** The anchor centre: the room, what the anchor earns, and a broadcast that hasn't ended. */
  'anchor_user/index': forUser((call) => {
    const { office, user, siteUrl } = call
    // Comes first, because all that follows needs `anchor`, and because a banned anchor must not
    // receive the push address.
    if (!user.anchor || user.anchor.isBanned) return refuse('主播状态异常')
    const { id, roomId } = user.anchor
    const { today, yesterday, lastMonth } = periods(office)
    // Without a period it counts everything, which gives `total_com`. Only earnings of the kind
    // 'live' are included.
    const earned = (period?: Period) => yuan(expected(office, user, period, 'live'))
    const live = liveOnAir(office, id)
    // The facts are spread first, so that the fields below win where names coincide, such as `id`
    // as a number. Without a broadcast `anchor` is an empty text.
    return ok({
      ...anchorFacts(call, id),
      id: Number(id),
      roomID: roomId,
      groupid: groupOf(id),
      tuiurl: pushAddress(office, siteUrl, id),
      today: earned(today),
      yesterday: earned(yesterday),
      last_month: earned(lastMonth),
      total_com: earned(),
      notice,
      anchor: live ? liveRecord(call, live) : '',
      new: anchorLessons(call, '新人教程'),
      Plat: anchorLessons(call, '平台规范及标准'),
    })
  }),
})
