import type { PhoneContext } from '../phone/world'
import type { Share } from './sharing'
import type { Weibo } from './types'

export const createWeibo = ({ settings }: PhoneContext, share: Share): Weibo => ({
  installed: () => settings.apps.weibo,
  share: (thing) => share('weibo', '发微博', thing),
})
