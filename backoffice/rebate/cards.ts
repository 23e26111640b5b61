import { endpoints, ok } from '../endpoints.ts'
import { standing } from '../office.ts'

/** The privilege card: 1 a virtual one is sold, 2 a real one, 3 everybody has its rights. */
const card = standing('privilegeCard', () => ({
  ...{ cardtype: 1, paytype: { wx: 1, zfb: 1 }, price: '99.00', old_price: '199.00', address: '' },
}))

export const privilegeCards = endpoints({
  'privilege_card/index': ({ office }) => ok(card(office)),
})
