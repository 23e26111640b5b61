import type { FavoriteChange } from './details/useOffer'

declare module '@/engine/page' {
  interface Events {
    favoriteChange: FavoriteChange
  }
}
