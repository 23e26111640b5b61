/* Money is counted in whole cents; yuan are what calls and replies speak of. */

export const yuan = (cents: number) => cents / 100

/** With both decimals, for places that show what they get: "12.90". */
export const price = (cents: number) => yuan(cents).toFixed(2)

/** An amount that the app sends, in cents; nothing when it is no amount of money. */
export const cents = (text = '') => (/^\d{1,9}(\.\d{1,2})?$/.test(text) ? Math.round(Number(text) * 100) : undefined)

export const sum = (amounts: number[]) => amounts.reduce((all, amount) => all + amount, 0)

/** So many per cent of an amount, to the nearest cent. */
export const percent = (cents: number, share: number) => Math.round((cents * share) / 100)
