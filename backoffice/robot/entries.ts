/*
 * Adds two icons to the `tools` entries: one opens the robot's start page, the other its library
 * of goods.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage, page } from '../shell/designs/routes.ts'

entries('tools', 45, [
  icon('云发单', 'robot', ownPage('robot/robot-index', 'robot-index')),
  icon('选品库', 'card-file-box', page('robot/robot-circle-index-win', 'robot-circle-index')),
])
