import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { designOf, type Route } from '../backoffice/core/designs.ts'
import { activityTabs } from '../backoffice/messages/activities.ts'
import { phoneAt } from '../backoffice/testing.ts'

/** The tables of the kinds that the app draws. Only a browser can load them. */
const tables = ['index', 'cate'].map((file) => readFileSync(`src/shell/modules/kinds/${file}.ts`, 'utf8')).join('\n')
const drawn = [...tables.matchAll(/^ {2}(\w+): /gm)].map(([, name]) => name)

/** Pages read these themselves, and draw something of their own. */
const readByPages = [
  ...['Guide', 'Header', 'FootBar', 'UserHeader', 'Search', 'TaskCenter', 'Circle', 'Topic', 'LiveList'],
  ...['GoodsDetails', 'MallDetails', 'O2ODetails', 'RebateBanner', 'RebateList'],
  ...['PrivilegeHead', 'PrivilegeCate', 'PrivilegeCustom', 'AdtoolCate', 'VirtualCard', 'ApplicationCard'],
]
/** A module that is only a margin, so it has no component. */
const gap = 'Space'

const phone = phoneAt()
const { data } = await phone.get('app_setting/getDivUpdateTime')
const designs = Object.keys(data).flatMap((name) => designOf(phone.office, name) ?? [])

it('knows every module of the page designs, as a misspelt name would leave an empty space', () => {
  expect([...drawn, ...readByPages, gap]).toEqual(expect.arrayContaining(designs.map(({ moduleName }) => moduleName)))
})

/** Finds the routes to a page in a design. */
function routesTo(url: string, design: unknown): Route[] {
  if (!design || typeof design !== 'object') return []
  if ('url' in design && design.url === url) return [design as Route]
  return Object.values(design).flatMap((part) => routesTo(url, part))
}

it('has goods in every category to which the page designs lead', async () => {
  for (const { pageParam } of routesTo('special/cate', [designs, activityTabs])) {
    const fields = pageParam!.parameter as Record<string, string>
    const isMall = ['mall', 'o2o'].includes(fields.apitype)
    const { data } = await phone.get(isMall ? 'mall_goods_list/index' : 'goods_data/index', { ...fields, page: 1 })
    expect(data, JSON.stringify(fields)).toContainEqual(expect.anything())
  }
})
