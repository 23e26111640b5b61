import { networkInterfaces } from 'node:os'

/** Whether this machine alone reaches a server that listens there. */
export const isLocal = (host = '127.0.0.1') => /^(127\.|localhost$|::1$)/.test(host)

/** What to type on a phone in the same network, told for people; nothing when phones can't reach the server at `url`. */
export function tellPhones(url: string, host?: string) {
  if (isLocal(host)) return
  const { port } = new URL(url)
  const own = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => `http://${address}:${port}/`)
  console.log(`Phones in your network open ${own.join(' or ') || url}
There they have neither camera nor location: browsers give them to https only.`)
}
