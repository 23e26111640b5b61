import { pagePath, pelDoajaxRequestVux, pelDodivCacheVux, type RouteRecord } from '@/core'
import type { FrameGroupOptions } from '@/engine/page'
import type { Category } from '../header/header-module'

type Frame = FrameGroupOptions['frames'][number]

/** Whether a category is a topic, which is a web page. */
const isWebTopic = ({ url, pageParam }: RouteRecord) =>
  url === 'special/custom-frame' && Boolean(pageParam?.url && pageParam.param)

/** The frame of a header category. */
export function categoryFrame(name: string, { route }: Category): Frame {
  const { url = '', pageParam } = route
  const page = pagePath(isWebTopic(route) ? 'index/url-frame' : url)
  return { name, page, pageParam, background: '#fff' }
}

/** A category of share material. */
export interface CircleCategory {
  id: string | number
  name: string
}

const circleFrame = (name: string, route: string, sortType: string | number): Frame => ({
  name,
  page: pagePath(route),
  pageParam: { sortType },
})

/** The tabs with share material. */
export const circles = [
  {
    /** The type of the header. */
    name: 'circlenew',
    /** The frame group. */
    group: 'circleNewGroup',
    /** Loads the categories. */
    load: async (): Promise<unknown> => (await pelDodivCacheVux('circle'))?.[0]?.dataset,
    /** The frame for a category. */
    frame({ id }: CircleCategory, i: number) {
      if (id === 'school') return circleFrame(`businessSchool-win${i}`, 'activity/business-school', id)
      if (id === 'material') return circleFrame(`circle-frame${i}`, 'activity/circle-frame', 2)
      return circleFrame(`circle-new-frame${i}`, 'activity/circle-new-frame', id)
    },
  },
  {
    name: 'circle',
    group: 'circleGroup',
    load: async () => (await pelDoajaxRequestVux('friend_circle/cateOne', 'GET'))?.data,
    frame: (_: CircleCategory, i: number) =>
      circleFrame(`circleGroup${i}`, i === 2 ? 'activity/business-school' : 'activity/circle-frame', i + 1),
  },
]
