/*
 * Checks which conditions `waysTo` lists for a level and when they count as met.
 */
import { expect, it } from 'vitest'
import { waysTo } from './conditions'

const open = { one: 1, two: 1 }

// Nine fans of five fill the first line, capped at 1, but one of two with the level gives 0.5, so
// the condition stays unmet until the second has it.
it('only accepts the number of fans if enough of them have the required level', () => {
  const one = { zhi: 5, zhigrade: 2, fei: 0 }
  const met = (zhigrade: number) =>
    waysTo({ condition: open, one }, { one: { zhi: 9, zhigrade, zhigradename: '超级会员' } }, false)[0].conditions
  expect(met(1)).toMatchObject([
    { isMet: false, lines: [{ progress: 1 }, { text: '直推粉丝中超级会员 (1/2)', progress: 0.5 }] },
  ])
  expect(met(2)).toMatchObject([{ isMet: true }])
})

// `personage` is 0 and so gets no row in either case.
it('shows the conditions that are switched on, and the one for sales only in the mall', () => {
  const two = { team: 10, personage: 0, volume: 50 }
  const titles = (isMall: boolean, condition = open) =>
    waysTo({ condition, two }, {}, isMall).flatMap(({ conditions }) => conditions.map(({ title }) => title))
  expect(titles(false)).toEqual(['团队订单总数量10个'])
  expect(titles(true)).toEqual(['团队订单总数量10个', '自营团队销售额50元'])
  expect(titles(true, { one: 1, two: 0 })).toEqual([])
})
