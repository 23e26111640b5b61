import { openPage } from '@/core'

/** Shows the rules of a campaign; they may hold markup, and not have come yet. */
export const openRules = (title: string, rule = '') =>
  openPage('layer/rule-alert', { title, rule }, { name: 'layer-rule' })
