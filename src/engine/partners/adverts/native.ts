/** The advert as the network would send it: a document that fits any size. */
const advert = `<!doctype html>
<style>
  * { margin: 0; box-sizing: border-box }
  body { display: flex; flex-wrap: wrap; align-content: center; align-items: center; gap: 2vmin 6vmin; height: 100vh;
    padding: 6vmin; overflow: hidden; background: linear-gradient(120deg, #fff3e2, #ffe0d0); color: #333;
    font: 13vmin/1.3 system-ui, sans-serif }
  img { height: 52vmin }
  b { font-size: 15vmin }
  p { color: #8a6d5c }
  small { position: fixed; right: 3vmin; bottom: 2vmin; color: #b59a8b; font-size: 9vmin }
</style>
<img src="/image/art/delivery-truck.webp" alt=""><div><b>顺路快送</b><p>下单当天送到家</p></div><small>广告</small>`

export function createNativeAdverts(isAvailable: () => boolean) {
  const loaded = new Map<string, HTMLIFrameElement>()
  let lastId = 0

  return {
    async loadNative({ width, height }: { width: number; height: number }) {
      if (!isAvailable()) return undefined
      const element = document.createElement('iframe')
      element.setAttribute('sandbox', '')
      element.style.cssText = `width: ${width}px; height: ${height}px; border: 0; border-radius: 6px`
      Object.assign(element, { title: '广告', srcdoc: advert })
      loaded.set(String(++lastId), element)
      return String(lastId)
    },
    showNative: (id: string, into: HTMLElement) => into.replaceChildren(...[loaded.get(id) ?? []].flat()),
    closeNative(id: string) {
      loaded.get(id)?.remove()
      loaded.delete(id)
    },
  }
}
