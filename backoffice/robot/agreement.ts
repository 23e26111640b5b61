/** The terms of a subscription, by heading. */
const clauses = {
  服务内容: '机器人登录您授权的微信号，按您的设置在您选择的微信群和朋友圈里发布内容，并向新好友打招呼。',
  账号安全:
    '请使用本人实名且长期使用的微信号，新注册的微信号建议12-24小时后再发单。您随时可以在手机微信里退出机器人的登录。',
  发送规则: '两次发送之间需要间隔几分钟。请勿频繁发送，或发布与商品无关、违反法律法规及微信规则的内容。',
  费用与退款: '套餐自支付成功时生效，到期后停止发送，未发送的内容会保留。未能开通的款项将原路退回。',
}

const encoded = (markup: string) => markup.replaceAll('<', '&lt;').replaceAll('>', '&gt;')

/** The markup is written as entities, as the operator's editor stores it. */
export const agreement = encoded(
  Object.entries(clauses)
    .map(([heading, text]) => `<h3>${heading}</h3><p>${text}</p>`)
    .join(''),
)
