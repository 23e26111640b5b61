/**
 * The style of a shelf's posts. The sentences have placeholders: {name} is the kind of goods, {short} the short title, {price}
 * the final price, and {use} whom or what the goods are for.
 */
export interface Voice {
  /**
   * First sentences, which may use the placeholders. Some do without any, and {use} only occurs in
   * the bargain voice.
   */
  openings: string[]
  /**
   * Last sentences. None of those below has a placeholder, so they must suit any goods on a shelf
   * with this voice.
   */
  closings: string[]
  /** The sign before each line of a list. */
  mark: string
}

/**
 * Builds a voice from two blocks of text with one sentence per line, so adding a sentence means
 * adding a line.
 */
const voice = (mark: string, openings: string, closings: string): Voice => {
  // The blocks start with a line break. Without `trim`, the split would yield an empty string as
  // the first sentence, which could then open a post. The pattern also removes the indentation, so
  // a block of five indented lines gives exactly five sentences.
  const lines = (text: string) => text.trim().split(/\n\s*/)
  return { mark, openings: lines(openings), closings: lines(closings) }
}

/**
 * The type is left to inference, so shelves.ts can only name voices that exist. Several shelves
 * may share one: `bargain` serves shelves 11 and 61 and the three of the robot. Sentences are
 * chosen with dice seeded by the post's number, so editing a list can change the text of posts
 * that are already out. Saved posts keep theirs, because a `KeptPost` stores the text.
 */
export const voices = {
  bargain: voice(
    '✓',
    `
    ★ {short}，今天这价格我直接下了两单
    ★ 刚刚补货！{short}只要{price}元
    群里问了一周的{name}，终于蹲到好价
    ★ {price}元的{short}，错过要等下一次大促
    购物车里躺了很久的{name}，今天可以动手了
    {use}需要{name}的看过来，券后{price}元`,
    `
    券的数量不多，先领再慢慢挑
    喜欢的抓紧，恢复原价就只能再等等啦
    已经下单的评论区扣个1，让我羡慕一下
    转给需要的朋友，一起省才是真的省
    好价不等人，手快有手慢无～`,
  ),
  food: voice(
    '♥',
    `
    谁懂啊！这个{name}我一晚上吃掉半包
    追剧搭子找到了！{short}，越吃越上头
    办公室下午茶安排上！{short}人均几块钱
    我妈都说好吃的{name}，这次是真的不踩雷
    家里零食柜空了的举手！今天补{name}`,
    `
    独立小包装，放包里当早餐也行
    日期都是新鲜的，放心囤
    建议直接拍两件，一件真的不够分
    老人小孩都爱吃，过节带回家也体面`,
  ),
  home: voice(
    '◆',
    `
    租房三年，最后悔没早买的就是这个{name}
    家里有它之后，周末都懒得出门了～
    {short}到货第一天，全家抢着用
    不到{price}元，把家里最乱的角落治好了
    新房入住清单第一条：{name}`,
    `
    用料扎实，放几年也不会过时
    小户型友好，不占地方
    包邮送到家，坏了包换
    家里缺的别犹豫，这价格线下真买不到`,
  ),
  beauty: voice(
    '♥',
    `
    空瓶两次才敢来推荐的{name} ♥
    {short}，素颜出门的底气又多了一点
    闺蜜追着问了三遍链接的{name}
    换季脸又干又红？试试这个{name}
    平价也能打！{price}元的{short}`,
    `
    敏感肌记得先在耳后试一下哦
    正品可查，日期新鲜，放心入
    化妆台该上新了，姐妹冲～
    送礼盒，七夕生日都拿得出手`,
  ),
  clothes: voice(
    '◆',
    `
    今天的出门穿搭全靠它撑着
    {short}，上身那一刻就不想脱了
    通勤约会都能穿的{name}，一件顶三件
    衣柜里少的就是这样一件{name}
    同事以为我花了好几百，其实券后{price}元`,
    `
    颜色都很好搭，选自己喜欢的就行
    建议按平时尺码拍，拿不准就问客服
    送运费险，不合适随时退
    换季前先收一件，过两周就该穿了`,
  ),
  parents: voice(
    '♥',
    `
    当妈之后才懂，好用的{name}能救命
    二胎妈妈回购清单：{short}
    娃自己挑的{name}，每天都要抱着
    给宝宝用的东西，我只看材质和口碑
    带娃出门少了它，真的会手忙脚乱`,
    `
    边角圆润没有异味，用着安心
    朋友家有小宝宝的，送这个准没错
    月龄不同选不同规格，拿不准私信我
    囤货妈妈们，这次可以多拍一件`,
  ),
  devices: voice(
    '●',
    `
    用了两周，来交{name}的作业了
    {price}元价位里，我最推荐这款{name}
    参数党看完都沉默的{short}
    旧的终于退休了，换上{short}真香
    帮朋友选{name}，对比了七八款留下这一个`,
    `
    国行正品，全国联保，发票照开
    官方补贴随时结束，先领券占个位
    别只看价格，售后稳才是真的省心
    学生和上班族都够用，不必买更贵的`,
  ),
  unboxing: voice(
    '✓',
    `
    开箱来啦！{short}到底值不值？
    一镜到底不加滤镜，带你看看真实的{name}
    视频里这个{name}，就是你们要的链接
    拆快递的快乐谁懂！今天开的是{short}
    看完视频再决定买不买，{name}实拍奉上`,
    `
    视频可以直接保存，发圈效果特别好
    想看哪件开箱，评论区告诉我
    实物和视频一样，没有修图
    喜欢这种实拍的，点个种草支持一下`,
  ),
  students: voice(
    '✓',
    `
    宿舍党看过来！{short}只要{price}元
    生活费有限也能拥有的{name}
    期末周续命清单第三条：{name}
    室友用过之后，全寝室都换成了这款{name}
    开学要带什么？先把{name}买了`,
    `
    和室友拼着买，运费都省了
    少喝一杯奶茶就有了
    快递能送到校内驿站，放心拍
    毕业了还能接着用，不浪费`,
  ),
  office: voice(
    '◆',
    `
    工位幸福感提升好物＋1：{short}
    连续加班一周，靠{name}撑过来的
    老板路过都多看了两眼的{name}
    打工人的体面，从一个{name}开始
    每天省出十分钟多睡一会儿，全靠{short}`,
    `
    放公司一个，家里再放一个
    行政采购看过来，多拍更划算
    对自己好一点，这钱花得值 ♥
    周一到手，正好治治起床气`,
  ),
  pets: voice(
    '●',
    `
    主子验货完毕，{name}给满分
    挑食的毛孩子，居然追着{name}跑
    铲屎官集合！{short}又补货了
    养宠第三年，{name}我只回购这一款
    拆家大王终于安静了，功劳全归{name}`,
    `
    大小体型都有合适的规格
    新手养宠照着买，少走弯路
    多囤一份，断粮的眼神谁顶得住
    晒晒你家毛孩子，评论区等你`,
  ),
  sports: voice(
    '●',
    `
    从今天开始动起来！入门就选这款{name}
    周末约球，装备不能输！{short}
    健身房的钱省下了，在家用{name}就行
    公园里被问了好几次的{name}
    坚持打卡21天，{name}功不可没`,
    `
    新手老手都适合，手感一试就知道
    拉上朋友一起买，互相监督更容易坚持
    趁着天气好，周末就能用上
    包装里配件齐全，不用再另外买`,
  ),
}
