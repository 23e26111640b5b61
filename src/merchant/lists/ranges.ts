/** How a merchant has narrowed a list. Days are the seconds of their midnight. */
export type Ranges = Partial<Record<'stock' | 'price' | 'time', Ends>>

type Ends = (string | number | undefined)[]

/** "5," for at least 5; nothing when neither end is set. */
const range = ([least, most]: Ends = []) => (least || most ? `${least ?? ''},${most ?? ''}` : '')

export const rangeFields = ({ stock, price, time }: Ranges) => ({
  stock: range(stock),
  price: range(price),
  customTime: range(time),
})
