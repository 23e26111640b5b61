/*
 * Shows the campaign for inviting friends: its terms, the ranking of inviters, and the caller's
 * friends with the state of each reward. Nothing is paid here. What a user has got is read from
 * the reward bills, so a reward turns from waiting to granted as soon as its bill exists. Amounts
 * and thresholds come from the reward constants in cents and reach the app in yuan.
 */
import { allUsers, invitedBy, officialUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, type Call } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { yuan } from '../money.ts'
import type { Bill } from '../trade/state.ts'
import { enoughShopping, leastOrder, rewards, rewardsOf, type Reward } from './invite-rewards.ts'

const mostRanked = 10

/** The app's numbers for rewards that may still come and for paid ones. */
const [waiting, granted] = [1, 2]

/**
 * The app's field for each reward. The same name with `_type` added holds its state.
 */
const fields: Record<Reward, string> = { first: 'activ_prize', shopping: 'shop_prize', further: 'meet_prize' }

const campaign = {
  img: '',
  bg_one: '#ff5a3d',
  bg_two: '#ff9a52',
  shop: 1,
  fans: yuan(rewards.first),
  one_money: yuan(leastOrder),
  award_two: yuan(rewards.shopping),
  total_prize: yuan(enoughShopping),
  award_three: yuan(rewards.further),
}

/**
 * The texts take their numbers from `campaign`, so they follow a changed reward: 300 cents appear
 * as 3元 here.
 */
const rules = [
  `粉丝首次购物满${campaign.one_money}元，奖励${campaign.fans}元`,
  `粉丝累计购物满${campaign.total_prize}元，再奖励${campaign.award_two}元`,
  `粉丝邀请的好友首次购物满${campaign.one_money}元，再奖励${campaign.award_three}元`,
  '订单过了售后期才计入，奖励自动存入余额，可随时提现',
  '每位粉丝的每项奖励只发放一次',
]

const sum = (bills: Bill[]) => yuan(bills.reduce((all, { amount }) => all + amount, 0))

/** The friends whom a user has invited, the latest first, with the rewards for each. */
function invitees({ office, siteUrl }: Call, user: User) {
  const paid = rewardsOf(office, user)
  const rewardFields = (fan: User, reward: Reward) => {
    // A fan can bring three different rewards, so both must match. For `further`, the bill names
    // this fan, not the friend whom the fan invited.
    const isPaid = paid.some(({ about }) => about.fan === fan.uid && about.reward === reward)
    return { [fields[reward]]: yuan(rewards[reward]), [`${fields[reward]}_type`]: isPaid ? granted : waiting }
  }
  return invitedBy(office, user)
    .sort((one, other) => other.joined - one.joined)
    .map((fan) => ({
      i_username: fan.username,
      i_avatar: absolute(siteUrl, fan.avatar),
      create_time: fan.joined,
      ...rewardFields(fan, 'first'),
      ...rewardFields(fan, 'shopping'),
      ...rewardFields(fan, 'further'),
    }))
}

export const inviteCampaign = endpoints({
  'pull_people/index': (call) => {
    const { office, user } = call
    // Guests see the campaign too, with sums of 0 and no friends.
    const paid = user ? rewardsOf(office, user) : []
    const of = (reward: Reward) => sum(paid.filter(({ about }) => about.reward === reward))
    // In the ranking, `total_prize` adds up all three rewards, while the caller's own sums leave
    // out `further`. Users who have invited nobody aren't ranked.
    return ok({
      base: campaign,
      activ_prize: of('first'),
      shop_prize: of('shopping'),
      rule: rules.map((rule, index) => `${index + 1}.${rule}`).join('<br>'),
      rank: allUsers(office)
        .filter(({ uid, state }) => uid !== officialUid && state === 'active')
        .map((one) => ({ one, total_people: invitedBy(office, one).length }))
        .filter(({ total_people }) => total_people)
        .sort((one, other) => other.total_people - one.total_people)
        .slice(0, mostRanked)
        .map(({ one, total_people }) => ({
          username: one.username,
          total_people,
          total_prize: sum(rewardsOf(office, one)),
        })),
      my_invite: user ? invitees(call, user) : [],
    })
  },

  'pull_people/PullPeopleList': forUser((call) =>
    page(invitees(call, call.user), call.fields, 20, (invitee) => invitee),
  ),

  'pull_people/count': ({ office, user }) => ok(user ? invitedBy(office, user).length : 0),
})
