interface BarcodeReader {
  detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]>
}

type WithReader = typeof globalThis & { BarcodeDetector?: new (options: { formats: ['qr_code'] }) => BarcodeReader }

/** Reads QR codes with the browser's own reader. If the browser has none, one is loaded. */
export async function createReader() {
  const BarcodeDetector = (globalThis as WithReader).BarcodeDetector ?? (await import('qr/decode.js')).BarcodeDetector
  const reader = new BarcodeDetector({ formats: ['qr_code'] })
  return async (source: ImageBitmapSource): Promise<string | undefined> => {
    const codes = await reader.detect(source).catch(() => [])
    return codes[0]?.rawValue
  }
}
