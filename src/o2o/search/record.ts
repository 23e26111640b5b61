/** The storage key of the searches on this phone, in the mall and in local shops. */
export const historyKey = '__mallsearch__'
