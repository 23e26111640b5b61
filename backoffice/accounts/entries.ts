import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage } from '../shell/designs/routes.ts'

entries('tools', 20, [icon('收货地址', 'round-pushpin', ownPage('user/address', 'ruso-address'))])
