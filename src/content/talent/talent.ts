import { createList, openPage, type GoodsRecord, type ListPageState, type Value } from '@/core'
import { engine, on, type Plain } from '@/engine/page'
import type { TaobaoGoods } from '../goods'

/** What a talent wrote about goods under one theme. */
export interface TalentArticle {
  id: Value
  name: string
  shorttitle?: string
  /** The picture in the carousel. */
  image?: string
  /** So many goods are mentioned. */
  itemnum?: Value
  article_banner?: string
  /** Its markup; lists show the beginning. */
  article?: string
  readtimes?: Value
  followtimes?: Value
  talent_id?: Value
  talent_name?: string
  head_img?: string
  /** Unix seconds. */
  checktime?: Value
}

export interface TalentDetails extends TalentArticle {
  items?: (TaobaoGoods & GoodsRecord)[]
  /** What readers of the article may like, too. */
  newdata?: TalentArticle[]
}

/** The window may have turned to another article since it was opened with this one. */
export const openArticle = ({ id }: Pick<TalentArticle, 'id'>) =>
  openPage('special/talent-detail', { id }, { name: 'talentdetail', background: '#f5f5f5', reload: true })

const sample = { name: '　', shorttitle: '　', article: '　', article_banner: ' ', head_img: ' ' }

/** Articles page by page. What comes with the first page goes to `take`. */
export function createArticles<Rest>(
  url: string,
  parameter: Plain,
  path: string,
  take: (data: Rest) => void,
): ListPageState<TalentArticle> {
  on('upgradeSuccessful', () => engine.reload())
  return createList<TalentArticle>({
    url,
    parameter,
    path,
    pageSize: 10,
    list: Array.from({ length: 3 }, (_, id) => ({ ...sample, id })),
    datastate: { nodataIcon: '/image/bg/content-none.png', nodataTitle: '暂无达人说文章' },
    onFirstReply: ({ data }) => take(data as Rest),
  })
}
