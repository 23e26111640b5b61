import { openPage } from '@/core'

/** Shows the posters with which the user invites friends. */
export const openPosters = () => openPage('marketing/share-banner', {}, { name: 'sharebanner' })
