import manifest from '../../../config/manifest.json'
import type { PhoneContext } from '../phone/world'
import PermissionSettings from './PermissionSettings.vue'
import type { PermissionName, Permissions } from './types'

const questions: Record<PermissionName, [what: string, why: string]> = {
  storage: ['访问您的照片和文件', '用于保存图片、视频和上传图片'],
  camera: ['使用您的相机', '用于扫码、拍照和直播'],
  location: ['访问您的位置信息', '用于查找附近的商家'],
  microphone: ['使用您的麦克风', '用于直播和录制视频'],
  'phone-r': ['读取手机状态', '用于识别设备，保障账号安全'],
  tracking: ['跟踪您在其他应用中的活动', '用于为您推荐更合适的商品'],
  notification: ['给您发送通知', '通知可能包括提醒、声音和图标标记'],
}

export function createPermissions({ chrome, settings }: Pick<PhoneContext, 'chrome' | 'settings'>): Permissions {
  const asking = new Map<PermissionName, Promise<void>>()
  let lastQuestion = Promise.resolve()

  const query = (name: PermissionName) => [
    { name, granted: settings.permissions[name] === 'granted', isRefused: settings.permissions[name] === 'refused' },
  ]

  async function answer(name: PermissionName) {
    if (settings.permission !== 'ask') return settings.permission
    const [what, why] = questions[name]
    const button = await chrome.confirm({
      title: `“${manifest.name}”想${what}`,
      msg: why,
      buttons: ['不允许', '允许'],
    })
    return button === 1 ? 'granted' : 'refused'
  }

  /** Asks one question at a time, and each question only once. */
  function ask(name: PermissionName) {
    const question = lastQuestion.then(async () => {
      settings.permissions[name] = await answer(name)
      asking.delete(name)
    })
    lastQuestion = question
    asking.set(name, question)
    return question
  }

  return {
    query,
    async request(name) {
      if (settings.permissions[name] === 'ask') await (asking.get(name) ?? ask(name))
      return query(name)
    },
    openSettings(name) {
      const [what, why] = questions[name]
      return chrome.present(PermissionSettings, { name, what, why }, undefined)
    },
  }
}

/** Whether the user allows something. Asks them if they haven't answered yet. */
export const isAllowed = async (permissions: Permissions, name: PermissionName) =>
  (await permissions.request(name)).every(({ granted }) => granted)
