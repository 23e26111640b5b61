import type { Endpoints } from '../endpoints.ts'
import { offers } from './offers.ts'
import { rooms } from './rooms.ts'
import './settings.ts'
import { shorts } from './shorts.ts'

/** Live rooms and short videos. */
export const live: Endpoints[] = [rooms, offers, shorts]
