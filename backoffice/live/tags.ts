import { iconAddress } from '../core/addresses.ts'

/** The subjects of live rooms and short videos. Users filter by them. */
export const tags = [
  ['穿搭', 'dress'],
  ['鞋包', 'handbag'],
  ['美妆', 'lipstick'],
  ['母婴', 'teddy-bear'],
  ['美食', 'red-apple'],
  ['居家', 'couch-and-lamp'],
  ['数码', 'headphone'],
  ['运动', 'basketball'],
].map(([name, icon], index) => ({ id: index + 1, name, app_icon: iconAddress(icon) }))

export const tagName = (id: number) => tags.find((tag) => tag.id === id)?.name ?? ''
