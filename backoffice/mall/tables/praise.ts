/** Sentences for reviews of any shop, by their tag. */
const ofEveryShop: Record<string, string[]> = {
  环境好: ['店里干净，待着很舒服。', '装修有心思，灯光好看。', '就在路边，很好找。'],
  服务热情: ['店员很热情，核销也快，一点不麻烦。', '问什么都耐心答，体验很好。', '提前打了电话，到店不用等。'],
}

/** Sentences for reviews of shops of one trade, by the ids of the trade groups. */
const ofTrades: Record<number, Record<string, string[]>> = {
  21: { 味道好: ['味道很正，分量也足，下次带朋友来。', '现做的，等了十分钟，值得。', '和家人一起吃的，都说好。'] },
  22: { 味道好: ['甜度刚好，不腻。', '现做的，闻着就香。', '下午坐了两个小时，很放松。'] },
  23: { 好玩: ['和朋友玩了一下午，很开心。', '孩子玩得不想走。', '工作日人少，玩得尽兴。'] },
  24: { 手艺好: ['说了想法就懂，效果很满意。', '手法专业，一点不推销。', '朋友都问在哪做的。'] },
  25: { 做事细致: ['比预想的还仔细。', '准时，价格和页面上一样。', '已经是第三次来了。'] },
}

export const praiseOf = (group: number) => ({ ...ofTrades[group], ...ofEveryShop })
