/**
 * The robot posts to a user's WeChat groups and Moments. Screens that use it import this file:
 *
 * - `requireRobot()` checks everything that the robot needs before it does something. `requireRobot('subscription')` and
 *   `requireRobot('account')` check only a part;
 * - `requireOnline()` asks the robot's service whether the account is online, `account()` is the WeChat account,
 *   `useSubscription()` is what the user has paid for;
 * - `pelDoclickLimitVux(key)` limits how often the user posts, `pelDorobotshowshareVux(…)` gives a post to the robot.
 */
export * from './click-limit'
export * from './gate'
export * from './records'
export * from './sending'
