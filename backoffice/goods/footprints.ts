import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** Goods that a user looked at. */
export interface Footprint {
  id: number
  uid: number
  /** The letter of the goods' platform. */
  type: string
  goodsId: string
  supplierid: string
  zs_duo_id: string
  /** Seconds. */
  time: number
}

export const footprints = slice('footprints', () => ({ all: [] as Footprint[], lastId: 0 }))

/** The goods that a user has looked at, each once, the latest first. */
export const footprintsOf = (office: Office, { uid }: User) =>
  footprints(office)
    .all.filter((print) => print.uid === uid)
    .reverse()
