import { computed, reactive } from 'vue'
import { engine } from '@/engine/page'
import { isAwaited, noReply, useResource, type CodeFrame, type GoodsRecord, type Value } from '@/core'
import { readTexts, type ShareTexts } from './texts'

/** What the share page is opened with; only the id is needed. */
export interface ShareParam {
  id: Value
  /** The platform, as endpoints call it. */
  type?: string
  /** What the user earns when somebody buys the goods. */
  commission?: Value
  /** Why the goods are good. */
  sintro?: string
  video?: string
  goods?: GoodsRecord
  goodsSign?: string
  zs_duo_id?: Value
  search_id?: Value
  supplierid?: Value
}

export type SharedGoods = GoodsRecord & { intro?: string }

interface Pictures {
  /** The poster with a QR code, and the address to which the picture that it shows is added. */
  images: string
  imgurl: string
  /** The picture on the poster, and the other ones. */
  banner: string
  lunbo: string[]
}

interface Material extends Pictures, CodeFrame {
  goods: SharedGoods
  text: string | string[]
}

const mostPictures = 6

/** A picture of the goods took the place of the one on the poster. */
export interface PosterChange {
  checkedimg: string
  /** Its place among the goods pictures. */
  index: number
}

/** The texts and pictures that the server makes for sharing these goods. */
export function useMaterial(param: ShareParam) {
  const { id, type = 'tb', goodsSign = '', zs_duo_id = '', search_id, supplierid } = param
  const named = { goodsid: id, type, goodsSign, zs_duo_id }
  const isios = Number(engine.device.facts.systemType === 'ios')
  const more = { search_id, supplierid, isios, isnew: '1' }
  const whole = useResource<Material>('goods_share/index', { ...named, ...more }, { once: true, onLook: take })
  /** Taobao's pictures are made by a call of their own. */
  const isTaobao = type === 'tb'
  const poster = useResource<Pictures>('goods_share/taoBaoPoster', named, {
    start: isTaobao ? 'now' : 'call',
    once: true,
    onLook: takePictures,
  })
  const lacking = () => [whole, ...(isTaobao ? [poster] : [])].filter(({ data }) => !data)

  const material = reactive({
    type,
    goods: param.goods as SharedGoods | undefined,
    texts: undefined as ShareTexts | undefined,
    /** Stands before and behind every text that leaves the page. */
    frame: {} as CodeFrame,
    /** The poster, then the pictures of the goods. */
    pictures: [] as string[],
    mainPicture: '',
    posterBase: '',
    /** Why something is missing. */
    failure: computed(() => {
      const failed = lacking().find((one) => !isAwaited(one))
      return failed ? failed.footer.refusal || noReply : ''
    }),
    load: () => lacking().forEach((one) => void one.load()),
    changePoster,
  })

  function take(reply: Material) {
    const { goods, text, koulingsign, strend } = reply
    material.goods = goods
    material.frame = { koulingsign, strend }
    material.texts = readTexts(text, param.sintro ? `【推荐理由】：${param.sintro}` : (goods.intro ?? ''))
    if (!isTaobao) takePictures(reply)
  }

  function takePictures({ images, banner, lunbo, imgurl }: Pictures) {
    material.pictures = [images.replaceAll('"', "'"), ...lunbo.slice(0, mostPictures)]
    material.mainPicture = banner
    material.posterBase = imgurl
  }

  /** The two pictures change places. */
  function changePoster({ checkedimg, index }: PosterChange) {
    const [, ...others] = material.pictures
    others[index] = material.mainPicture
    material.pictures = [posterWith(material.posterBase, checkedimg), ...others]
    material.mainPicture = checkedimg
  }

  return material
}

const posterWith = (base: string, picture: string) => `${base}&image=${picture}`

export type ShareMaterial = ReturnType<typeof useMaterial>
