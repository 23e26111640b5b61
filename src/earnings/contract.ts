declare module '@/engine/page' {
  interface Events {
    upgradeSuccessful: undefined
  }
}
export {}
