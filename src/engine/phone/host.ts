import type { Host } from '../contract'
import { plainCopy } from '../plain'
import type { PageView } from './page-view'
import type { Phone } from './phone'
import { placeAt } from './place'

/** What changes what the user sees, beyond the page itself. */
const moves = [
  ...(['openWin', 'closeWin', 'closeToWin', 'back', 'closeApp', 'restartApp'] as const),
  ...(['alert', 'confirm', 'actionSheet', 'showProgress'] as const),
]

/**
 * What the phone does for one page. What outlives the call is copied: the page may change it later, and whoever holds an
 * object of a closed page holds all of its memory.
 */
export function createHost(phone: Phone, page: PageView): Host {
  const { chrome, device, partners } = phone.world
  const own = () => phone.windowOf(page)
  const group = (name: string) => own()?.groups.get(name)

  /**
   * A page that the user has closed moves nothing on the screen: whoever asks for it gets no answer, and what hangs on that
   * ends. What it has asked for before it gets: an order may have been placed.
   */
  function whileOpen<Acts extends object>(acts: Acts, names = Object.keys(acts) as (keyof Acts)[]): Acts {
    const guarded = names.map((name) => {
      const act = acts[name] as (...args: unknown[]) => unknown
      const actWhileOpen = (...args: unknown[]) => {
        if (page.isOver) return new Promise(() => {})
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
    closeWin: (name) => (name ? phone.closeWindow(phone.find(name)) : phone.closeFor(page)),
    closeToWin: (name) => phone.closeTo(name),
    windowNames: () => phone.stack.map((window) => window.name),

    openFrame(options, onAnswer) {
      const window = own()
      const coming = window?.openFrame(plainCopy(options), page)
      const frame = window?.frames.get(options.name)
      frame?.awaitAnswer(page, onAnswer)
      coming?.then(() => frame && phone.come([frame]), phone.tellNotOpened)
    },
    closeFrame(name) {
      const window = own()
      const frame = window?.frames.get(name || page.start.frame)
      if (!frame) return
      if (frame.stage !== 'leaving') phone.guard(window)
      window?.closeFrame(frame.start.frame)
      phone.focusFront()
      phone.refreshScreen()
    },
    frameNames: () => [...(own()?.frames.keys() ?? [])],
    setFrame(name, { rect, hidden }) {
      const frame = own()?.frames.get(name)
      if (!frame) return
      if (rect) placeAt(frame.element, rect)
      if (frame.element.hidden && hidden === false) phone.come([frame])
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
    sendEvent: (name, payload) => phone.spread(name, plainCopy(payload)),
    heard: (name) => own()?.heard.get(name),
    answer: (name, payload) => page.answerOpener(name, payload),

    reload: () => phone.reload(page),
    touch: (thing, finger) => phone.touch(page, thing, finger),
    lift: phone.lift,
    guard: () => own()?.shownPages().includes(page) && phone.guard(own()),
    letThrough() {
      page.stage = 'leaving'
      page.element.style.pointerEvents = 'none'
    },
    setStatusBar(style) {
      page.statusBar = plainCopy(style)
      phone.refreshScreen()
    },
    setScreen(wish) {
      Object.assign(page.screen, plainCopy(wish))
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

    dragStart: (drag) => phone.dragStart(page, drag),
    dragMove: (distance) => phone.dragMove(distance),
    dragEnd: (distance, speed) => phone.dragEnd(distance, speed),

    isOpen: () => page.isOpen && !page.isOver,
    finish: (work) => page.finish(work),
    user: () => phone.user,
    lastUser: () => phone.lastUser,
    handOver: (user) => phone.handOver(user, page),
    clearAway: () => phone.clearAway(page),
    reportFailure: (failure) => phone.report(page, failure),
  }

  return whileOpen(host, moves)
}
