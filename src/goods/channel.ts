const names = ['close', 'relation_id', 'special_id']

/**
 * Whether an address is that at which Taobao ends an authorisation, and whether the window closes there. Any page can say
 * that it stands at this address: the ids in it are the server's to tell.
 */
export function channelEnd(address: string): { closes: boolean } | undefined {
  const query = URL.canParse(address) ? new URL(address).searchParams : undefined
  return query && names.every((name) => query.has(name)) ? { closes: query.get('close') === '1' } : undefined
}
