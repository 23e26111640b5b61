/** The progress of saving: of one file among several, or of a single file. */
export interface Step {
  /** The position of the file, or the percentage of a single file. */
  index: number
  /** The start of the message. The number of steps and a bracket are added to it. */
  msg?: string
  /** The message after success. */
  okmsg?: string
}

const hasFailed = ({ msg }: Step) => msg?.startsWith('保存失败')

/**
 * With a length of 100 there is one file, and `index` is a percentage. Otherwise `length` is the number of files, which
 * finish in any order.
 */
const isOneFile = (length: number) => length === 100

/** Whether all files are finished. `steps` has the last step of each file. */
export const isFinished = (steps: Step[], length: number) =>
  isOneFile(length) ? steps.some(({ index }) => index + 1 >= length) : steps.length >= length

/** The message at the end. A file without any step wasn't saved. */
export function resultOf(steps: Step[], length: number): string {
  const lost = isOneFile(length) ? 0 : length - steps.length
  const failures = steps.filter(hasFailed).length + lost
  if (!failures) return steps.at(-1)?.okmsg || '保存完成!'
  return isOneFile(length) || failures === length ? '保存失败' : `保存完成,${failures}张失败`
}
