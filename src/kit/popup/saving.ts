/** News of something that is being saved: one file of several, or how far a single one has come. */
export interface Step {
  /** Which file, counted from 0, or the per cents that have come in. */
  index: number
  /** How the line begins; the number of steps and a bracket complete it. */
  msg?: string
  /** What the line says at the end when all went well. */
  okmsg?: string
}

const hasFailed = ({ msg }: Step) => msg?.startsWith('保存失败')

/** A length of 100 counts the per cents of one file; otherwise it is the number of files, which end in any order. */
const isOneFile = (length: number) => length === 100

/** `steps` holds the last news of each index. */
export const isOver = (steps: Step[], length: number) =>
  isOneFile(length) ? steps.some(({ index }) => index + 1 >= length) : steps.length >= length

/** What the user reads at the end. A file of which nothing was heard isn't saved. */
export function ending(steps: Step[], length: number): string {
  const lost = isOneFile(length) ? 0 : length - steps.length
  const failures = steps.filter(hasFailed).length + lost
  if (!failures) return steps.at(-1)?.okmsg || '保存完成!'
  return isOneFile(length) || failures === length ? '保存失败' : `保存完成,${failures}张失败`
}
