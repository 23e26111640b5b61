import type { Device } from '../device/types'
import type { PhoneContext } from '../phone/world'
import { createAccounts } from './accounts'
import { createAdverts } from './adverts'
import { createCarrier } from './carrier'
import { createChat } from './chat'
import { createLivePlayer, createLivePusher } from './live'
import { createMaps } from './maps'
import { createMessenger } from './messenger'
import { createPayment } from './payment'
import { createPush, type PhonePush } from './push'
import { createQq } from './qq'
import { createServer } from './server'
import { createSharing } from './sharing'
import { createObjectStorage } from './storage'
import { createTaobao } from './taobao'
import type { Partners } from './types'
import { createUpdates } from './updates'
import { createWechat } from './wechat'
import { createWeibo } from './weibo'

/** The partners as the phone itself sees them. Pages see only `Partners`. */
export interface PhonePartners extends Partners {
  push: PhonePush
}

export function createPartners(
  context: PhoneContext,
  { files, clipboard, location, notices }: Pick<Device, 'files' | 'clipboard' | 'location' | 'notices'>,
): PhonePartners {
  const server = createServer(context)
  const accounts = createAccounts(context, server)
  const share = createSharing(context, files)
  return {
    payment: createPayment(context, server),
    wechat: createWechat(context, accounts, share),
    qq: createQq(context, accounts, share),
    weibo: createWeibo(context, share),
    taobao: createTaobao(context, accounts, server),
    carrier: createCarrier(context, server),
    push: createPush(context, server, clipboard, notices),
    adverts: createAdverts(context),
    maps: createMaps(context, location),
    chat: createChat(context),
    messenger: createMessenger(context, server),
    livePlayer: createLivePlayer(context),
    livePusher: createLivePusher(context),
    updates: createUpdates(context),
    storage: createObjectStorage(server, files, context.online),
  }
}
