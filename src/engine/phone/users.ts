import type { PageView } from './page-view'
import type { Phone } from './phone'

/** Knows who is logged in, and closes the windows of a user when another one logs in. */
export class Users {
  /** The id of the user who is logged in; empty for a guest. */
  current = ''
  /** The id of the user who was logged in last, also after a logout. */
  last = ''

  constructor(readonly phone: Phone) {}

  /**
   * Sets the user who is logged in. Returns true if another user was logged in before. Windows that are open at a logout, and
   * those opened from them, belong to the former user. They stay for the same user, and close for another one. `caller` is
   * the page that reports the change.
   */
  set(user: string, caller: PageView): boolean {
    const isOther = Boolean(user && this.last && user !== this.last)
    const [main, ...others] = this.phone.stack
    const markAll = (isFormerUsers: boolean) => {
      for (const page of others.flatMap((window) => window.pages())) page.isFormerUsers = isFormerUsers
    }
    if (this.current) markAll(true)
    if (isOther) this.closeWindows(caller, [main, ...others.filter(({ page }) => page.isFormerUsers)])
    if (user) markAll(false)
    this.current = user
    this.last = user || this.last
    return isOther
  }

  /** Closes windows and the phone's own sheets, without waiting for their work. The main window stays open. */
  closeWindows(caller: PageView, windows = [...this.phone.stack]) {
    const { screen, world } = this.phone
    while (world.chrome.back());
    for (const page of windows.flatMap((window) => window.pages())) page.dropsWork = page !== caller
    for (const element of screen.querySelectorAll('.closed')) if (!element.contains(caller.element)) element.remove()
    for (const window of windows) this.phone.closeWindow(window)
  }
}
