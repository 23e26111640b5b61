import { networkInterfaces } from 'node:os'

/** Whether a server that listens on this host can be reached from this machine only. */
export const isLocal = (host = '127.0.0.1') => /^(127\.|localhost$|::1$)/.test(host)

/** Prints the addresses for phones in the same network, unless the server listens on this machine only. */
export function tellPhones(url: string, host?: string) {
  if (isLocal(host)) return
  const { port } = new URL(url)
  const own = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => `http://${address}:${port}/`)
  console.log(`Phones in your network open ${own.join(' or ') || url}
Camera, location and shaking need https there: see README.md.`)
}
