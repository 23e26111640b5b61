const names = ['close', 'relation_id', 'special_id']

/**
 * Recognises the address to which Taobao leads at the end of an authorisation, and whether the window should close
 * then. Any web page could use such an address, so the ids in it aren't trusted: they come from the server.
 */
export function channelEnd(address: string): { closes: boolean } | undefined {
  const query = URL.canParse(address) ? new URL(address).searchParams : undefined
  return query && names.every((name) => query.has(name)) ? { closes: query.get('close') === '1' } : undefined
}
