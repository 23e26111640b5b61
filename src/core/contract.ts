declare module '@/engine/page' {
  interface Events {
    /** The city that the user has chosen. */
    city: string
    /** How many messages wait for the user. */
    userPushLogNum: number
    taskNumChange: undefined
    /** The server may have changed something that no page has seen: no answer came, or the user had left before. */
    unanswered: undefined
    /** Perhaps because it costs something else by now: what stands there may be old. */
    purchaseRefused: undefined
    /** How far the saving of pictures has come. */
    saveImages: { index: number; msg: string }
    onADShow: undefined
    onADClose: undefined
    onNoAD: undefined
    onADLoadHType: undefined
    /** A video was watched to its end, for what `type` says. */
    onVideoComplete: { type: string }
  }
}

// Only a module adds to the types of another one, and only what exports something is a module.
export {}
