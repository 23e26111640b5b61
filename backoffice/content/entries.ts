import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { page, routes } from '../shell/designs/routes.ts'

const square = icon('晒单广场', 'camera-with-flash', page('goods/square', 'square'))

entries('home', 90, [
  icon('达人说', 'memo', routes.talents),
  icon('商学院', 'graduation-cap', page('activity/business-school', 'business-school')),
  square,
])

entries('tools', 30, [square])
