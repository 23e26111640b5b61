import { appSettings } from '../core/settings.ts'

/** The operator's account with the message service of live rooms. */
appSettings({ sdkappid: '1400728391' }, 'anchor')
