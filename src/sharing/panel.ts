import { computed, shallowRef } from 'vue'
import {
  ask,
  askQuietly,
  openPage,
  pelDoisNullVux,
  savePictures,
  setting,
  toast,
  wholeAddress,
  type OpenOptions,
  type Value,
} from '@/core'
import { plainText, useOnce } from '@/kit'
import type { TaskKey } from './apps'
import type { ShareChannel } from './channels'
import { copyAlong, prepareMoments } from './moments'
import { Share } from './share'
import { shareTogether } from './together'

/** Addresses as a list, or as one text with ",#;" between them. */
type Addresses = string[] | string

interface LinkCard {
  title: string
  text: string
  url: string
  img: string
}

/** A post of the material circle. */
interface Post {
  img: string[]
  pid: Value
  goodsid?: Value
  id: Value
  sortType: Value
}

/** The parameters of the share panel. Without a text or a link it shares pictures. */
export interface SharePanelParam {
  /** The text that is shared with the pictures. It may contain markup. */
  content?: string
  images?: Addresses
  /** The pictures to save to the album. Default: `images`. */
  imgAll?: Addresses
  list?: Post
  /** If set, no posters of goods are added to the pictures of the post. */
  material?: unknown
  /** Shares only this text. */
  shareText?: string
  /** Shares a link: `shareurldata`, or the link to the app. */
  isshareurl?: boolean
  shareurldata?: LinkCard
  promptext?: string
  taskType?: TaskKey
  /** Offers a card that opens the goods in the mini program. */
  isxcx?: boolean
  type?: string
  goodsId?: Value
  /** Shows the first picture above the panel. */
  isshowimg?: boolean
}

/** A finished poster. */
export interface PosterParam {
  img?: Addresses
}

/** Opens the share panel, in which the user chooses the app. */
export const openSharePanel = (param: SharePanelParam, options?: OpenOptions) =>
  openPage('layer/share', param, { reload: true, ...options })

const addresses = (list: Addresses | undefined): string[] => {
  if (pelDoisNullVux(list)) return []
  return (typeof list === 'string' ? list.split(',#;') : list!).map(wholeAddress)
}

/** The parameters that tell the mini program the platform of the goods. */
const platformQuery: Partial<Record<string, string>> = { pdd: 'pdd=1&style=pdd', jd: 'jd=1&style=jd' }

export function useSharePanel(param: SharePanelParam) {
  const { shareText, isshareurl, shareurldata, taskType } = param
  const text = plainText(param.content ?? '', { keepLines: true })
  const images = shallowRef(addresses(param.images))
  const all = addresses(param.list?.img ?? param.imgAll)
  const imgAll = shallowRef(all.length ? all : images.value)
  const { busy, once } = useOnce()

  const postersAdded = param.list && addPosters(param.list)

  /** Adds the posters that the server creates for the goods to the pictures of a post. */
  async function addPosters({ sortType, goodsid, id, pid }: Post) {
    if (pelDoisNullVux(param.material)) {
      const fields = { cid: sortType, goodsid: pelDoisNullVux(goodsid) ? id : goodsid, type: pid }
      const posters = await askQuietly<{ url: Addresses }>('friend_circle/getImage', fields)
      if (posters) imgAll.value = [...imgAll.value, ...addresses([posters.url].flat())]
    }
    images.value = imgAll.value
  }

  async function sharePictures(channel: ShareChannel) {
    await postersAdded
    const pictures = images.value
    const isSingle = pictures.length === 1 && channel !== 'xinLang'
    if (channel === 'wxCircle' && !isSingle) return prepareMoments(pictures, text)
    if (text) await copyAlong(text)
    if (isSingle) return Share.oneImage(channel, pictures[0], undefined, taskType)
    if (!pictures.length) return toast.fail('请选择图片')
    return shareTogether(pictures, text, channel, taskType)
  }

  async function linkCard(): Promise<LinkCard | undefined> {
    if (!pelDoisNullVux(shareurldata)) return shareurldata
    type AppLink = Omit<LinkCard, 'text' | 'img'> & { description: string; image: string }
    const link = await ask<AppLink>('common/urlShare')
    return link && { title: link.title, text: link.description, url: link.url, img: link.image }
  }

  async function pelDoisShareUrlVux(channel: ShareChannel) {
    const card = await linkCard()
    if (!card) return
    const { title, text, url, img } = card
    const send: Record<ShareChannel, () => Promise<void>> = {
      wxFriend: () => Share.wechat('session', 'webPage', title, text, url, img, 0, taskType),
      wxCircle: () => Share.wechat('timeline', 'webPage', title, text, url, img, 0, taskType),
      qqFriend: () => Share.QQPlus('QFriend', 'news', title, text, url, img, taskType),
      qqZone: () => Share.QQPlus('QZone', 'news', title, text, url, img, taskType),
      xinLang: () => Share.weibo('webPage', title, text, url, img, 0, taskType),
    }
    await send[channel]()
  }

  function share(channel: ShareChannel) {
    if (shareText) return Share.oneText(channel, shareText)
    return isshareurl ? pelDoisShareUrlVux(channel) : sharePictures(channel)
  }

  function sendCard() {
    const { type, goodsId } = param
    if (!type || !goodsId) return toast.fail('商品状态异常')
    return Share.programWX(`${setting().xiao?.url}?${platformQuery[type] ?? 'style=tb'}&goodsId=${goodsId}`)
  }

  /** A preview of what is shared, as far as it is known before the user chooses the app. */
  const preview = computed(() => {
    if (shareText) return { pictures: [], text: shareText }
    if (isshareurl) return { pictures: addresses(shareurldata?.img), text: shareurldata?.title }
    return { pictures: images.value, text }
  })

  return {
    busy,
    imgAll,
    preview,
    /** Whether there are pictures that the user can save. */
    hasPictures: !shareText && !isshareurl,
    pelDoshareImageVux: (channel: ShareChannel) => once(channel, () => share(channel)),
    pelDodownCodeImageVux: () =>
      once('album', () => (imgAll.value.length ? savePictures(imgAll.value) : toast.fail('请选择图片'))),
    pelDoprogramVux: () => once('program', sendCard),
  }
}
