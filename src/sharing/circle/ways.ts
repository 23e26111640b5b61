/*
 * Opens the goods or the video of a post, passing the post's fields under the names the pages
 * expect.
 */
import { openPage, pelDogoodsdetailsVux } from '@/core'
import { typeOf, type Material } from './item'

/* The pages that a post opens. */

export const goodsdetails = (post: Material) => pelDogoodsdetailsVux(typeOf(post), post, post.goods_id)

export const openvideo = ({ video_url: videoPlayer, video_img: img }: Material) =>
  openPage('activity/video-player', { title: '视频详情', videoPlayer, img })
