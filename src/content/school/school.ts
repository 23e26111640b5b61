import { createList, pelDohtmldecodeVux, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** A lesson of the business school: an article or a video. */
export interface SchoolItem {
  id: Value
  title: string
  is_video: Value
  /** The cover of a video, or the picture of an article, which may have none. */
  img: string
  videoPlayer?: string
  /** Unix seconds. */
  create_time: number
  view_count: Value
}

export interface SchoolArticle extends SchoolItem {
  author: string
  /** Markup, with all its tags escaped. */
  content: string
}

const sample = { id: 0, title: '　', is_video: 0, img: ' ', create_time: 0, view_count: '' }

export const createLessons = (parameter: Plain = {}) =>
  createList<SchoolItem>({
    isCatalogue: true,
    url: 'business_school/index',
    parameter,
    path: 'list',
    pageSize: 8,
    list: Array.from({ length: 4 }, (_, id) => ({ ...sample, id })),
    datastate: { nodataIcon: '/image/bg/content-none.png', nodataTitle: '暂无内容' },
  })

/** Gives the markup of an article without the escapes. Blanks between attributes may be escaped as `&nbsp;`. */
export const escapeHtml = (content: string) => pelDohtmldecodeVux(content.replace(/&nbsp;/gi, ' '))
