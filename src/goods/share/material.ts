import { computed, reactive } from 'vue'
import { engine } from '@/engine/page'
import { isAwaited, noReply, useResource, type CodeFrame, type GoodsRecord, type Value } from '@/core'
import { readTexts, type ShareTexts } from './texts'

/** The parameters of the share page. Only `id` is required. */
export interface ShareParam {
  id: Value
  /** The platform, as endpoints name it. */
  type?: string
  /** The commission that the user earns for a sale. */
  commission?: Value
  /** The recommendation text. */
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
  /** The address of the poster, which has a QR code. */
  images: string
  /** The address for posters with another picture. The picture is added as a parameter. */
  imgurl: string
  /** The picture on the poster. */
  banner: string
  /** The other pictures of the goods. */
  lunbo: string[]
}

interface Material extends Pictures, CodeFrame {
  goods: SharedGoods
  text: string | string[]
}

const mostPictures = 6

/** The user has chosen another picture for the poster. */
export interface PosterChange {
  checkedimg: string
  /** The index of the chosen picture among the goods pictures. */
  index: number
}

/** The texts and pictures that the server creates for sharing these goods. */
export function useMaterial(param: ShareParam) {
  const { id, type = 'tb', goodsSign = '', zs_duo_id = '', search_id, supplierid } = param
  const goodsFields = { goodsid: id, type, goodsSign, zs_duo_id }
  const isios = Number(engine.device.facts.systemType === 'ios')
  const more = { search_id, supplierid, isios, isnew: '1' }
  const content = useResource<Material>(
    'goods_share/index',
    { ...goodsFields, ...more },
    { once: true, onData: showReply },
  )
  /** For Taobao goods the pictures come from a call of their own. */
  const isTaobao = type === 'tb'
  const poster = useResource<Pictures>('goods_share/taoBaoPoster', goodsFields, {
    start: isTaobao ? 'now' : 'call',
    once: true,
    onData: takePictures,
  })
  const missing = () => [content, ...(isTaobao ? [poster] : [])].filter(({ data }) => !data)

  const material = reactive({
    type,
    goods: param.goods as SharedGoods | undefined,
    texts: undefined as ShareTexts | undefined,
    /** The texts that are added before and after every text that is shared. */
    frame: {} as CodeFrame,
    /** The poster, then the pictures of the goods. */
    pictures: [] as string[],
    mainPicture: '',
    posterBase: '',
    /** Why a text or a picture is missing. Empty if nothing failed. */
    failure: computed(() => {
      const failed = missing().find((resource) => !isAwaited(resource))
      return failed ? failed.footer.refusal || noReply : ''
    }),
    load: () => missing().forEach((resource) => void resource.load()),
    changePoster,
  })

  function showReply(reply: Material) {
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

  /** Swaps the poster's picture with the chosen one. */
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
