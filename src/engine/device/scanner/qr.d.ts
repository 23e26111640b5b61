/** The package has no types for this part. It has the same interface as the browser's own `BarcodeDetector`. */
declare module 'qr/decode.js' {
  export class BarcodeDetector {
    constructor(options: { formats: ['qr_code'] })
    detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]>
  }
}
