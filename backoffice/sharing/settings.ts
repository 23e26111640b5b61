import { appSettings } from '../core/settings.ts'

appSettings({ shareApp: 1, customurl: '' }, 'share')

const miniProgram = 'gh_5f2c1d7a90b3'

/** The goods page of the mini program, and the card that is shared if there are no goods. */
appSettings(
  {
    applet: 1,
    id: miniProgram,
    url: 'pages/index/index',
    title: '小鹿返利，领券购物再拿返利',
    img: '/image/icon/app.png',
  },
  'xiao',
)

appSettings({ original_id: miniProgram })
appSettings({ hasWechat: 1 }, 'base')
