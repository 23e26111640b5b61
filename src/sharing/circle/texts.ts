import { plainText } from '@/kit'
import { hasCode, type Material, type Report } from './item'

/** All that may stand in a web address; with anything else the text goes on. */
const address = /https?:\/\/(?:&amp;|[\w\-./?%&=:#+~])+/gi

/** The text of a post as markup. Addresses in it are left out: nobody would earn by them. */
export const copywritinghtml = (text: string) => text.replace(address, '').replaceAll('\n', '<br>')

const read = (markup: string) => plainText(markup, { keepLines: true }).trim()

export const postText = ({ copywriting }: Material) => read(copywritinghtml(copywriting))

export const linkLine = (link = '商品推广链接') => `优惠链接：[${link}]`

/** What one reads on the card of a post. */
export const cardText = (post: Material) =>
  hasCode(post) ? postText(post) : `${postText(post)}\n${linkLine(post.url)}`

/** Lines break only where the report says so. */
const reportMarkup = ({ content }: Report) => content.map(({ text }) => text).join('')

export const reportText = (report: Report) => read(reportMarkup(report))

/** A text for those who read markup: links hold signs that mean something there. */
export const asMarkup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
