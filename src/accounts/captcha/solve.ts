import { pelDoclosePuzzleverCodeCaptchaVux, pelDoPuzzleVerificationCodeVux } from '@/core'

let answer = (_isSolved: boolean) => {}

/** Shows the puzzle until it is solved or the user taps beside it. A missed try starts anew by itself. */
export const solveCaptcha = () =>
  new Promise<boolean>((resolve) => {
    answer = resolve
    pelDoPuzzleVerificationCodeVux((isSolved) => {
      if (!isSolved) return
      pelDoclosePuzzleverCodeCaptchaVux()
      resolve(true)
    })
  })

export function dismissCaptcha() {
  pelDoclosePuzzleverCodeCaptchaVux(1)
  answer(false)
}
