import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { routes } from '../shell/designs/routes.ts'

entries('home', 30, [
  icon('大牌馆', 'crown', routes.bigBrands),
  icon('品牌店铺', 'shopping-bags', routes.brandShops),
  icon('主题会场', 'party-popper', routes.venues),
])
