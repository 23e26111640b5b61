/*
 * Checks which tabs `topicOf` makes from a page design and which parameters their lists send.
 * `topic` wraps a dataset into a bare page module around the shared `source`, and `asked` reduces
 * the result to names and material ids. The second test also changes the permissions of `phone`,
 * which is replaced before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import type { PageModule } from '@/core'
import { fakeServer } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { topicOf } from './topic'

let phone: ReturnType<typeof fakePhone>
beforeEach(() => (phone = fakePhone()))

const source = { datatype: 'special', apitype: 'tb', specialtype: 'guesslike', material_id: '7' }

const topic = (dataset: object[]) =>
  topicOf({ moduleName: '', public: {}, private: { goodsdata: { parameter: [source] } }, dataset } as PageModule)

const asked = (tabs: object[]) => topic(tabs).tabs.map(({ name, goods }) => [name, goods.parameter.material_id])

test('each tab shows a part of the goods; a single tab is replaced by one for all goods', () => {
  expect(asked([])).toEqual([['全部', '7']])
  expect(asked([{ name: '一', material_id: 1 }])).toEqual([['全部', '7']])
  // An empty `material_id` isn't spread over `source`, so the second tab keeps '7', while 1
  // replaces it in the first.
  expect(
    asked([
      { name: '一', material_id: 1 },
      { name: '二', material_id: '' },
    ]),
  ).toEqual([
    ['一', 1],
    ['二', '7'],
  ])
})

test('personal recommendations get the device id, at once or when the user allows it', async () => {
  const calls = fakeServer({ 'goods_data/index': { code: 1, data: [] } })
  const device = { deviceValue: 'device', deviceType: 'IMEI' }
  expect(topic([]).tabs[0].goods.parameter).not.toMatchObject(device)

  // `topicOf` collects the device fields while it builds the lists, so this has to be stored
  // before the call.
  storage.set('isShowGuide', 'true')
  expect(topic([]).tabs[0].goods.parameter).toMatchObject(device)

  phone.device.permissions.query = () => [{ name: 'phone-r', granted: false }]
  const [{ goods }] = topic([]).tabs
  // The list is already loaded when the id arrives, so `addDevice` restarts it, and a second
  // request follows. Nothing awaits that restart, hence the poll.
  await goods.restart()
  await expect.poll(() => calls.map(({ fields }) => fields.deviceValue)).toEqual([undefined, 'device'])
})
