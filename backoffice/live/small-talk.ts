/* Sentences of simulated people in live rooms. `#` is the number of the explained goods, `￥` their price. */

export const greetings = [
  '来啦来啦',
  '主播好呀',
  '终于赶上直播了',
  '第一次来，先看看',
  '刚下班，讲到几号了？',
  '被封面吸引进来的',
  '昨天没赶上，今天又来了',
]

export const thanks = ['明白了，谢谢主播', '好的好的', '懂了', '讲得真清楚']

export const praise = ['拍好啦，坐等收货', '已下单，希望快点到', '买了，上次那单就不错', '拍到了！']

export const introductions = ['接下来看#号，现在￥元', '好，我们来讲#号', '#号来了，今天￥元，喜欢的可以直接拍']

type Question = [question: string, answer: string]

const questions: Question[] = [
  ['#号多少钱呀？', '#号现在￥元，点右下角的卡片就能拍'],
  ['今天拍什么时候发货？', '付款以后仓库很快就发，订单里能看到物流'],
  ['不喜欢可以退吗？', '可以的，收到后在订单里申请售后就行'],
  ['能再讲一下#号吗？', '好，马上再给大家讲一遍#号'],
  ['#号送人合适吗？', '合适的，下单的时候备注一下就好'],
]

/** Further questions, by the tag of the broadcast. */
const special: Partial<Record<number, Question[]>> = {
  1: [
    ['160穿什么码合适？', '详情页里有尺码表，拿不准就选平时穿的码'],
    ['哪个颜色最显白？', '浅色素净，百搭不挑人'],
  ],
  3: [
    ['敏感肌能用吗？', '第一次用先在耳后试一试，没有不舒服再上脸'],
    ['黄皮适合吗？', '适合的，选暖一点的颜色，日常又好看'],
  ],
  4: [['两岁的宝宝能用吗？', '适用年龄写在详情页里，大家对着看']],
  5: [
    ['会不会很甜？', '不会齁甜，配茶刚刚好'],
    ['保质期多久？', '日期都很新鲜，包装背面有写'],
  ],
  6: [
    ['好清洗吗？', '冲一冲擦干就行，很省事'],
    ['厨房小，放得下吗？', '不占地方，尺寸在详情页里'],
  ],
  7: [['保修多久？', '凭订单保修，有问题直接找客服']],
  8: [['新手适合吗？', '适合的，从简单的练起就好']],
}

export const questionsAbout = (tag: number) => [...questions, ...(special[tag] ?? [])]

/** The pairs of neighbouring characters in a question, without its ending, which other questions have as well. */
function pairsIn(question: string) {
  const text = question.replace(/[呀吗]?？$/, '')
  return [...text].slice(1).map((character, index) => text[index] + character)
}

/** The host's answer to a comment: that to the most similar question, or a few friendly words. */
export function answerTo(comment: string, tag: number): string {
  const likeness = ([question]: Question) => pairsIn(question).filter((pair) => comment.includes(pair)).length
  const [nearest] = questionsAbout(tag).toSorted((one, other) => likeness(other) - likeness(one))
  if (likeness(nearest)) return nearest[1]
  return /[吗？?]/.test(comment)
    ? '这个详情页里写得很清楚，点右下角的卡片就能看'
    : '谢谢支持，有什么想问的随时打在公屏上'
}
