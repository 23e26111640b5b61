/*
 * Keeps one list of saved posts per office, in the order of saving. Each is stored with its goods
 * and text, so it survives a change in what its number would compute.
 */
import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import { keptFrom, postFrom, upgradePosts, type KeptPost, type Post } from './posts.ts'

/** A post that a user has saved ("种草"). */
interface Plant {
  uid: number
  post: KeptPost
}

const plants = slice('plants', () => ({ all: [] as Plant[] }), {
  upgrade: (kept) => void (kept.all = upgradePosts(kept.all)),
})

/**
 * Without a user, the uid is undefined and matches no plant, so the answer is false.
 */
export const isPlanted = (office: Office, user: User | undefined, post: number) =>
  plants(office).all.some((plant) => plant.uid === user?.uid && plant.post.id === post)

/** How many users have saved a post. */
export const plantCount = (office: Office, post: number) =>
  plants(office).all.filter((plant) => plant.post.id === post).length

/** The latest first. */
export const plantedBy = (office: Office, { uid }: User) =>
  plants(office)
    .all.filter((plant) => plant.uid === uid)
    .flatMap(({ post }) => postFrom(post) ?? [])
    .reverse()

/**
 * Saving a post again changes nothing, so `plantCount` counts a user once per post.
 */
export function plant(office: Office, user: User, post: Post) {
  if (!isPlanted(office, user, post.id)) plants(office).all.push({ uid: user.uid, post: keptFrom(post) })
}

export function uproot(office: Office, { uid }: User, post: number) {
  plants(office).all = plants(office).all.filter((plant) => plant.uid !== uid || plant.post.id !== post)
}
