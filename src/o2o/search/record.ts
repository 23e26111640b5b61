/** What was searched on this phone, in the mall and nearby. */
export const historyKey = '__mallsearch__'
