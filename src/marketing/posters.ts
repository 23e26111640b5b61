import { openPage } from '@/core'

declare module '@/engine/page' {
  interface PageParams {
    'marketing/share-banner': { title?: string }
  }
}

/** Shows the posters with which the user invites friends. */
export const openPosters = () => openPage('marketing/share-banner', {}, { name: 'sharebanner' })
