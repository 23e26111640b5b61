import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** A post that a user has planted, to find it again. */
interface Plant {
  uid: number
  post: number
}

const plants = slice('plants', () => ({ all: [] as Plant[] }))

export const isPlanted = (office: Office, user: User | undefined, post: number) =>
  plants(office).all.some((plant) => plant.uid === user?.uid && plant.post === post)

/** How many users of this office have planted a post. */
export const plantings = (office: Office, post: number) =>
  plants(office).all.filter((plant) => plant.post === post).length

/** The latest first. */
export const plantedBy = (office: Office, { uid }: User) =>
  plants(office)
    .all.filter((plant) => plant.uid === uid)
    .map(({ post }) => post)
    .reverse()

export function plant(office: Office, user: User, post: number) {
  if (!isPlanted(office, user, post)) plants(office).all.push({ uid: user.uid, post })
}

export function uproot(office: Office, { uid }: User, post: number) {
  plants(office).all = plants(office).all.filter((plant) => plant.uid !== uid || plant.post !== post)
}
