/*
 * Answers the app's requests around becoming an anchor: the conditions, the form with what is
 * already known, the submission and its outcome. The state is read through `standOf` and
 * `applicationOf`, which several endpoints combine with the user's `anchor`. A submission passes
 * the checks for a ban, for the present type and for the conditions before `apply` stores it; the
 * room itself comes later, with the review.
 */
import { paragraphs, type Papers } from '../accounts/applying.ts'
import { escaped } from '../drawing/svg.ts'
import { confidential, endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { merchantApplicationOf } from '../merchant/applying.ts'
import { applicationOf, apply, standOf } from './applications.ts'
import { conditionsFor, unmetCondition } from './conditions.ts'

const contract = paragraphs(
  '<strong>一、入驻资格</strong>',
  '1. 主播须年满18周岁，并由本人出镜或讲解。',
  '2. 主播保证所提交的证件真实、有效，并与本人或本企业一致。',
  '<strong>二、直播与短视频</strong>',
  '1. 商品的材质、功效和价格以详情页为准，不作夸大或虚假的介绍。',
  '2. 不引导观众到平台以外交易，不索要他人的证件、银行卡和验证码。',
  '3. 不使用他人的视频、图片和音乐，除非已经得到许可。',
  '<strong>三、收益</strong>',
  '1. 观众从直播间或短视频下单，主播获得该商品的直播佣金。',
  '2. 买家确认收货且售后期结束后，佣金结算至余额。',
  '<strong>四、违规处理</strong>',
  '违反以上约定的，平台可以结束直播、封禁直播间。',
)

const privacy = paragraphs(
  '<strong>我们收集什么</strong>',
  '申请成为主播时，需要您的姓名、手机号、身份证号和证件照片；店铺主播还需要公司名称和营业执照。',
  '<strong>用来做什么</strong>',
  '这些资料仅用于核实身份，观众和其他用户看不到。',
)

const rules = paragraphs(
  '1. 资料提交后会尽快审核，结果将通过消息通知您。',
  '2. 请确保证件照片清晰、完整，四角齐全。',
  '3. 审核期间资料不能修改；未通过时可以修改后重新提交。',
)

const notes = paragraphs(
  '1. 在“我的”里点“主播中心”，就能来到您的个人主页，开始直播或发布视频。',
  '2. 第一次开播前，请先看一看“新人教程”和“平台规范及标准”。',
  '3. 直播间违规会被封禁，封禁后不能再开播。',
)

/**
 * Used where conditions are asked for. The submission itself tells the two cases apart by `type`.
 */
const isForShop = ({ fields }: UserCall) => fields.apitype === 'shop'

/** Papers for a new application, from earlier applications or from the user's account. */
function knownPapers({ office, user }: UserCall): Partial<Papers> {
  const { realName: name, mobile, idCard: cardid } = user
  // The first source that exists is taken whole. Nothing is merged, so a field that is missing in
  // an anchor application isn't filled from the merchant's papers or the account.
  return applicationOf(office, user) ?? merchantApplicationOf(office, user) ?? { name, mobile, cardid }
}

export const applying = endpoints({
  'anchor_apply/anchorData': forUser((call) => ok({ ...conditionsFor(call, isForShop(call)), content: privacy })),

  'anchor_apply/broadcastMove': forUser((call) => {
    const lack = unmetCondition(call, isForShop(call))
    return lack ? refuse(lack) : ok('')
  }),

  /** The user's application, or what is known already for a new one. */
  'anchor_apply/merchants': forUser((call) => {
    // `fields.type` says here what the form is opened for, 'change' or 'noChange'. It isn't the 1
    // or 2 of an application.
    const { office, user, fields } = call
    const one = applicationOf(office, user)
    const status = standOf(call.office, call.user)
    // A form is new without any state, or when a personal anchor moves to a shop: 'change' with
    // status 1 and type 1. A refused application has status 2 and isn't new, and neither is a
    // banned anchor with 3.
    const isNew = status === undefined || (fields.type === 'change' && status === 1 && user.anchor?.type === 1)
    // The rest can hold more than pictures, such as `uid` or `reason` of an application, so the
    // reply names its fields one by one and never spreads it.
    const { name, mobile, cardid, company_name, license_img, ...pictures } = knownPapers(call)
    const { positive_card_img, back_card_img, hoid_card_img } = pictures
    return ok({
      name,
      mobile,
      cardid,
      company_name,
      license_img,
      positive_card_img,
      back_card_img,
      hoid_card_img,
      id: isNew ? '' : user.uid,
      type: one?.type ?? user.anchor?.type ?? 1,
      status: isNew ? '' : status,
      isEdit: isNew ? '1' : '0',
      MoveContent: contract,
    })
  }),

  anchor_apply: confidential(
    forUser((call) => {
      // Anything but the text '2' counts as a personal application.
      const type = call.fields.type === '2' ? 2 : 1
      const { anchor } = call.user
      // Has to come before the comparison of types: a banned personal anchor who applies for a
      // shop would get past that one.
      if (anchor?.isBanned) return refuse('您的直播间已被封禁，请联系客服')
      // Types only go up: 1 may become 2, but 2 can't apply for 1, nor either for the same again.
      if (anchor && anchor.type >= type) return refuse('您已经是主播')
      // Checked again here, since nothing is remembered from an earlier call of
      // `anchor_apply/broadcastMove`.
      const lack = unmetCondition(call, type === 2)
      return lack ? refuse(lack) : apply(call, type)
    }),
  ),

  'anchor_apply/applyStatus': forUser((call) => {
    const status = standOf(call.office, call.user)
    if (status === undefined) return refuse('您还没有申请主播')
    // Anchors without an application have a state but no reason, and get an empty remark.
    const reason = applicationOf(call.office, call.user)?.reason ?? ''
    // The rules and notes contain tags on purpose. The reason is escaped, so that a `<` in it is
    // shown as a character.
    return ok({ status, rule: rules, matter: notes, remarks: escaped(reason) })
  }),
})
