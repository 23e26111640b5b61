import { createList, pelDohtmldecodeVux, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** Something to learn from the operator: an article to read, or a video. */
export interface SchoolItem {
  id: Value
  title: string
  is_video: Value
  /** The cover of a video; an article may have none. */
  img: string
  videoPlayer?: string
  /** Unix seconds. */
  create_time: number
  view_count: Value
}

export interface SchoolArticle extends SchoolItem {
  author: string
  /** Markup, escaped as a whole. */
  content: string
}

const sample = { id: 0, title: '　', is_video: 0, img: ' ', create_time: 0, view_count: '' }

export const createLessons = (parameter: Plain = {}) =>
  createList<SchoolItem>({
    url: 'business_school/index',
    parameter,
    path: 'list',
    pageSize: 8,
    list: Array.from({ length: 4 }, (_, id) => ({ ...sample, id })),
    datastate: { nodataIcon: '/image/bg/content-none.png', nodataTitle: '暂无内容' },
  })

/** The markup of an article. Blanks between its attributes may be escaped, too. */
export const escapeHtml = (content: string) => pelDohtmldecodeVux(content.replace(/&nbsp;/gi, ' '))
