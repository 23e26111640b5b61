const good = 'var(--good)'
const grey = 'var(--ink-pale)'

const colors: Partial<Record<string, string>> = {
  已完成: good,
  已结算: good,
  已到账: good,
  已返款: good,
  发布成功: good,
  已失效: grey,
  交易关闭: grey,
  已退款: grey,
  维权退款: grey,
  已拒绝: grey,
  已撤销: grey,
  退款成功: grey,
  退货成功: grey,
  换货成功: grey,
  取消退款: grey,
}

/**
 * The colour of a state in a list: green for success, grey for what is over. All other states return `undefined` and
 * keep the colour of the list, which calls for attention.
 */
export const stateColor = (state = '') => colors[state.replace(/^订单/, '')]
