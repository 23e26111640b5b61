import { computed, reactive, ref } from 'vue'
import { engine, H } from '@/engine/page'
import {
  framed,
  noReply,
  pelDoajaxRequestVux,
  pelDocopyVux,
  pelDoisLoginOpenVux,
  ignoreCopied,
  type CodeFrame,
  type GoodsRecord,
} from '@/core'
import { toast } from '@/kit'
import { replaceLinks } from './links'

/** The goods that the server found in a text, and the texts with which the user earns. */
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

/** Converts a shared text, so that the user earns by it. */
export function useConversion() {
  const status = ref(Status.Empty)
  const content = ref('')
  const goods = ref<Converted>()

  /** The number of texts that were put into the box. A reply is ignored if it has changed since the call. */
  let textNumber = 0

  function setText(copied: string) {
    ignoreCopied(copied)
    textNumber++
    content.value = copied
    status.value = Status.Ready
  }

  async function readClipboard(isPasting = false): Promise<boolean> {
    const copied = await engine.device.clipboard.get(isPasting)
    if (copied) setText(copied)
    return Boolean(copied)
  }

  async function convert() {
    if (status.value !== Status.Ready || !(await pelDoisLoginOpenVux())) return
    if (status.value !== Status.Ready) return
    status.value = Status.Converting
    const requested = textNumber
    const loading = toast.loading('加载中...')
    const reply = await pelDoajaxRequestVux<Converted>('chain_transfer/index', 'GET', {
      content: encodeURIComponent(content.value),
      isios: Number(engine.device.facts.systemType === 'ios'),
    })
    loading.close()
    if (requested !== textNumber) return
    if (!reply) return retryLater()
    if (reply.code !== 1) return fail()

    status.value = Status.Converted
    goods.value = reply.data
    content.value = replaceLinks(reply.data.text, reply.data.linkurl, reply.data.shop_type)
    toast.success('转换成功', 1000)
  }

  /** The server didn't answer, so the user can try the same text again. */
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
    setText,
    readClipboard,
    convert,
    copy,
    async paste() {
      if (!(await readClipboard(true))) toast.fail('请复制链接')
    },
    clear() {
      content.value = ''
      status.value = Status.Empty
    },
    /**
     * Called when the user edits the text. A changed text can be converted again, and so can one that was pasted by
     * hand.
     */
    edited() {
      if (!content.value) status.value = Status.Empty
      else if (status.value === Status.Failed || status.value === Status.Empty) status.value = Status.Ready
    },
  })
}
