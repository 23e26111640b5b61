import { appSettings } from '../core/settings.ts'

/** The account with the service for talking in groups. */
appSettings({ sdkappid: '1400728391' }, 'anchor')
