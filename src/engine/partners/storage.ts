import type { Files } from '../device/types'
import type { PartnerServer } from './server'
import type { ObjectStorage } from './types'

type Watch = Pick<Parameters<ObjectStorage['upload']>[0], 'onProgress' | 'signal'>

/** Uploads a file. Uses `XMLHttpRequest`, as `fetch` doesn't report the progress of an upload. */
const send = (address: URL, credentials: string, file: Blob, { onProgress, signal }: Watch) =>
  new Promise<{ url?: string }>((resolve) => {
    const request = new XMLHttpRequest()
    request.responseType = 'json'
    request.upload.onprogress = ({ loaded, total }) => onProgress?.(loaded, total)
    request.onloadend = () => resolve(request.status === 200 ? request.response : {})
    signal?.addEventListener('abort', () => request.abort())
    request.open('POST', address)
    request.setRequestHeader('authorization', credentials)
    request.send(file)
  })

export const createObjectStorage = (server: PartnerServer, files: Files, online: () => boolean): ObjectStorage => ({
  async upload({ credentials, bucket, key, path, ...watch }) {
    const file = files.blob(path)
    if (!file || !online()) return { ok: false, url: '' }
    const { url = '' } = await send(server.address('storage', { bucket, key }), credentials, file, watch)
    return { ok: url !== '', url }
  },
})
