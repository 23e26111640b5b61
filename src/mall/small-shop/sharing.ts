import { build } from '@config'
import { askQuietly, savePictures, setting, stored, toast, uid, wait, type Value } from '@/core'
import { ImgPathFormat, useOnce } from '@/kit'
import { Share } from '@/sharing'
import type { ShopSource } from './record'

/** What the user shares: the goods with these fields. Without them it is the small shop. */
export interface ShopShareParam {
  type?: 'goods' | 'shop'
  goodsid?: Value
  title?: string
  apitype?: ShopSource
  /** The picture of the goods. */
  img?: string
  /** Whether there are small shops. */
  myshop?: Value
  /** Whether the goods are in the user's small shop. */
  isMyShopShang?: boolean
}

/** The pause before each picture is saved, in milliseconds. */
const waits = [1000, 2000, 1000]

const longestHint = 3000

/** The path in the mini program that a shared card opens. Goods of the user's small shop are bought in that shop. */
export function pathOf({ type, apitype, goodsid, myshop, isMyShopShang }: ShopShareParam): string {
  if (type !== 'goods') return `/pages/page/store/myshop?shopid=${uid()}`
  const seller = Number(myshop) && isMyShopShang ? uid() : ''
  return `/pages/page/${build.miniProgramGoods}/${apitype}_detail?id=${goodsid}&shareuid=${seller}&code=${stored('code')}`
}

/** The addresses of the posters that the server has drawn. */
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

  /** Opens WeChat. The page shows a message until then. */
  async function jump(share: () => Promise<unknown> | undefined) {
    const hint = toast.loading('跳转中...')
    void wait(longestHint).then(hint.close)
    await share()
    hint.close()
  }

  /** Calls `run` when the posters are loaded. If loading them has failed before, it is tried again. */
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
