import type { GoodsRecord, Value } from '@/core'

/** Goods that a short video promotes. The player uses more fields than the list. */
export interface VideoGoods extends GoodsRecord {
  id: Value
  first_frame: string
  video_title: string
  like_count: Value
}

/** Sample records for the skeleton. */
export const sample: VideoGoods[] = Array.from({ length: 4 }, (_, id) => ({
  id,
  first_frame: '',
  video_title: '　',
  title: '　',
  discount_price: 0,
  like_count: 0,
  volume: 0,
}))

/** The categories of videos. The server's id of a category is its index here. */
export const videoCategories = [
  '热门精选',
  '百变穿搭',
  '时尚潮男',
  '舒适好物',
  '美妆达人',
  '魅力配饰',
  '步履不停',
  '包罗万象',
  '萌娃驾到',
  '宝妈神器',
  '居家好物',
  '吃货专区',
  '数码达人',
  '用电能手',
]
