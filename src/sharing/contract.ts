import type { Plant } from './circle/plants'

declare module '@/engine/page' {
  interface Events {
    circlePlant: Plant
  }
}
