import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { isFileName } from '../files.ts'
import type { Office } from '../office.ts'
import { uploadAddress } from './addresses.ts'

const mostBytes = 10 * 1024 * 1024

/** How the files of each type begin, whatever their name says. */
const signatures: [type: string, begins: RegExp][] = [
  ['jpg', /^\xff\xd8\xff/],
  ['png', /^\x89PNG\r\n\x1a\n/],
  ['gif', /^GIF8[79]a/],
  ['webp', /^RIFF[^]{4}WEBP/],
]

const pictureType = (bytes: Uint8Array) => {
  const start = Buffer.from(bytes.subarray(0, 16)).toString('latin1')
  return signatures.find(([, begins]) => begins.test(start))?.[0]
}

/** Whether an address is that of a picture which was handed in here. */
export function isUpload(address = ''): boolean {
  const root = uploadAddress('')
  return address.startsWith(root) && isFileName(address.slice(root.length))
}

export const readUpload = async ({ files }: Office, address = '') =>
  isUpload(address) ? files.read(address.slice(uploadAddress('').length)) : undefined

/** The uploaded pictures that a text names, separated by commas. */
export const uploadsIn = (text = '', most = 3) => text.split(',').filter(isUpload).slice(0, most)

export const uploads = endpoints({
  'upload_imgs/index': forUser(async ({ office, files }) => {
    if (files.length !== 1) return refuse('请选择一张图片')
    if (files[0].size > mostBytes) return refuse('图片不能超过10M')
    const bytes = new Uint8Array(await files[0].arrayBuffer())
    const type = pictureType(bytes)
    if (!type) return refuse('仅支持jpg、png、gif和webp图片')

    const name = `${crypto.randomUUID()}.${type}`
    await office.files.write(name, bytes)
    return ok(uploadAddress(name), '上传成功')
  }),
})
