import type { RouteRecord, Value } from '@/core'
import type { MessageKindRecord } from './notices/messages'
import type { WebParam } from './web/param'

declare module '@/engine/page' {
  interface PageParams {
    'Common/win-outTopic': { url?: string; title?: string; color?: string }
    'activity/eleme': None
    'activity/fliggy': None
    'activity/kou-bei': None
    'activity/win-tuanyou': { type: string; title?: string; urlType?: string; styleObject?: Record<string, string> }
    'index/url': WebParam
    'index/url-frame': WebParam
    /** `design` is the name of the page design that has the advert. */
    'layer/adlayer': { img: string; route?: RouteRecord | ''; design: string }
    'layer/open-push': None
    /** `type` 1 offers new files for the installed app. Otherwise a whole package is offered. */
    'layer/upgrade': { type?: Value; content?: string; version?: string }
    'user/official-inform-frame': { type?: string }
    'user/official-inform-win': { type?: string }
    'user/push-details-frame': PageParams['user/push-details-win']
    'user/push-details-two-frame': PageParams['user/push-details-win']
    'user/push-details-win': { data?: Pick<MessageKindRecord, 'id' | 'name'> }
    'user/push-log-frame': None
    'user/push-log-win': None
  }
  interface Events {
    /** A list of messages was loaded, which marks its messages as read. */
    listChange: undefined
    notificationinform: { key: 'yes' }
    getUserInfo: { key1: string; key2: string }
  }
}
