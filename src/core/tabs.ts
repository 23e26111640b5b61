import { engine } from '@/engine/page'
import { uid, type Value } from './globals'
import { pelDoajaxRequestVux, type ServerReply } from './request'

/** Scrolls a strip sideways until one of its items stands in the middle, as far as the strip reaches. */
export function bringToMiddle(item: HTMLElement, strip: HTMLElement, behavior: ScrollBehavior = 'smooth') {
  const place = item.getBoundingClientRect()
  const view = strip.getBoundingClientRect()
  const offset = place.left + place.width / 2 - (view.left + view.width / 2)
  strip.scrollTo({ left: strip.scrollLeft + offset, behavior })
}

/** Marks the selected item of a tab strip and brings it to the middle. */
export function pelDoSetNavMenuVux(
  index: number,
  menu = '.menu',
  hoverName = 'on',
  _menuBlock?: string,
  navBlock = '#nav-block',
) {
  const items = document.querySelectorAll<HTMLElement>(menu)
  items.forEach((item, position) => item.classList.toggle(hoverName, position === index))
  const strip = document.querySelector<HTMLElement>(navBlock)
  if (items[index] && strip) bringToMiddle(items[index], strip)
}

/** Holds a frame group still while an element inside one of its frames is dragged sideways. */
export function pelDocehuaVux(selector: string, group: string) {
  let release: ReturnType<typeof setTimeout> | undefined
  const element = document.querySelector(selector)
  element?.addEventListener('touchstart', () => {
    clearTimeout(release)
    engine.setFrameGroup(group, { swipe: false })
  })
  // The browser cancels a touch when it scrolls the element itself.
  for (const end of ['touchend', 'touchcancel'])
    element?.addEventListener(end, () => {
      release = setTimeout(() => engine.setFrameGroup(group, { swipe: true }), 1000)
    })
}

/** Asks for the number of unread messages, of the user or of a shop, and puts it on the app's icon. */
export async function pelDogetPushDotVux(
  _uid?: Value,
  shopId: Value = '',
  callback?: (reply: ServerReply<number>) => void,
) {
  const { notices } = engine.device
  if (!uid()) return notices.setBadge(0)
  const reply = await pelDoajaxRequestVux<number>('push_log/getPushDot', 'GET', { uid: uid(), shopid: shopId })
  if (!reply) return
  if (reply.code !== 0) notices.setBadge(Number(reply.data) || 0)
  callback?.(reply)
}
