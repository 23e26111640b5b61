import sharp from 'sharp'
import type { User } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { isFileName } from '../files.ts'
import { saveAfter, slice, slices, type Office } from '../office.ts'
import { uploadAddress } from './addresses.ts'
import { day, hour } from './calendar.ts'

const mostBytes = 10 * 1024 * 1024
/** A phone needs four bytes of memory for each pixel, however small the file is. */
const mostPixels = 40_000_000

/** The first bytes of each file type. The name of a file may be wrong. */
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

const sizeOf = (bytes: Uint8Array) =>
  sharp(bytes)
    .metadata()
    .catch(() => undefined)

/** Whether a picture can be read to its end. The first half of a file has a type and a size, too. */
const isWhole = (bytes: Uint8Array) =>
  sharp(bytes, { failOn: 'truncated' })
    .resize(16)
    .toBuffer()
    .then(
      () => true,
      () => false,
    )

/** Whether an address has the form of an uploaded file's. */
export function isUpload(address = ''): boolean {
  const root = uploadAddress('')
  return address.startsWith(root) && isFileName(address.slice(root.length))
}

const nameIn = (address: string) => address.slice(uploadAddress('').length)

export const openUpload = async ({ files }: Office, address = '') =>
  isUpload(address) ? files.open(nameIn(address)) : undefined

export async function readUpload(office: Office, address?: string): Promise<Uint8Array | undefined> {
  const file = await openUpload(office, address)
  return file && new Uint8Array(await file.arrayBuffer())
}

/** Whether a call names a file that was removed. A form may stay open for days before it is sent. */
export async function namesLostFile(office: Office, fields: Record<string, string>): Promise<boolean> {
  const named = Object.values(fields).flatMap((text) => text.split(/[,#"]+/).filter(isUpload))
  const files = await Promise.all(named.map((address) => openUpload(office, address)))
  return files.includes(undefined)
}

interface Upload {
  name: string
  uid: number
  /** Bytes. */
  size: number
  /** Milliseconds. */
  time: number
}

/** Files that may not be needed: the new ones, and those that a record has released. They are checked after a day. */
const loose = slice('uploads', () => ({ all: [] as Upload[] }))

/** How many bytes a user may upload in a day. */
const mostADay = 1_000_000_000

const isOver = (office: Office, { time }: Upload) => time <= office.now() - day * 1000

/** Registers a file before its upload. Returns false if the user has uploaded too much today. */
export function registerUpload(office: Office, { uid }: Pick<User, 'uid'>, name: string, size: number): boolean {
  const { all } = loose(office)
  const lately = all.filter((one) => one.uid === uid && !isOver(office, one))
  const fits = lately.reduce((sum, one) => sum + one.size, size) <= mostADay
  if (!fits) return false
  all.push({ name, uid, size, time: office.now() })
  // Written now: if the server is killed during the upload, the unfinished file is still removed later.
  office.keeper?.write(['uploads'])
  return true
}

/** Releases files that a record no longer needs. They are removed unless another record names them. */
export const letGo = (office: Office, ...addresses: string[]) =>
  void loose(office).all.push(
    ...addresses.filter(isUpload).map((address) => ({ name: nameIn(address), uid: 0, size: 0, time: 0 })),
  )

/** Removes the files that are older than a day and in no record: the user has never sent the form. */
export async function removeLoose(office: Office) {
  const over = loose(office).all.filter((one) => isOver(office, one))
  if (!over.length) return
  const named = new Set<string>()
  // Reads all slices: one is missing from `office.data` after it could not be written.
  for (const read of slices.values()) {
    const addresses = JSON.stringify(read(office)).matchAll(/upload\/data\/([\w/-]+\.\w+)/g)
    for (const [, name] of addresses) named.add(name)
    // Lets other requests run between the slices.
    await new Promise(setImmediate)
  }
  for (const { name } of over) if (!named.has(name)) await office.files.remove(name)
  await saveAfter(office, async () => {
    loose(office).all = loose(office).all.filter((one) => !over.includes(one))
  })
}

/** The uploaded pictures in a text with commas. */
export const uploadsIn = (text = '', most = 3) => text.split(',').filter(isUpload).slice(0, most)

export const uploads = endpoints({
  'upload_imgs/index': forUser(async ({ office, user, files }) => {
    if (files.length !== 1) return refuse('请选择一张图片')
    if (files[0].size > mostBytes) return refuse('图片不能超过10M')
    const bytes = new Uint8Array(await files[0].arrayBuffer())
    const type = pictureType(bytes)
    const size = type && (await sizeOf(bytes))
    if (!size) return refuse('仅支持jpg、png、gif和webp图片')
    if (size.width * size.height > mostPixels) return refuse('图片尺寸过大，请裁剪后再上传')
    if (!(await isWhole(bytes))) return refuse('图片已损坏，请重新选择')

    const name = `${crypto.randomUUID()}.${type}`
    if (!registerUpload(office, user, name, bytes.length)) return refuse('今日上传过多，请明天再试')
    await office.files.write(name, bytes)
    return ok(uploadAddress(name), '上传成功')
  }),
})

/** Removes needless files every hour. */
export const keepTidy = (office: Office) =>
  void setInterval(
    () => void removeLoose(office).catch((failure) => office.report('uploads', failure)),
    hour * 1000,
  ).unref()
