import { materialCircle } from './circle.ts'
import { classicCircle } from './classic.ts'
import { shareCodes } from './codes.ts'
import { sharePanel } from './panel.ts'
import './designs.ts'
import './entries.ts'
import './settings.ts'
import './tasks.ts'

/** What users share with friends: posts with texts, pictures and codes. */
export const sharing = [materialCircle, classicCircle, shareCodes, sharePanel]
