import type { Device } from '../device/types'
import type { Ground } from '../phone/world'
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
  ground: Ground,
  { files, clipboard, location, notices }: Pick<Device, 'files' | 'clipboard' | 'location' | 'notices'>,
): PhonePartners {
  const server = createServer(ground)
  const accounts = createAccounts(ground, server)
  const share = createSharing(ground, files)
  return {
    payment: createPayment(ground, server),
    wechat: createWechat(ground, accounts, share),
    qq: createQq(ground, accounts, share),
    weibo: createWeibo(ground, share),
    taobao: createTaobao(ground, accounts, server),
    carrier: createCarrier(ground, server),
    push: createPush(ground, server, clipboard, notices),
    adverts: createAdverts(ground),
    maps: createMaps(ground, location),
    chat: createChat(ground),
    messenger: createMessenger(ground, server),
    livePlayer: createLivePlayer(ground),
    livePusher: createLivePusher(ground),
    updates: createUpdates(ground),
    storage: createObjectStorage(server, files, ground.online),
  }
}
