import type { Value } from '@/core'

/* What the popups want to know that any folder may open. */

interface Rules {
  title?: string
  /** May hold markup. */
  rule: string
}

declare module '@/engine/page' {
  interface PageParams {
    'layer/hint': Rules & { type?: string }
    'layer/rule-alert': Rules
    'layer/phone-call': { mobile: Value }
    /** Where to go, in the coordinates of the map service. */
    'layer/bmap-comfirm': { lng: Value; lat: Value; address?: string }
  }
}
