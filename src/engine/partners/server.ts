import type { PhoneContext } from '../phone/world'

/** Calls the partners' servers. A failed call throws an error with a message for the user. */
export interface PartnerServer {
  get<T>(path: string, query: Record<string, string>): Promise<T>
  post<T>(path: string, body: object): Promise<T>
  address(path: string, query?: Record<string, string>): URL
}

export function createServer({ siteUrl, online }: Pick<PhoneContext, 'siteUrl' | 'online'>): PartnerServer {
  function address(path: string, query: Record<string, string> = {}) {
    const url = new URL(`partners/${path}`, siteUrl)
    for (const [name, value] of Object.entries(query)) url.searchParams.set(name, value)
    return url
  }

  async function ask<T>(url: URL, request?: RequestInit): Promise<T> {
    const reply = online() && (await fetch(url, request).catch(() => undefined))
    if (!reply) throw new Error('网络连接失败，请稍后重试')
    const answer = await reply.json().catch(() => ({}))
    if (!reply.ok) throw new Error(answer.error ?? '服务暂不可用')
    return answer
  }

  return {
    address,
    get: (path, query) => ask(address(path, query)),
    post: (path, body) =>
      ask(
        address(path),
        body instanceof FormData
          ? { method: 'POST', body }
          : { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) },
      ),
  }
}
