import { robotUsers } from './subscriptions.ts'

/** The robot that posts goods to WeChat groups and Moments. */
export const robot = [robotUsers]
