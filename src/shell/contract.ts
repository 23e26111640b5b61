declare module '@/engine/page' {
  interface Events {
    /** The tab that the user has turned to. */
    lastRootFrame: { lastRootFrame: string }
    /** The home page is far down, or near its top again. */
    vmToTopTrue: undefined
    vmToTopFalse: undefined
    backTopTrue: undefined
    hidenAlert: undefined
    blockAlert: undefined
  }
}
export {}
