import { bannerAddress } from '../../core/addresses.ts'
import { design } from '../../core/designs.ts'
import { routes } from '../../shell/designs/routes.ts'

const round = { topl: 60, topr: 60, bottoml: 60, bottomr: 60 }

/** The two buttons below goods. */
const buttons = {
  margin: 20,
  ratebg_colorl: '#ff454d',
  ratebg_colorr: '#ff7a3d',
  ratecolor: '#ffffff',
  rateradius: round,
  sharebg_colorl: '#ffeeee',
  sharebg_colorr: '#ffeeee',
  sharecolor: '#ff454d',
  shareradius: round,
}

/** How the details of outside goods look: coupon, hints, buttons, and the adverts of each platform. */
design('details', () => [
  {
    moduleName: 'GoodsDetails',
    private: {
      coupon: 'one',
      upgrade: 'one',
      advert: {
        tb: [
          {
            imgurl: bannerAddress({
              title: '领券中心',
              subtitle: '先领券再下单，省上加省',
              button: '去看看',
              emoji: 'ticket',
              hue: 12,
              width: 1030,
              height: 240,
            }),
            route: routes.largeCoupons,
            iosswitch: 1,
          },
        ],
      },
      cardType: 1,
      radius: ['topl', 'topr', 'bottomr', 'bottoml'],
      imgh: 4.3,
      margin_top: 28,
      out_background: '#f7f7f7',
      share: 1,
      rate: 1,
      taokeys: 1,
      ...buttons,
    },
  },
])

/** How the details of the mall's goods look. */
design('malldetails', () => [
  { moduleName: 'MallDetails', private: { upgrade: 'one', shopbg_colorr: '#ffffff', ...buttons } },
])
