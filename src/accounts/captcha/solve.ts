import { pelDoclosePuzzleverCodeCaptchaVux, pelDoPuzzleVerificationCodeVux } from '@/core'
import { on } from '@/engine/page'

let answer = (_isSolved: boolean) => {}

/**
 * Shows the puzzle, and resolves to whether the user has solved it. They close it with a tap beside it or with the back
 * key. After a wrong try the puzzle starts again.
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
