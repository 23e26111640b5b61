declare module '@/engine/page' {
  interface Events {
    /** The city that the user has chosen. */
    city: string
    /** How many messages wait for the user. */
    userPushLogNum: number
    /** The phone has got a message: an order, a withdrawal or something else of the user's may have changed. */
    messageArrived: undefined
    taskNumChange: undefined
    /** The user has another level. */
    upgradeSuccessful: undefined
    /** A change was sent, and no page knows whether it was made: no answer came, or the page was closed before. */
    unanswered: undefined
    /** The server refused a purchase. The price may have changed, so pages load it again. */
    purchaseRefused: undefined
    /** The progress of saving: the number of a picture, or the percentage of a large file. */
    saveImages: { index: number; msg: string }
    onADShow: undefined
    onADClose: undefined
    onNoAD: undefined
    onADLoadHType: undefined
    /** A video was watched to its end. `type` is its purpose, such as `lookvideo`. */
    onVideoComplete: { type: string }
  }
}

// Only a module adds to the types of another one, and only what exports something is a module.
export {}
