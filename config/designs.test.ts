import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { designOf } from '../backoffice/core/designs.ts'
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

it('knows every module of the page designs, as a misspelt name would leave an empty space', async () => {
  const phone = phoneAt()
  const { data } = await phone.get('app_setting/getDivUpdateTime')
  const designs = Object.keys(data).flatMap((name) => designOf(phone.office, name) ?? [])
  expect([...drawn, ...readByPages, gap]).toEqual(expect.arrayContaining(designs.map(({ moduleName }) => moduleName)))
})
