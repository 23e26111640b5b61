/**
 * Merges `bench/cards` into `PageParams`; `export {}` makes this an augmentation, not a new
 * module.
 */
declare module '@/engine/page' {
  interface PageParams {
    'bench/cards': None
  }
}
export {}
