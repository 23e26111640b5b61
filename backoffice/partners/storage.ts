import { uploadAddress } from '../core/addresses.ts'
import { ticketsFor } from '../core/tickets.ts'
import { mayBring } from '../core/uploads.ts'
import { isFileName } from '../files.ts'
import type { Office } from '../office.ts'

interface Grant {
  uid: number
  bucket: string
  /** What the names of the files begin with. */
  prefix: string
  /** How many bytes one of them may have. */
  largest: number
}

const grants = ticketsFor<Grant>('storage', 30)

/** Lets a phone put files into a bucket for a while, under names that begin with `prefix`. */
export const storageCredentials = (office: Office, grant: Grant) => grants.issue(office, grant)

/** Keeps a file and says where, or nothing when the credentials don't allow it: then none of it is read. */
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
  // What lies there stays: it may be somebody else's whose prefix begins in the same way.
  if ((await office.files.open(name)) || !mayBring(office, grant, name, file.size)) return
  await office.files.write(name, file.stream())
  return uploadAddress(name)
}
