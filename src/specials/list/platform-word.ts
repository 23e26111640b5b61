import { shoptypeText } from '@/kit'

const known = 'CBPJWM'

/** The platform that asked a former price. Not all of them are named beside it. */
export const platformWord = (letter = '') => (letter && known.includes(letter) ? shoptypeText(letter) : '')
