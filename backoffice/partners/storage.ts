import { uploadAddress } from '../core/addresses.ts'
import { ticketsFor } from '../core/tickets.ts'
import { isFileName } from '../files.ts'
import type { Office } from '../office.ts'

interface Grant {
  bucket: string
  /** What the names of the files begin with. */
  prefix: string
}

const grants = ticketsFor<Grant>('storage', 30)

/** Lets a phone put files into a bucket for a while, under names that begin with `prefix`. */
export const storageCredentials = (office: Office, grant: Grant) => grants.issue(office, grant)

/** Keeps a file and says where, or nothing when the credentials don't allow it. */
export async function store(office: Office, credentials: string, bucket: string, key: string, file: File) {
  const grant = grants.read(office, credentials)
  const name = `${bucket}/${key}`
  if (!grant || grant.bucket !== bucket || !key.startsWith(grant.prefix) || !isFileName(name)) return
  // What lies there stays: it may be somebody else's whose prefix begins in the same way.
  if (await office.files.read(name)) return
  await office.files.write(name, new Uint8Array(await file.arrayBuffer()))
  return uploadAddress(name)
}
