interface BarcodeReader {
  detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]>
}

type WithReader = typeof globalThis & { BarcodeDetector?: new (options: { formats: string[] }) => BarcodeReader }

/** The browser's own reader of codes; some browsers have none. */
export function createReader() {
  const { BarcodeDetector } = globalThis as WithReader
  if (!BarcodeDetector) return
  const reader = new BarcodeDetector({ formats: ['qr_code'] })
  return async (source: ImageBitmapSource): Promise<string | undefined> => {
    const codes = await reader.detect(source).catch(() => [])
    return codes[0]?.rawValue
  }
}
