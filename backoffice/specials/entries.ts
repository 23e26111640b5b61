import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { routes, topic } from '../shell/designs/routes.ts'

entries('home', 25, [icon('大额券', 'ticket', routes.largeCoupons)])

entries('home', 50, [
  icon('大牌馆', 'crown', routes.bigBrands),
  icon('品牌店铺', 'shopping-bags', routes.brandShops),
  icon('生活券', 'admission-tickets', routes.lifeCoupons),
])

entries('home', 75, [icon('冬日暖衣', 'scarf', topic('winter', '冬日暖衣', '#4a8fc7', '#eaf4fb'))])
