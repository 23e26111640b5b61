import { appSettings } from '../core/settings.ts'
import './entries.ts'
import './tasks.ts'

/** The operator's account at the task wall. */
appSettings({ name: '', key: '' }, 'renwuqiang')
