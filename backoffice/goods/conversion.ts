import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { decoded, goodsCode, recognise, sharedLink } from './links.ts'
import { platforms, type Letter, type Platform } from './platforms.ts'
import { card } from './records.ts'

const letterOf = (type: Platform) =>
  (Object.keys(platforms) as Letter[]).find((letter) => platforms[letter].type === type)

/**
 * Replaces the link in the text that the app gets back. The app puts its own link there. The pattern by which it finds
 * links stops at some characters that real links have, such as the colon before a port.
 */
const placeOfLink = 'https://link.invalid/'

export const conversion = endpoints({
  /** Finds the goods that a text from the clipboard names. */
  'taokouling/index'(call) {
    const finding = recognise(call.office, decoded(call.fields.content))
    if (!finding?.goods && !finding?.words) return refuse('未识别到商品')

    const { goods, type, words } = finding
    if (!goods)
      return ok({ couponOpenType: '1', isAli: 0, content: words, goodsId: '', pic_url: '', shop_type: letterOf(type) })
    const found = card(call, goods)
    return ok({ ...found, couponOpenType: '1', isAli: 1, content: goods.title, goodsId: goods.id, pic_url: found.img })
  },

  /**
   * Turns a text that promotes goods into one by which the user earns. The text already says how to use its code, so the
   * app gets no words to put around it.
   */
  'chain_transfer/index': forUser((call) => {
    const text = decoded(call.fields.content)
    const { goods, code, link } = recognise(call.office, text) ?? {}
    if (!goods) return refuse('转换失败，该商品暂未参与推广')

    // A text with only a title gets the link at its end.
    const withPlace = link ? text.replace(link, placeOfLink) : code ? text : `${text} ${placeOfLink}`
    const ownCode = goodsCode(call.office, goods, call.user)
    return ok({
      ...card(call, goods),
      text: code ? withPlace.replace(code, ownCode) : withPlace,
      linkurl: sharedLink(call, goods, call.user),
    })
  }),
})
