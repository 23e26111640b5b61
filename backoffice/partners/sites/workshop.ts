import { html } from 'hono/html'
import { bannerAddress, iconAddress } from '../../core/addresses.ts'
import { catalogue } from '../../goods/catalogue.ts'
import { partnerPage } from '../page.ts'
import { banner } from './pages.ts'

/* A page for developers, with a button for each function that web pages can call in the app. */

type AppCall = [text: string, call: string, fields?: Record<string, unknown>]

function appCalls(site: string): Record<string, AppCall[]> {
  const goods = catalogue.find(({ type }) => type === 'pdd')!
  const poster = site + bannerAddress({ title: '好友专享', emoji: 'wrapped-gift', hue: 18, width: 600, height: 900 })
  const pictures = ['wrapped-gift', 'red-envelope', 'party-popper'].map((name) => site + iconAddress(name))
  return {
    打开页面: [
      ['新窗口', 'openNewWin', { name: 'fuel', url: `${site}partners/fuel`, color: '#e9f8f0', title: '顺路加油' }],
      ['商品详情', 'goodsDetails', { type: goods.type, goodsId: goods.id }],
      ['淘宝页面', 'webOpenBaichuanUrl', { url: `${site}partners/shop/activity/20150318020002192` }],
      ['登录', 'openLogin'],
      ['消息', 'openNews'],
      ['关于我们', 'openAboutUs'],
      ['热销榜', 'openSectionGoods'],
      ['自定义页', 'openAdcustom'],
      ['扫一扫', 'saoyisao'],
      ['返回网页', 'backTo'],
    ],
    用户: [
      ['登录状态', 'loginState'],
      ['用户信息', 'loginUserinfo'],
      ['通知应用', 'getUserInfo'],
      ['当前位置', 'location'],
    ],
    提示和复制: [
      ['提示', 'toastPrompt', { title: '来自网页的提示' }],
      ['加载中', 'openLoading', { title: '正在准备', time: 1500 }],
      ['结束加载', 'closeLoading'],
      ['复制文字', 'copy', { content: '网页里的文字' }],
      ['一键复制', 'webCopy'],
    ],
    图片和分享: [
      ['保存图片', 'saveMap', { img: poster }],
      ['查看图片', 'previewMap', { img: pictures }],
      ['分享到微信', 'webShareImg', { type: 'wxFriend', img: poster }],
      ['分享图片', 'ShareFriend', { img: poster }],
      ['分享链接', 'pullShare', { title: '顺路加油', text: '加油立减', url: `${site}partners/fuel`, img: pictures[0] }],
      ['分享海报', 'likeShare', { url: poster }],
    ],
    其他应用: [
      ['QQ客服', 'rouseQQ', { qq: '800012345' }],
      ['微信小程序', 'rouseWechat', { userName: 'pages/index/index' }],
      ['打开微信', 'rouseWX'],
    ],
  }
}

const button = ([text, call, fields = {}]: AppCall) =>
  html`<button onclick="app('${call}', ${JSON.stringify(fields)})">${text}</button> `

/** The same page at a host that the app doesn't trust. All names that end in "localhost" are this machine. */
const elsewhere = (address: string) => address.replace(/\/\/[^:/]+/, '//strangers.localhost')

export function workshop(address: string) {
  const site = new URL('/', address).href
  return partnerPage(
    '网页能力',
    html`<style>
        section button {
          margin: 10px 4px 0 0;
          padding: 6px 14px;
        }
      </style>
      ${banner({ title: '网页能力', slogan: '点一点，看看应用能为网页做什么', picture: 'electric-plug', colors: '#455a75, #6f86a6' })}
      ${Object.entries(appCalls(site)).map(
        ([title, group]) =>
          html`<section>
            <h2>${title}</h2>
            ${group.map(button)}
          </section>`,
      )}
      <section>
        <h2>支付</h2>
        <a href="/partners/fuel"><button>支付宝：加油</button></a>
      </section>
      <section>
        <h2>陌生网站</h2>
        <small>同一个页面放在别的网站上，点了什么也不会发生。</small><br />
        <a href="${elsewhere(address)}"><button>去看看</button></a>
      </section>`,
  )
}
