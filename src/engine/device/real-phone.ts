/** Whether the browser runs on a phone. On a computer the app is shown in a drawn phone. */
export const isRealPhone = () =>
  matchMedia('(max-width: 599px) and (pointer: coarse), (max-height: 599px) and (pointer: coarse)').matches
