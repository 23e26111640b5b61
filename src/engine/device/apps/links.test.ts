/*
 * Checks that a link yields both the app that opens it and the goods page inside it.
 */
import { expect, test } from 'vitest'
import { appFor } from './known'
import { goodsPageIn } from './links'

const siteUrl = 'http://localhost:1/'
const goods = `${siteUrl}partners/shop/jd/100?from=7`

// The second row cuts the address at a backslash, as its quotes are escaped twice. The lone `%` in
// the last can't be decoded, so that link is searched as it stands.
test.each([
  [`openapp.jdmobile://virtual?params={'url':'${encodeURIComponent(goods)}','sourceType':'showside'}`, 'jd', goods],
  [`openapp.jdmobile://virtual${JSON.stringify({ params: JSON.stringify({ url: goods }) })}`, 'jd', goods],
  [goods, undefined, goods],
  ['amapuri://route/plan/?dname=100%', 'amap', undefined],
])('finds the app and the goods of the link %s', (link, name, page) => {
  expect(appFor(link)?.name).toBe(name)
  expect(goodsPageIn(link, siteUrl)).toBe(page)
})

test('knows no app for a scheme that nobody has', () => expect(appFor('nobody://x')).toBeUndefined())
