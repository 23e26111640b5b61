import type { Endpoints } from '../endpoints.ts'

/** Goods under one heading: sales, brands, rankings, coupons, topics of the operator. */
export const specials: Endpoints[] = []
