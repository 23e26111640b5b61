declare module '@/engine/page' {
  interface Events {
    /** Orders have changed, and the one that is shown. */
    o2oOrderList: undefined
    o2oOrderDetail: undefined
  }
}
export {}
