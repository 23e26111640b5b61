import type { Directive } from 'vue'

/**
 * Makes a button ignore further taps for some milliseconds.
 *
 *     <button v-reclick="3000" @click="exchange">
 */
export const vReclick: Directive<HTMLElement, number | undefined> = {
  created(element, { value = 2000 }) {
    let until = 0
    element.addEventListener(
      'click',
      (event) => {
        if (event.timeStamp < until) return event.stopImmediatePropagation()
        until = event.timeStamp + value
      },
      { capture: true },
    )
  },
}
