/** An address as people read it. */
export function decoded(address: string): string {
  try {
    return decodeURIComponent(address)
  } catch {
    return address
  }
}

/** Whether an address leads to a page of the web, and doesn't run or open anything on the phone. */
export const isWeb = (address: string) =>
  URL.canParse(address, location.href) && /^https?:$/.test(new URL(address, location.href).protocol)
