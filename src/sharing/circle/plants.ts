import { callServer, isOn, pelDoisLoginOpenVux, toast } from '@/core'
import { H, on } from '@/engine/page'
import type { CircleItem, Material } from './item'

/* Users "plant" posts (种草) to find them again in a list of their own. */

const changed = 'circlePlant'

export type Plant = Pick<Material, 'id' | 'isatt' | 'species_num'>

/** Plants a post, or removes it from the planted ones. */
export async function collection({ id, isatt, species_num }: Material) {
  if (!(await pelDoisLoginOpenVux())) return
  const [endpoint, planted, step] = isOn(isatt) ? ['delCollection', 0, -1] : ['circleCollection', 1, 1]
  const reply = await callServer(`friend_circle_new/${endpoint}`, { id }, 'GET')
  if (!reply) return
  if (reply.code !== 1) return toast.fail(reply.msg, 1000)
  toast.success(reply.msg, 1000)
  H.sendEvent(changed, { id, isatt: planted, species_num: Math.max(0, Number(species_num) + Number(step)) })
}

/** Updates the page's posts when the user plants one on another page. */
export const followPlants = (posts: () => CircleItem[]) =>
  on(changed, (plant) => Object.assign(posts().find(({ id, group_id }) => id === plant.id && !group_id) ?? {}, plant))
