import { plainText } from '@/kit'
import { hasCode, type Material, type DealsPost } from './item'

/** Matches a web address, up to the first character that can't belong to it. */
const address = /https?:\/\/(?:&amp;|[\w\-./?%&=:#+~])+/gi

/** The text of a post as markup. Web addresses are removed, as the user wouldn't earn by them. */
export const copywritinghtml = (text: string) => text.replace(address, '').replaceAll('\n', '<br>')

const toPlainText = (markup: string) => plainText(markup, { keepLines: true }).trim()

export const postText = ({ copywriting }: Material) => toPlainText(copywritinghtml(copywriting))

export const linkLine = (link = '商品推广链接') => `优惠链接：[${link}]`

/** The text on the card of a post, with its link. */
export const cardText = (post: Material) =>
  hasCode(post) ? postText(post) : `${postText(post)}\n${linkLine(post.url)}`

/** Joins the lines without line breaks, as their markup contains them. */
const dealsMarkup = ({ content }: DealsPost) => content.map(({ text }) => text).join('')

export const dealsText = (post: DealsPost) => toPlainText(dealsMarkup(post))

/** Escapes a text for functions that expect markup, as links contain `&`. */
export const asMarkup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
