import type { Host } from '../contract'
import { plainCopy } from '../plain'
import type { PageView } from './page-view'
import type { Phone } from './phone'
import { placeAt } from './place'

/** These functions change what the user sees. Once the user has closed a page, it can't call them any more. */
const onlyWhileOpen = [
  ...(['openWin', 'closeWin', 'closeToWin', 'back', 'closeApp', 'restartApp'] as const),
  ...(['alert', 'confirm', 'actionSheet', 'showProgress'] as const),
]

/**
 * Creates what the phone does for one page. Arguments that the phone keeps are copied: the page may change them later, and an
 * object of a closed page would keep all of its memory.
 */
export function createHost(phone: Phone, page: PageView): Host {
  const { chrome, device, partners } = phone.world
  const own = () => phone.windowOf(page)
  const group = (name: string) => own()?.groups.get(name)

  /**
   * Wraps functions so that they do nothing once the page has ended: their promises never settle, and the code that awaits
   * them stops there. Calls that were made before are answered, as an order may have been placed.
   */
  function whileOpen<Acts extends object>(acts: Acts, names = Object.keys(acts) as (keyof Acts)[]): Acts {
    const guarded = names.map((name) => {
      const act = acts[name] as (...args: unknown[]) => unknown
      const actWhileOpen = (...args: unknown[]) => {
        if (page.stage === 'ended') return new Promise(() => {})
        const answer = act(...args)
        return answer instanceof Promise ? page.finish(answer) : answer
      }
      return [name, actWhileOpen]
    })
    return { ...acts, ...Object.fromEntries(guarded) }
  }

  const host: Host = {
    device: {
      ...device,
      camera: whileOpen(device.camera),
      scanner: whileOpen(device.scanner),
      apps: whileOpen(device.apps),
      player: whileOpen(device.player),
    },
    partners: {
      ...partners,
      payment: whileOpen(partners.payment),
      wechat: whileOpen(partners.wechat),
      qq: whileOpen(partners.qq),
      weibo: whileOpen(partners.weibo),
      taobao: whileOpen(partners.taobao),
      carrier: whileOpen(partners.carrier),
      adverts: whileOpen(partners.adverts),
      chat: whileOpen(partners.chat),
      messenger: whileOpen(partners.messenger, ['join']),
    },

    openWin: (options, onAnswer) => phone.openWindow(plainCopy(options), page).page.awaitAnswer(page, onAnswer),
    closeWin: (name) => (name ? phone.closeWindow(phone.find(name)) : phone.closeWindowOf(page)),
    closeToWin: (name) => phone.closeTo(name),
    windowNames: () => phone.stack.map((window) => window.name),

    openFrame(options, onAnswer) {
      const window = own()
      const shown = window?.openFrame(plainCopy(options), page)
      const frame = window?.frames.get(options.name)
      frame?.awaitAnswer(page, onAnswer)
      shown?.then(() => frame && phone.noteInFront([frame]), phone.tellNotOpened)
    },
    closeFrame(name) {
      const window = own()
      const frame = window?.frames.get(name || page.start.frame)
      if (!window || !frame) return
      const wasCovering = frame.stage === 'shown'
      window.closeFrame(frame.start.frame)
      if (wasCovering) phone.noteInFront(window.pages())
      else phone.focusFront()
      phone.refreshScreen()
    },
    frameNames: () => [...(own()?.frames.keys() ?? [])],
    setFrame(name, { rect, hidden }) {
      const frame = own()?.frames.get(name)
      if (!frame) return
      if (rect) placeAt(frame.element, rect)
      if (frame.element.hidden && hidden === false) phone.noteInFront([frame])
      if (hidden !== undefined) frame.element.hidden = hidden
      phone.refreshScreen()
    },

    openFrameGroup: (options, onIndex) => phone.openGroup(page, plainCopy(options), onIndex),
    closeFrameGroup(name) {
      own()?.closeGroup(name)
      phone.refreshScreen()
    },
    setFrameGroup(name, { rect, hidden }) {
      const target = group(name)
      if (!target) return
      if (rect) target.place(rect)
      if (hidden !== undefined) target.element.hidden = hidden
      phone.refreshScreen()
    },
    setFrameGroupIndex: (name, index, withSlide) => group(name)?.show(index, withSlide),

    execScript(window, frame, name, args) {
      const target = window ? phone.find(window) : own()
      target?.find(frame)?.call(name, plainCopy(args))
    },
    sendEvent: (name, payload) => phone.sendEvent(name, plainCopy(payload)),
    lastNews: (name) => own()?.lastNews.get(name),
    answer: (name, payload) => page.answerOpener(name, payload),

    reload: () => phone.reload(page),
    touch: (touch, kind) => phone.touch(page, touch, kind),
    lift: phone.lift,
    letThrough() {
      page.stage = 'leaving'
      page.element.style.pointerEvents = 'none'
      phone.noteInFront(own()?.pages() ?? [])
    },
    setStatusBar(style) {
      page.statusBar = plainCopy(style)
      phone.refreshScreen()
    },
    setScreen(options) {
      Object.assign(page.screen, plainCopy(options))
      phone.refreshScreen()
    },
    removeLaunchView: (fade) => chrome.removeLaunchView(fade),
    back: () => phone.back(),
    closeApp: () => phone.exit(),
    restartApp: () => phone.start(),

    toast: (options) => chrome.toast(options),
    alert: (options) => chrome.alert(options),
    confirm: (options) => chrome.confirm(options),
    actionSheet: (options) => chrome.actionSheet(options),
    showProgress: (options) => chrome.showProgress(options),
    hideProgress: () => chrome.hideProgress(),

    dragStart: (drag) => phone.drags.start(page, drag),
    dragMove: (distance) => phone.drags.move(distance),
    dragEnd: (distance, speed) => phone.drags.end(distance, speed),

    isOpen: () => page.isOpen,
    finish: (work) => page.finish(work),
    user: () => phone.users.current,
    lastUser: () => phone.users.last,
    setUser: (user) => phone.users.set(user, page),
    closeAllWindows: () => phone.users.closeWindows(page),
    reportFailure: (failure) => phone.report(page, failure),
  }

  return whileOpen(host, onlyWhileOpen)
}
