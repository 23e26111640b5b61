import type { Host } from '../contract'
import { plainCopy } from '../plain'
import type { PageView } from './page-view'
import type { Phone } from './phone'
import { placeAt } from './place'

/**
 * What the phone does for one page. What outlives the call is copied: the page may change it later, and whoever holds an
 * object of a closed page holds all of its memory.
 */
export function createHost(phone: Phone, page: PageView): Host {
  const { chrome, device, partners } = phone.world
  const own = () => phone.windowOf(page)
  const group = (name: string) => own()?.groups.get(name)

  return {
    device,
    partners,

    openWin: (options, onAnswer) => phone.openWindow(plainCopy(options), page).page.awaitAnswer(page, onAnswer),
    closeWin: (name) => phone.closeWindow(name ? phone.find(name) : own()),
    closeToWin: (name) => phone.closeTo(name),
    windowNames: () => phone.stack.map((window) => window.name),

    openFrame(options, onAnswer) {
      void own()?.openFrame(plainCopy(options), page).catch(phone.tellNotOpened)
      own()?.frames.get(options.name)?.awaitAnswer(page, onAnswer)
    },
    closeFrame(name) {
      own()?.closeFrame(name || page.start.frame)
      phone.refreshScreen()
    },
    frameNames: () => [...(own()?.frames.keys() ?? [])],
    setFrame(name, { rect, hidden }) {
      const frame = own()?.frames.get(name)
      if (!frame) return
      if (rect) placeAt(frame.element, rect)
      if (hidden !== undefined) frame.element.hidden = hidden
      phone.refreshScreen()
    },
    bringFrameToFront(name) {
      const frame = own()?.frames.get(name)
      if (frame) own()?.bringToFront(frame.element)
      phone.refreshScreen()
    },
    sendFrameToBack(name) {
      const frame = own()?.frames.get(name)
      if (frame) own()?.sendToBack(frame.element)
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
      target?.find(frame)?.call(name, args)
    },
    sendEvent: (name, payload) => phone.tellAll(name, payload),
    answer: (name, payload) => page.answerOpener(name, payload),

    reload: () => phone.reload(page),
    touch: (thing) => phone.touch(page, thing),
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

    reportFailure: (failure) => phone.report(page, failure),
  }
}
