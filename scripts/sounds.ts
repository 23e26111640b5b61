/** Makes the app's sounds: `npx tsx scripts/sounds.ts`. */
import { mkdirSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { Mp3Encoder } from '@breezystack/lamejs'

const folder = fileURLToPath(new URL('../assets/res/', import.meta.url))
const rate = 22_050

/** The amplitude from −1 to 1 at a time in seconds. */
type Sound = (time: number) => number

const samples = (sound: Sound, seconds: number) =>
  Int16Array.from({ length: seconds * rate }, (_, i) => Math.max(-1, Math.min(1, sound(i / rate))) * 32_000)

/** The sound of a small bell that is struck at `at` seconds. */
const bell =
  (pitch: number, at: number, fade = 7): Sound =>
  (time) => {
    if (time < at) return 0
    const wave = (overtone: number) => Math.sin(2 * Math.PI * pitch * overtone * (time - at))
    return (wave(1) + 0.4 * wave(2) + 0.2 * wave(5.4)) * Math.exp(-fade * (time - at))
  }

const together =
  (sounds: Sound[], loudness: number): Sound =>
  (time) =>
    loudness * sounds.reduce((sum, sound) => sum + sound(time), 0)

/** Coins in a box: many short bells at irregular times. */
const coins = Array.from({ length: 22 }, (_, i) =>
  bell(2300 + ((i * 977) % 2900), i * 0.032 + ((i * 7) % 5) * 0.004, 38),
)

function wav(data: Int16Array): Buffer {
  const head = Buffer.alloc(44)
  head.write('RIFF')
  head.writeUInt32LE(36 + data.byteLength, 4)
  head.write('WAVEfmt ', 8)
  head.writeUInt32LE(16, 16)
  head.writeUInt16LE(1, 20)
  head.writeUInt16LE(1, 22)
  head.writeUInt32LE(rate, 24)
  head.writeUInt32LE(rate * 2, 28)
  head.writeUInt16LE(2, 32)
  head.writeUInt16LE(16, 34)
  head.write('data', 36)
  head.writeUInt32LE(data.byteLength, 40)
  return Buffer.concat([head, Buffer.from(data.buffer)])
}

function mp3(data: Int16Array): Buffer {
  const encoder = new Mp3Encoder(1, rate, 32)
  return Buffer.concat([encoder.encodeBuffer(data), encoder.flush()].map((part) => new Uint8Array(part)))
}

/** The names of the sounds. Each kind of message has its own melody of three notes. */
const names = `one two three four five six seven eight nine ten
  eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen`.split(/\s+/)
const scale = [523, 587, 659, 784, 880, 1047, 1175]
const melody = (n: number) =>
  [n, n * 3 + 2, n * 5 + 4].map((step, i) => bell(scale[step % scale.length] * (n < 9 ? 1 : 1.5), i * 0.13))

mkdirSync(`${folder}voice`, { recursive: true })
writeFileSync(`${folder}voice/yaoyiyao.wav`, wav(samples(together(coins, 0.3), 0.85)))
names.forEach((name, n) => writeFileSync(`${folder}${name}.mp3`, mp3(samples(together(melody(n), 0.35), 0.9))))
