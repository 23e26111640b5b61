import { pelDocopyVux, pelDoopenLayerLoadingVux } from '@/core'
import { engine, H } from '@/engine/page'
import type { WebFunctions } from '../bridge'
import { showToast, text } from './fields'

const closeLoading = () => H.closeFrame('pelDoloadingVux')

/** Functions that show messages and write to the clipboard. */
export const texts: WebFunctions = {
  toastPrompt: ({ title }) => showToast(text(title, '提示语句')),
  openLoading({ title, time }) {
    void pelDoopenLayerLoadingVux({ length: 1, type: 'saveImage', title: text(title, '加载中...') })
    setTimeout(closeLoading, Number(time) || 2000)
  },
  closeLoading,
  /** Unlike `pelDocopyVux`, it lets the app search for goods with the copied text. */
  async copy({ content }) {
    if (await engine.device.clipboard.set(text(content, '一键复制'))) showToast('复制成功', 1500)
    else showToast('复制失败')
  },
  webCopy: () => pelDocopyVux('一键复制'),
}
