import { avatarAddress, codeAddress } from '../core/addresses.ts'
import { appSettings } from '../core/settings.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { unsavedSlice } from '../office.ts'

appSettings(
  {
    head: avatarAddress('deer', 20),
    name: '小鹿客服',
    wechat: 'xiaolu_kefu',
    qq: '800012345',
    isjump: 0,
    time: '9:00-21:00',
    serve: '客服周一至周日在线',
    referral: codeAddress('https://u.wechat.example/xiaolu_kefu'),
    referralCode: '添加客服微信，随时为您解答',
    landline: '400-000-1234',
  },
  'kefu',
)

/** The operator's account at the customer-service chat. Without a key the chat is closed. */
const chat = unsavedSlice('chat', () => ({ appkey: 'xiaolu-service', service_id: '1001' }))

export const customerService = endpoints({
  'services/index': ({ office }) => (chat(office).appkey ? ok(chat(office)) : refuse('客服功能暂未开启')),
})
