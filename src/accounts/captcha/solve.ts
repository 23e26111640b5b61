import { pelDoclosePuzzleverCodeCaptchaVux, pelDoPuzzleVerificationCodeVux } from '@/core'
import { on } from '@/engine/page'

let answer = (_isSolved: boolean) => {}

/**
 * Shows the puzzle until it is solved, or the user taps beside it or the back key. A missed try starts anew by itself.
 */
export const solveCaptcha = () =>
  new Promise<boolean>((resolve) => {
    const stop = on('keyback', dismissCaptcha)
    answer = (isSolved) => {
      stop()
      resolve(isSolved)
    }
    pelDoPuzzleVerificationCodeVux((isSolved) => {
      if (!isSolved) return
      pelDoclosePuzzleverCodeCaptchaVux()
      answer(true)
    })
  })

export function dismissCaptcha() {
  pelDoclosePuzzleverCodeCaptchaVux(1)
  answer(false)
}
