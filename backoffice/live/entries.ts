/*
 * Puts one icon under `tools` that opens the app's page for anchors.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage } from '../shell/designs/routes.ts'

entries('tools', 57, [
  icon('主播中心', 'studio-microphone', ownPage('videolive/videolive-mycenter', 'videolive-mycenter')),
])
