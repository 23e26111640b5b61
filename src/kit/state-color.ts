const isGood = 'var(--good)'
const isOver = 'var(--ink-pale)'

const colors: Partial<Record<string, string>> = {
  已完成: isGood,
  已结算: isGood,
  已到账: isGood,
  已返款: isGood,
  发布成功: isGood,
  已失效: isOver,
  交易关闭: isOver,
  已退款: isOver,
  维权退款: isOver,
  已拒绝: isOver,
  已撤销: isOver,
  退款成功: isOver,
  退货成功: isOver,
  换货成功: isOver,
  取消退款: isOver,
}

/**
 * The colour in which a list says how something stands: green for what went well, grey for what is over, and the usual
 * one, which calls for attention, for all the rest.
 */
export const stateColor = (state = '') => colors[state.replace(/^订单/, '')]
