/*
 * Checks the links that `webLink` and `partnerLink` build for ordinary pages, activities, the task
 * channel and partners. Each test first calls `start` for a fake phone and a logged-in user, then
 * stores the settings that its case needs.
 */
import { md5 } from 'js-md5'
import { expect, it, vi } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { webLink } from './link'
import { readParam } from './param'
import { partnerLink } from './partners'

const url = 'https://a.example/x'

const start = () => {
  const phone = fakePhone()
  logIn()
  return phone
}

// The title has to be percent-encoded: a bare `&` or `#` in it would end the parameter early. The
// second address already has a `?`, so its additions begin with `&`.
it.each([
  [
    'adds the title to the address of an ordinary page',
    { url, title: '满100&减5#' },
    '?uid=7&uid=7&title=%E6%BB%A1100%26%E5%87%8F5%23',
  ],
  [
    'adds what a topic is about to an address with a query',
    { url: `${url}?a=1`, moduleName: '3', param: { id: 5 } },
    `?a=1&param=${encodeURIComponent('{"id":5,"uid":"7","appshareurl":""}')}&uid=7&uid=7&title=`,
  ],
])('%s', async (_what, param, query) => {
  start()
  expect(await webLink(readParam(param))).toBe(url + query)
})

it('lets the server turn an activity into a link, and tells it the platform', async () => {
  const phone = start()
  phone.device.apps.open = vi.fn(async () => ({ ok: true as const }))
  const calls = fakeServer({ 'huodong/index': () => ({ code: 1, data: 'https://b.example/' }) })
  const param = { url: `${url}?a=1`, type: 'jd', isActivities: '1', id: 3, linkType: 2 }
  expect(await webLink(param)).toBe('https://b.example/')
  // The address is sent percent-encoded, the numbers arrive as text (3 becomes '3'), and `type`
  // travels as `apitype`.
  expect(calls[0].fields).toMatchObject({ url: encodeURIComponent(param.url), id: '3', linkType: '2', apitype: 'jd' })
  expect(phone.device.apps.open).toHaveBeenCalledWith(expect.stringContaining("'url':'https://b.example/'"))
})

it('asks for a phone number before the task channel opens, and signs it', async () => {
  const phone = start()
  storage.set('setting', { renwuqiang: { name: 'us', key: 'secret' } })
  // The promise isn't awaited yet, as it can't settle until the page for the phone number is
  // answered below.
  const link = webLink({ type: 'renwu', url: `${url}?a=1` })
  await vi.waitFor(() => expect(phone.opened).toMatchObject([{ name: 'bind-phone', swipeBack: false }]))
  // The number has to be stored before the answer, because the link is completed after it and must
  // contain the number.
  storage.set('mobile', '13800000000')
  phone.answer()
  // The signature covers the phone number, the channel name and the key, joined without
  // separators. The time isn't part of it.
  const sign = md5('13800000000ussecret')
  expect(await link).toMatch(new RegExp(`x\\?a=1&phone=13800000000&channel=us&time=\\d{10}&signature=${sign}$`))
})

it("signs the user's id in a partner's link, without the key itself", async () => {
  start()
  storage.set('setting', { sanliuwu: { id: '365', signature: 'secret' } })
  // The second argument is a base, which lets a relative link be parsed too.
  const link = new URL((await partnerLink('sanliuwu'))!, url)
  // The timestamp differs between runs, so it is taken out and used to work out the expected
  // signature. The exact comparison of the remaining fields would then fail if the key were among
  // them.
  const { timestamp, ...fields } = Object.fromEntries(link.searchParams)
  const sign = md5(`agentId=365&machineCode=7&timestamp=${timestamp}&secretKey=secret`).toUpperCase()
  expect(fields).toEqual({ machineCode: '7', agentId: '365', sign })
  // The setting holds only the account `sanliuwu`, and this other partner gets no link.
  expect(await partnerLink('kfc')).toBeUndefined()
})
