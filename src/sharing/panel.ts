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

/** Addresses as a list, or as one text in which ",#;" stands between them. */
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

/** What the share panel is opened with. Without a text or a link it shares pictures. */
export interface SharePanelParam {
  /** Goes along with pictures; it may hold markup. */
  content?: string
  images?: Addresses
  /** What is saved to the album; the same pictures when left out. */
  imgAll?: Addresses
  list?: Post
  /** The post's pictures are complete as they are. */
  material?: unknown
  /** Share just this text. */
  shareText?: string
  /** Share a link: this one, or that of the app. */
  isshareurl?: boolean
  shareurldata?: LinkCard
  promptext?: string
  taskType?: TaskKey
  /** Offer the mini program's page of these goods. */
  isxcx?: boolean
  type?: string
  goodsId?: Value
  /** Show the first picture above the panel. */
  isshowimg?: boolean
}

/** A poster that lies ready. */
export interface PosterParam {
  img?: Addresses
}

/** Lets the user choose where something goes. */
export const openSharePanel = (param: SharePanelParam, options?: OpenOptions) =>
  openPage('layer/share', param, { reload: true, ...options })

const addresses = (list: Addresses | undefined): string[] => {
  if (pelDoisNullVux(list)) return []
  return (typeof list === 'string' ? list.split(',#;') : list!).map(wholeAddress)
}

/** How mini-program pages name the platform of goods. */
const platformQuery: Partial<Record<string, string>> = { pdd: 'pdd=1&style=pdd', jd: 'jd=1&style=jd' }

export function useSharePanel(param: SharePanelParam) {
  const { shareText, isshareurl, shareurldata, taskType } = param
  const text = plainText(param.content ?? '', { keepLines: true })
  const images = shallowRef(addresses(param.images))
  const all = addresses(param.list?.img ?? param.imgAll)
  const imgAll = shallowRef(all.length ? all : images.value)
  const { busy, once } = useOnce()

  const postTaken = param.list && takePost(param.list)

  /** The server adds posters of the goods to the pictures of a post. */
  async function takePost({ sortType, goodsid, id, pid }: Post) {
    if (pelDoisNullVux(param.material)) {
      const fields = { cid: sortType, goodsid: pelDoisNullVux(goodsid) ? id : goodsid, type: pid }
      const posters = await askQuietly<{ url: Addresses }>('friend_circle/getImage', fields)
      if (posters) imgAll.value = [...imgAll.value, ...addresses([posters.url].flat())]
    }
    images.value = imgAll.value
  }

  async function sharePictures(channel: ShareChannel) {
    await postTaken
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

  /** What goes out, as far as it is known before the user chooses where to. */
  const preview = computed(() => {
    if (shareText) return { pictures: [], text: shareText }
    if (isshareurl) return { pictures: addresses(shareurldata?.img), text: shareurldata?.title }
    return { pictures: images.value, text }
  })

  return {
    busy,
    imgAll,
    preview,
    /** Whether there are pictures that could be saved. */
    hasPictures: !shareText && !isshareurl,
    pelDoshareImageVux: (channel: ShareChannel) => once(channel, () => share(channel)),
    pelDodownCodeImageVux: () =>
      once('album', () => (imgAll.value.length ? savePictures(imgAll.value) : toast.fail('请选择图片'))),
    pelDoprogramVux: () => once('program', sendCard),
  }
}
