/** The filters of a merchant's list. Days are the seconds of their midnight. */
export type Ranges = Partial<Record<'stock' | 'price' | 'time', Ends>>

type Ends = (string | number | undefined)[]

/** The server's text for a range, such as "5," for at least 5. Empty without limits. */
const range = ([least, most]: Ends = []) => (least || most ? `${least ?? ''},${most ?? ''}` : '')

export const rangeFields = ({ stock, price, time }: Ranges) => ({
  stock: range(stock),
  price: range(price),
  customTime: range(time),
})
