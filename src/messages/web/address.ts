/** Decodes the special characters of an address. A damaged address is returned as it is. */
export function decoded(address: string): string {
  try {
    return decodeURIComponent(address)
  } catch {
    return address
  }
}

/** False for addresses that would run a script or open another app. */
export const isWeb = (address: string) =>
  URL.canParse(address, location.href) && /^https?:$/.test(new URL(address, location.href).protocol)
