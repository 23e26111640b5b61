import { engine, H } from '@/engine/page'
import { uid, type Value } from './globals'
import { pelDoajaxRequestVux } from './request'
import { pelDoisLoginOpenVux } from './session'

/** Opens a chat with the operator's customer service. */
export async function pelDomaster_serviesVux() {
  if (!uid()) return void pelDoisLoginOpenVux()
  const reply = await pelDoajaxRequestVux<{ appkey: string; service_id: Value }>('services/index', 'GET')
  if (!reply) return
  if (reply.code === 0) return H.toast('客服功能暂未开启')
  await pelDoinitMeiQiaVux(reply.data.appkey, reply.data.service_id)
}

/** Opens a chat with the customer service of a shop. */
export async function pelDoinitMeiQiaVux(app_key: string, service_id: Value) {
  const { chat } = engine.partners
  if (!(await chat.init(app_key))) return H.toast('该店铺暂未设置客服')
  chat.setTitleColor('#333333')
  chat.show({ agentId: String(service_id), rule: 'none', customer: uid() })
}

/** Opens a chat in the QQ app. */
export async function openQqChat(qq: Value) {
  // Only digits may get into the link: other characters could change what it does.
  const number = String(qq).replace(/\D/g, '')
  const { apps, facts } = engine.device
  const { ok } = await apps.open(
    facts.systemType === 'ios'
      ? `mqq://im/chat?chat_type=wpa&version=1&src_type=web&uin=${number}`
      : `mqqwpa://im/chat?chat_type=wpa&uin=${number}`,
  )
  if (!ok) H.toast('您还未安装QQ')
}
