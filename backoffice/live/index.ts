import type { Endpoints } from '../endpoints.ts'
import { anchors } from './anchors.ts'
import { applying } from './applying.ts'
import { centre } from './centre.ts'
import './designs.ts'
import './entries.ts'
import { offers } from './offers.ts'
import { publishing } from './publishing.ts'
import { reports } from './reports.ts'
import { rooms } from './rooms.ts'
import './settings.ts'
import { shorts } from './shorts.ts'
import './source.ts'

/** Live rooms and short videos. */
export const live: Endpoints[] = [anchors, applying, centre, offers, publishing, reports, rooms, shorts]
