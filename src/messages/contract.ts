declare module '@/engine/page' {
  interface Events {
    /** A list of messages has been read. */
    listChange: undefined
    notificationinform: { key: 'yes' }
    getUserInfo: { key1: string; key2: string }
  }
}
export {}
