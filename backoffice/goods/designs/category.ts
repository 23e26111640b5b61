import { iconAddress } from '../../core/addresses.ts'
import { design } from '../../core/designs.ts'
import { card, goodsList, special } from '../../shell/designs/parts.ts'

const red = '#ff454d'

/** One design for all category pages: what they show belongs to the category. */
design('project', () => [
  { moduleName: 'class', public: card(), private: {} },
  { moduleName: 'banner', public: card(), private: {} },
  {
    moduleName: 'Goodsgroom',
    public: card(),
    private: {
      topshow: 1,
      toptitle: '大家都在买',
      toptitlecolor: '#333333',
      iconurl: iconAddress('fire'),
      titlecolor: '#333333',
      pricecolor: red,
      couponcolor: red,
      ...special('tb', 'hotGoods'),
    },
  },
  goodsList(special('tb', 'hot')),
])
