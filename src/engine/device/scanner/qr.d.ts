/** What the scanner takes of this package: a reader that is used like the browser's own. */
declare module 'qr/decode.js' {
  export class BarcodeDetector {
    constructor(options: { formats: ['qr_code'] })
    detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]>
  }
}
