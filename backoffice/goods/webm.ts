/*
 * A lossy WebP picture is a key frame of a VP8 video. So a video is made of pictures by putting them one after the
 * other into a WebM file, and nothing has to be installed that can encode videos.
 */

type Content = Buffer | Buffer[]

/** Every size takes eight bytes, so that all positions are known beforehand. */
function size(length: number) {
  const bytes = Buffer.alloc(8)
  bytes.writeBigUInt64BE(BigInt(length) | (1n << 56n))
  return bytes
}

function element(id: number, content: Content): Buffer {
  const body = Array.isArray(content) ? Buffer.concat(content) : content
  return Buffer.concat([Buffer.from(id.toString(16), 'hex'), size(body.length), body])
}

const number = (id: number, value: number) => {
  const bytes = Buffer.alloc(4)
  bytes.writeUInt32BE(value)
  return element(id, bytes)
}

const text = (id: number, value: string) => element(id, Buffer.from(value))

function float(id: number, value: number) {
  const bytes = Buffer.alloc(8)
  bytes.writeDoubleBE(value)
  return element(id, bytes)
}

const headerOfPicture = 20

/** The frame in a WebP file, without the file's header. */
function frameOf(picture: Buffer): Buffer {
  if (picture.toString('latin1', 12, 16) !== 'VP8 ')
    throw new Error('Only lossy pictures without transparency are frames')
  return picture.subarray(headerOfPicture, headerOfPicture + picture.readUInt32LE(16))
}

const track = 1
const keyFrame = 0x80

function block(picture: Buffer, time: number): Buffer {
  const head = Buffer.from([0x80 | track, time >> 8, time & 0xff, keyFrame])
  return element(0xa3, [head, frameOf(picture)])
}

/** A silent video of at most half a minute. `every` is the time from one picture to the next, in milliseconds. */
export function webm(
  pictures: Buffer[],
  { width, height, every }: { width: number; height: number; every: number },
): Buffer {
  const head = element(0x1a45dfa3, [
    number(0x4286, 1),
    number(0x42f7, 1),
    number(0x42f2, 4),
    number(0x42f3, 8),
    text(0x4282, 'webm'),
    number(0x4287, 2),
    number(0x4285, 2),
  ])
  const info = element(0x1549a966, [
    number(0x2ad7b1, 1_000_000),
    float(0x4489, pictures.length * every),
    text(0x4d80, 'backoffice'),
    text(0x5741, 'backoffice'),
  ])
  const tracks = element(0x1654ae6b, [
    element(0xae, [
      number(0xd7, track),
      number(0x73c5, track),
      number(0x83, 1),
      text(0x86, 'V_VP8'),
      element(0xe0, [number(0xb0, width), number(0xba, height)]),
    ]),
  ])
  const cue = (position: number) =>
    element(0x1c53bb6b, element(0xbb, [number(0xb3, 0), element(0xb7, [number(0xf7, track), number(0xf1, position)])]))
  const beforeCluster = info.length + tracks.length + cue(0).length
  const cluster = element(0x1f43b675, [
    number(0xe7, 0),
    ...pictures.map((picture, index) => block(picture, index * every)),
  ])
  return Buffer.concat([head, element(0x18538067, [info, tracks, cue(beforeCluster), cluster])])
}
