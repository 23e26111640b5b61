import { openPage } from '@/core'

/** Shows the rules of a campaign, which may contain HTML. `rule` is missing until they are loaded. */
export const openRules = (title: string, rule = '') =>
  openPage('layer/rule-alert', { title, rule }, { name: 'layer-rule' })
