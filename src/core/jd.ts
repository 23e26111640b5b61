import { engine } from '@/engine/page'

/** JD's app reads a value in single quotes. */
const quoted = (value: string) => `'${value.replaceAll('\\', '%5C').replaceAll("'", '%27')}'`

/** Opens a link in JD's app. Returns false when the app isn't installed. */
export async function openInJd(url: string): Promise<boolean> {
  const app = 'openapp.jdmobile://virtual'
  const coupon = { action: 'to', category: 'jump', des: 'getCoupon', url, sourceType: 'showside', sourceValue: 'true' }
  const params = Object.entries(coupon).map(([name, value]) => `'${name}':${quoted(value)}`)
  const { apps, facts } = engine.device
  const { ok } = await (facts.systemType === 'ios'
    ? apps.open(app, { params: coupon })
    : apps.open(`${app}?params={${params}}`))
  return ok
}
