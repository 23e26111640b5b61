/**
 * The posting robot writes into a user's WeChat groups and Moments. This is what screens need that have to do with it:
 *
 * - `isReady()` before anything that it does: `'subscription'` and `'account'` look less far;
 * - `isOnline()` asks its service alone, `account()` is the WeChat account, `useSubscription()` what the user has paid for;
 * - `pelDoclickLimitVux(key)` keeps posts apart, `pelDorobotshowshareVux(…)` hands something over.
 */
export * from './click-limit'
export * from './gate'
export * from './records'
export * from './sending'
