import { pelDoajaxRequestVux, pelDohtmldecodeVux } from '@/core'
import { engine } from '@/engine/page'

interface Agreement {
  /** HTML. In the server's text `{SERVICE}` and `{PRIVACY}` are replaced by the titles. */
  content: string
  /** The title of the user agreement. */
  service?: string
  /** The title of the privacy policy. */
  privacy?: string
}

/** The text until the server has answered. */
export function defaultAgreement(): Agreement {
  const app = `『${engine.device.facts.appName}』`
  return {
    content:
      `&nbsp;&nbsp;&nbsp;&nbsp;我们的使命是帮您用更少的钱买到合适的商品，为此我们不断挖掘高性价比的商品。在您注册成为${app}用户的过程中，` +
      `您需要完成${app}平台的注册流程并通过点击同意的形式在线签署。${app}在此特别提醒，请您务必审阅阅读签署协议的全部条款，` +
      `充分理解条款内容后点击『同意』。我们将尽全力保障你个人的隐私和信息安全。`,
  }
}

const titleMarkup = (title?: string) => (title ? `<span style="color: #ff454d">《${title}》</span>` : '')

export async function pelDogetAgreementVux(): Promise<Agreement | undefined> {
  const reply = await pelDoajaxRequestVux<{ protocol?: Agreement }>('help/content', 'GET')
  const protocol = reply?.code === 1 ? reply.data.protocol : undefined
  if (!protocol) return undefined
  const { content, service, privacy } = protocol
  const text = pelDohtmldecodeVux(content)
    .replace('{SERVICE}', titleMarkup(service))
    .replace('{PRIVACY}', titleMarkup(privacy))
  return { content: text, service, privacy }
}
