/* The back office counts money in whole cents. Calls and replies have yuan. */

export const yuan = (cents: number) => cents / 100

/** An amount as a text with two decimals, such as "12.90", for screens that show it as it is. */
export const price = (cents: number) => yuan(cents).toFixed(2)

/** The cents of an amount that the app sends in yuan; `undefined` if it is no amount. */
export const cents = (text = '') => (/^\d{1,9}(\.\d{1,2})?$/.test(text) ? Math.round(Number(text) * 100) : undefined)

export const sum = (amounts: number[]) => amounts.reduce((all, amount) => all + amount, 0)

/** A share in per cent of an amount, rounded to cents. */
export const percent = (cents: number, share: number) => Math.round((cents * share) / 100)
