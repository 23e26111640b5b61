import { uploadAddress } from '../core/addresses.ts'
import { ticketsFor } from '../core/tickets.ts'
import { registerUpload } from '../core/uploads.ts'
import { isFileName } from '../files.ts'
import type { Office } from '../office.ts'

interface Grant {
  uid: number
  bucket: string
  /** The begin of the allowed file names. */
  prefix: string
  /** The largest allowed file, in bytes. */
  largest: number
}

const grants = ticketsFor<Grant>('storage', 30)

/** Makes credentials with which a phone can upload files for some time. */
export const storageCredentials = (office: Office, grant: Grant) => grants.issue(office, grant)

/** Stores a file and returns its address; `undefined` if the credentials don't allow it. Then the file isn't read. */
export async function store(
  office: Office,
  credentials: string,
  { bucket, key }: Record<'bucket' | 'key', string>,
  file: Pick<Blob, 'size' | 'stream'>,
) {
  const grant = grants.read(office, credentials)
  const name = `${bucket}/${key}`
  if (!grant || grant.bucket !== bucket || !key.startsWith(grant.prefix) || !isFileName(name)) return
  if (!(file.size <= grant.largest)) return
  // Never replaces a file: with a similar prefix, it may be another user's.
  if ((await office.files.open(name)) || !registerUpload(office, grant, name, file.size)) return
  await office.files.write(name, file.stream())
  return uploadAddress(name)
}
