import { shoptypeText } from '@/kit'

const named = 'CBPJWM'

/** The name of the platform beside a former price. It is empty for some platforms. */
export const platformWord = (letter = '') => (letter && named.includes(letter) ? shoptypeText(letter) : '')
