import { expect, it } from 'vitest'
import { modes, wayLink } from './links'

const [home, shop] = [
  { lng: 120.2, lat: 30.2 },
  { lng: 120.3, lat: 30.3 },
]
const links = (system: 'ios' | 'android') => modes.map((mode) => wayLink(mode, system, '小&鹿', home, shop))

it("builds the links that Baidu's map reads on each system", () => {
  const name = encodeURIComponent('小&鹿')
  expect(links('android')).toEqual([
    `bdapp://map/walknavi?origin=30.2,120.2&destination=30.3,120.3&coord_type=bd09ll&src=andr.baidu.appName${name}`,
    `bdapp://map/bikenavi?origin=30.2,120.2&destination=30.3,120.3&coord_type=bd09ll&src=andr.baidu.appName${name}`,
    `bdapp://map/navi?location=30.3,120.3&src=andr.baidu.appName${name}`,
  ])
  expect(links('ios')).toEqual([
    `baidumap://map/walknavi?destination=30.3,120.3&coord_type=bd09ll&src=ios.baidu.${name}`,
    `baidumap://map/ridenavi?destination=30.3,120.3&coord_type=bd09ll&src=ios.baidu.${name}`,
    `baidumap://map/navi?location=30.3,120.3&coord_type=bd09ll&type=BLK&src=ios.baidu.${name}`,
  ])
})
