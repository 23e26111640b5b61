/*
 * Adds the icons of the marketing features to the groups `earning`, `home`, `tasks` and `tools`.
 * Nothing is exported: importing the module runs the calls, which is why the index imports it for
 * its effect alone. Each icon pairs a label and a picture with a route, and some add a short
 * remark.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage, page, routes } from '../shell/designs/routes.ts'

entries('earning', 10, [icon('每日签到', 'spiral-calendar', routes.signIn, { remark: '领积分' })])

entries('home', 30, [icon('赚积分', 'coin', routes.tasks)])

entries('tasks', 10, [
  icon('每日签到', 'spiral-calendar', routes.signIn),
  icon('积分商城', 'wrapped-gift', ownPage('user/score-shop-win', 'score-shop')),
])

const packets = ownPage('marketing/rod-red-packet', 'rodRedPacket')
/**
 * Both `tasks` and `earning` link to the campaign, so its route is kept in one place.
 */
const campaign = ownPage('marketing/pull-new', 'pull-new')
const ranking = page('marketing/ranking-win', 'ranking')

entries('tasks', 20, [
  icon('大转盘', 'ferris-wheel', routes.wheel),
  icon('摇钱树', 'money-with-wings', routes.moneyTree),
  icon('抢红包', 'red-envelope', packets),
  icon('邀新有奖', 'party-popper', campaign),
  icon('收入榜', '1st-place-medal', ranking),
])

entries('earning', 50, [icon('邀新有奖', 'party-popper', campaign, { remark: '拿现金奖励' })])

const [gifts, refunds] = [page('marketing/tao-li', 'tao-li'), ownPage('marketing/zero-buy', 'zero-buy')]

entries('home', 40, [icon('0元购', 'wrapped-gift', refunds), icon('淘礼金', 'money-bag', gifts)])

entries('tools', 70, [
  icon('我的淘礼金', 'money-bag', ownPage('marketing/tao-money', 'tao-money-page')),
  icon('0元购记录', 'wrapped-gift', ownPage('marketing/zero-record', 'zero-record-page')),
])

/**
 * The same two groups share these routes, but only the icons in `earning` carry a remark.
 */
const clockIn = ownPage('marketing/daily-clock', 'dailyClock')
const coins = ownPage('marketing/block-chain', 'blockchain')

entries('tasks', 30, [icon('早起打卡', 'alarm-clock', clockIn), icon('小鹿币', 'coin', coins)])

entries('earning', 70, [
  icon('早起打卡', 'alarm-clock', clockIn, { remark: '瓜分奖金' }),
  icon('小鹿币', 'coin', coins, { remark: '每天涨一点' }),
])
