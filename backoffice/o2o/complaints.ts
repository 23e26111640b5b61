import { isUpload } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { findStore } from '../mall/shelves.ts'
import { slice } from '../office.ts'

/** What somebody has against a local shop, for the operator to look into. */
interface Complaint {
  uid: number
  store: string
  /** 1 prices, 2 delivery, 3 quality, 4 after the sale, 5 anything else. */
  about: number[]
  text: string
  pictures: string[]
  /** Seconds. */
  time: number
}

const complaints = slice('complaints', () => ({ all: [] as Complaint[] }))

const [shortest, longest, mostPictures] = [10, 500, 3]

export const complaining = endpoints({
  /** One of each user about each shop: the operator answers it before there is another. */
  'o2o_merchant/inform': forUser(({ office, user, fields }) => {
    const { store_id, type = '', intro = '', images = '' } = fields
    const { all } = complaints(office)
    const about = type.split('|').map(Number)
    if (findStore(office, store_id)?.kind !== 'o2o') return refuse('店铺不存在')
    if (!about.every((one) => [1, 2, 3, 4, 5].includes(one))) return refuse('请选择举报类型')
    if (intro.trim().length < shortest) return refuse(`请输入${shortest}个字以上的评论`)
    if (all.some(({ uid, store }) => uid === user.uid && store === store_id)) return refuse('您已举报过商家')

    all.push({
      uid: user.uid,
      store: store_id,
      about: [...new Set(about)],
      text: intro.slice(0, longest),
      pictures: images.split(',').filter(isUpload).slice(0, mostPictures),
      time: office.seconds(),
    })
    return ok('', '发布成功')
  }),
})
