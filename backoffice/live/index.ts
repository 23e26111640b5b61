import type { Endpoints } from '../endpoints.ts'
import { rooms } from './rooms.ts'
import './settings.ts'

/** Live rooms and short videos. */
export const live: Endpoints[] = [rooms]
