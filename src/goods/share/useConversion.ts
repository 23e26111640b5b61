import { computed, reactive, ref } from 'vue'
import { engine, H } from '@/engine/page'
import {
  framed,
  noReply,
  pelDoajaxRequestVux,
  pelDocopyVux,
  pelDoisLoginOpenVux,
  settleCopied,
  type CodeFrame,
  type GoodsRecord,
} from '@/core'
import { toast } from '@/kit'
import { replaceLinks } from './links'

/** Goods that were found in a text, and what makes the text the user's own. */
export interface Converted extends GoodsRecord, CodeFrame {
  text: string
  linkurl: string
}

export enum Status {
  Empty,
  Converting,
  Converted,
  Failed,
  Ready,
}

/** Turns a text that somebody else shared into one by which the user earns. */
export function useConversion() {
  const status = ref(Status.Empty)
  const content = ref('')
  const goods = ref<Converted>()

  /** Counts the texts that came into the box, so that a late reply doesn't replace a newer one. */
  let text = 0

  function take(copied: string) {
    settleCopied(copied)
    text++
    content.value = copied
    status.value = Status.Ready
  }

  async function read(isPasting = false): Promise<boolean> {
    const copied = await engine.device.clipboard.get(isPasting)
    if (copied) take(copied)
    return Boolean(copied)
  }

  async function convert() {
    if (status.value !== Status.Ready || !(await pelDoisLoginOpenVux())) return
    if (status.value !== Status.Ready) return
    status.value = Status.Converting
    const own = text
    const loading = toast.loading('加载中...')
    const reply = await pelDoajaxRequestVux<Converted>('chain_transfer/index', 'GET', {
      content: encodeURIComponent(content.value),
      isios: Number(engine.device.facts.systemType === 'ios'),
    })
    loading.close()
    if (own !== text) return
    if (!reply) return retryLater()
    if (reply.code !== 1) return fail()

    status.value = Status.Converted
    goods.value = reply.data
    content.value = replaceLinks(reply.data.text, reply.data.linkurl, reply.data.shop_type)
    toast.success('转换成功', 1000)
  }

  /** The server may have been out of reach; the text is as good as before. */
  function retryLater() {
    if (status.value === Status.Converting) status.value = Status.Ready
    toast.fail(noReply)
  }

  function fail() {
    status.value = Status.Failed
    H.toast('转换失败,请联系客服')
  }

  const copy = () => pelDocopyVux(framed(content.value, goods.value!))

  return reactive({
    status,
    content,
    goods: computed(() => (status.value === Status.Converted ? goods.value : undefined)),
    take,
    read,
    convert,
    copy,
    async paste() {
      if (!(await read(true))) toast.fail('请复制链接')
    },
    clear() {
      content.value = ''
      status.value = Status.Empty
    },
    /** A text that failed is worth a new try once it was changed. Where nobody may read the clipboard, people paste by hand. */
    edited() {
      if (!content.value) status.value = Status.Empty
      else if (status.value === Status.Failed || status.value === Status.Empty) status.value = Status.Ready
    },
  })
}
