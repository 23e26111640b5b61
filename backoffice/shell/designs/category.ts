import type { PageModule } from '../../core/designs.ts'
import { card, goodsList, special } from './parts.ts'

const red = '#ff454d'

/** One design for all category pages: what they show belongs to the category. */
export const project: PageModule[] = [
  { moduleName: 'class', public: card(), private: {} },
  { moduleName: 'banner', public: card(), private: {} },
  {
    moduleName: 'Goodsgroom',
    public: card(),
    private: {
      ...{ topshow: 1, toptitle: '大家都在买', toptitlecolor: '#333333', iconurl: 'pic/static/icon/fire.webp' },
      ...{ titlecolor: '#333333', pricecolor: red, couponcolor: red },
      ...special('tb', 'hotGoods'),
    },
  },
  goodsList(special('tb', 'hot')),
]
