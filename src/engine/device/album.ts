import { isAllowed } from './permissions'
import { isRealPhone } from './real-phone'
import type { Album, Files, Permissions } from './types'

export const albumFolder = 'album'

/** Saves a file as a download. On a real phone a browser can't write to the album. */
function downloadFile(url: string, name: string) {
  const link = document.createElement('a')
  Object.assign(link, { href: url, download: name })
  link.click()
}

export function createAlbum(files: Files, permissions: Permissions): Album {
  return {
    async save(path) {
      if (!(await isAllowed(permissions, 'storage'))) return { ok: false, code: 4, msg: '没有访问相册的权限' }
      const data = files.blob(path)
      if (!data) return { ok: false, code: 0, msg: '文件不存在' }
      const name = `${Date.now()}-${path.split('/').at(-1)}`
      files.write(`${albumFolder}/${name}`, data)
      if (isRealPhone()) downloadFile(files.url(`${albumFolder}/${name}`), name)
      return { ok: true }
    },
  }
}
