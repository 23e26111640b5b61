import { engine } from '@/engine/page'

/** Between the single quotes in which JD's app reads a value. */
const quoted = (value: string) => `'${value.replaceAll('\\', '%5C').replaceAll("'", '%27')}'`

/** Opens a link in JD's app; false when that isn't on the phone. */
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
