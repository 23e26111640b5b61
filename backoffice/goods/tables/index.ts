/*
 * Joins the goods categories of five tables into one list, in this order, and passes on names of
 * two neighbours.
 */
import { clothes } from './clothes.ts'
import { daily } from './daily.ts'
import { devices } from './devices.ts'
import { leisure } from './leisure.ts'
import { outfit } from './outfit.ts'

export { kind, type Category, type Kind, type Subcategory } from './category.ts'
export { allNames } from './spoken.ts'

export const categories = [...clothes, ...outfit, ...daily, ...devices, ...leisure]
