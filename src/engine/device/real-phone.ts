/** Whether the app fills a phone in somebody's hand. Otherwise the phone is a drawn one, on a computer. */
export const isRealPhone = () =>
  matchMedia('(max-width: 599px) and (pointer: coarse), (max-height: 599px) and (pointer: coarse)').matches
