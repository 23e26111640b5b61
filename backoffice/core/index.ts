import { pageDesigns } from './designs.ts'
import { documentsOfApp } from './documents.ts'
import { settingsOfApp } from './settings.ts'
import { taskPoints } from './tasks.ts'
import { uploads } from './uploads.ts'

export const core = [settingsOfApp, pageDesigns, documentsOfApp, uploads, taskPoints]
