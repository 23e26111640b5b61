import type { Material } from './item'

/** Sample posts for the skeleton of a list. */
export const samples: Material[] = [3, 1].map((pictures, id) => ({
  id,
  group_id: '',
  avatar: '',
  name: '',
  create_time: 0,
  copywriting: '\n\n',
  comment: '',
  isatt: 0,
  species_num: 0,
  share_num: 0,
  shop_type: 'C',
  goods_id: '',
  title: '',
  img: '',
  goods_image: Array<string>(pictures).fill(''),
  discount_price: 0,
  coupon_price: 0,
  commission: 0,
  video_url: '',
  video_img: '',
}))
