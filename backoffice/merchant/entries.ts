/*
 * Registers an icon under 'tools' that leads to the merchant's home page.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage } from '../shell/designs/routes.ts'

entries('tools', 55, [icon('商家中心', 'convenience-store', ownPage('mall-user/merchant-home', 'merchant-home'))])
