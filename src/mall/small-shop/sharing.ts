import { build } from '@config'
import { askQuietly, savePictures, setting, stored, toast, uid, wait, type Value } from '@/core'
import { ImgPathFormat, useOnce } from '@/kit'
import { Share } from '@/sharing'
import type { ShopSource } from './record'

/** What is shared: some goods, or without any of this the user's own shop. */
export interface ShopShareParam {
  type?: 'goods' | 'shop'
  goodsid?: Value
  title?: string
  apitype?: ShopSource
  /** The picture of the goods. */
  img?: string
  /** Whether there are small shops, and whether these goods are in that of the user. */
  myshop?: Value
  isMyShopShang?: boolean
}

/** Milliseconds before each picture is saved. */
const waits = [1000, 2000, 1000]

const longestHint = 3000

/** Where a guest gets by the card in a WeChat chat. Who comes upon goods of the user's shop buys them there. */
export function pathOf({ type, apitype, goodsid, myshop, isMyShopShang }: ShopShareParam): string {
  if (type !== 'goods') return `/pages/page/store/myshop?shopid=${uid()}`
  const seller = Number(myshop) && isMyShopShang ? uid() : ''
  return `/pages/page/${build.miniProgramGoods}/${apitype}_detail?id=${goodsid}&shareuid=${seller}&code=${stored('code')}`
}

/** The posters, which the server draws. */
async function fetchPosters({ type, apitype, goodsid }: ShopShareParam): Promise<string[]> {
  if (type !== 'goods') {
    const answer = await askQuietly<{ custom?: string[] }>('my_shop/dianSharePosterel')
    return answer?.custom ?? []
  }
  const answer = await askQuietly<{ images?: string }>('goods_share/index', { goodsid, type: apitype })
  return answer?.images ? [answer.images] : []
}

export function useShopShare(param: ShopShareParam) {
  const { busy, once } = useOnce<'album' | 'wxFriend' | 'wxCircle'>()
  let fetched = fetchPosters(param)

  /** Leads to WeChat, with a word while that takes a moment. */
  async function jump(share: () => Promise<unknown> | undefined) {
    const hint = toast.loading('跳转中...')
    void wait(longestHint).then(hint.close)
    await share()
    hint.close()
  }

  /** Runs with the posters as soon as they have come. Those that got lost on their way are asked for again. */
  const withPosters = (run: (posters: string[]) => unknown) => async () => {
    if (!(await fetched).length) fetched = fetchPosters(param)
    const posters = await fetched
    if (posters.length) await run(posters)
    else toast.fail('请选择图片')
  }

  const sendCard = (thumbnail: string, title: string) =>
    jump(() => Share.shareApplet(thumbnail, title, pathOf(param), setting().mall_original_id ?? ''))

  const channels = {
    album: withPosters((posters) => savePictures(posters, { waits })),
    wxFriend:
      param.type === 'goods'
        ? () => sendCard(ImgPathFormat(param.img), param.title ?? '')
        : withPosters(([poster]) => sendCard(poster, `${stored('username')}的小店`)),
    wxCircle: withPosters(([poster]) => jump(() => Share.oneImage('wxCircle', poster))),
  }

  return { busy, share: (channel: keyof typeof channels) => once(channel, channels[channel]) }
}
