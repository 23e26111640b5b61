import { createList, openPage, type GoodsRecord, type ListPageState, type Value } from '@/core'
import type { Plain } from '@/engine/page'
import type { TaobaoGoods } from '../goods'

/** An article by a talent about goods on one subject. */
export interface TalentArticle {
  id: Value
  name: string
  shorttitle?: string
  /** The picture for the carousel. */
  image?: string
  /** The number of goods that the article mentions. */
  itemnum?: Value
  article_banner?: string
  /** The markup of the article. Lists show its beginning. */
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
  /** Related articles. */
  newdata?: TalentArticle[]
}

/** `reload`: the window may show a related article by now, although it was opened with this one. */
export const openArticle = ({ id }: Pick<TalentArticle, 'id'>) =>
  openPage('special/talent-detail', { id }, { name: 'talentdetail', background: '#f5f5f5', reload: true })

const sample = { name: '　', shorttitle: '　', article: '　', article_banner: ' ', head_img: ' ' }

/** A list of articles. `onFirstData` gets the data of the first page, which has more than the articles. */
export function createArticles<FirstData>(
  url: string,
  parameter: Plain,
  path: string,
  onFirstData: (data: FirstData) => void,
): ListPageState<TalentArticle> {
  return createList<TalentArticle>({
    isCatalogue: true,
    url,
    parameter,
    path,
    pageSize: 10,
    list: Array.from({ length: 3 }, (_, id) => ({ ...sample, id })),
    datastate: { nodataIcon: '/image/bg/content-none.png', nodataTitle: '暂无达人说文章' },
    onFirstReply: ({ data }) => onFirstData(data as FirstData),
  })
}
