/*
 * Turns the rule of a level and the user's progress into conditions with texts and bars to show.
 * `waysTo` picks the groups that are switched on, `fans` and `results` build their conditions, and
 * both use `progressOf` for the share that is done. A condition without a requirement is left out,
 * and so is a way without conditions.
 */
import { isOn, pelDoisNullVux, type Value } from '@/core'
import { priceFormat } from '@/kit'
import type { Progress, Rule } from './level'

interface Line {
  text: string
  /** From 0 to 1. */
  progress: number
}

interface Condition {
  title: string
  lines: Line[]
  isMet: boolean
}

export interface Way {
  title: string
  conditions: Condition[]
}

/**
 * Nothing asked counts as done, which also avoids a division by zero. Missing progress counts as
 * 0, and more than was asked stays at 1: 9 of 5 gives 1, 1 of 2 gives 0.5.
 */
function progressOf(done: Value | undefined, asked: Value | undefined) {
  const whole = Number(asked)
  return whole > 0 ? Math.min((Number(done) || 0) / whole, 1) : 1
}

const condition = (title: string, lines: Line[]): Condition => ({
  title,
  lines,
  isMet: lines.every(({ progress }) => progress >= 1),
})

function fans({ one: asked = {} }: Rule, { one: done = {} }: Progress): Condition[] {
  const kinds = [
    ['zhi', '直推'],
    ['fei', '非直推'],
  ]
  // The key also forms the names of the other fields: `zhi` leads to `zhigrade` and
  // `zhigradename`.
  return kinds
    .filter(([key]) => !pelDoisNullVux(asked[key]))
    .map(([key, name]) => {
      const all = { text: `总邀请人数 ${done[key] ?? 0}/${asked[key]}`, progress: progressOf(done[key], asked[key]) }
      const grade = `${key}grade`
      if (pelDoisNullVux(asked[grade])) return condition(`${name}有效粉丝人数`, [all])
      const text = `${name}粉丝中${done[`${grade}name`] ?? ''} (${done[grade] ?? 0}/${asked[grade]})`
      return condition(`${name}有效粉丝人数`, [all, { text, progress: progressOf(done[grade], asked[grade]) }])
    })
}

function results({ two: asked = {} }: Rule, { two: done = {} }: Progress, isMall: boolean): Condition[] {
  // Outside the mall the sales are set to 0, so that the filter below drops their row.
  const rows: [title: string, unit: string, asked?: Value, done?: Value][] = [
    ['团队订单总数量', '个', asked.team, done.team],
    ['个人累计收益', '元', asked.personage, done.total],
    ['自营团队销售额', '元', isMall ? asked.volume : 0, done.volume],
  ]
  return rows
    .filter(([, , asked]) => !pelDoisNullVux(asked))
    .map(([title, unit, asked, done = 0]) =>
      condition(`${title}${priceFormat(asked)}${unit}`, [
        { text: `完成 ${priceFormat(done)}/${priceFormat(asked)}`, progress: progressOf(done, asked) },
      ]),
    )
}

/** The free ways to a member level, as far as the operator has switched them on. */
export function waysTo(rule: Rule, info: Progress, isMall: boolean): Way[] {
  const { one, two } = rule.condition ?? {}
  return [
    { title: '升级条件一', conditions: isOn(one) ? fans(rule, info) : [] },
    { title: '升级条件二', conditions: isOn(two) ? results(rule, info, isMall) : [] },
  ].filter(({ conditions }) => conditions.length)
}
