// Raw DEFLATE, read bit by bit into an output whose size is known: nothing it reads can make the
// memory grow.

export class InflateError extends Error {}

const MAX_CODE_LENGTH = 15
const END_OF_BLOCK = 256

export interface HuffmanTable {
  /** How many codes have each length. */
  counts: Uint16Array
  /** By length of their code, then by value. */
  symbols: number[]
}

export function buildHuffmanTable(lengths: ArrayLike<number>): HuffmanTable {
  const counts = new Uint16Array(MAX_CODE_LENGTH + 1)
  for (const length of Array.from(lengths)) if (length > 0) counts[length]! += 1
  let left = 1
  for (let length = 1; length <= MAX_CODE_LENGTH; length++) {
    left = left * 2 - counts[length]!
    if (left < 0) throw new InflateError('Huffman kodu geçersiz')
  }
  const symbols = Array.from(lengths, (_, symbol) => symbol)
    .filter((symbol) => lengths[symbol]! > 0)
    .sort((a, b) => lengths[a]! - lengths[b]! || a - b)
  return { counts, symbols }
}

const repeated = (value: number, times: number) => new Array<number>(times).fill(value)

const fixedCodes = buildHuffmanTable([
  ...repeated(8, 144),
  ...repeated(9, 112),
  ...repeated(7, 24),
  ...repeated(8, 8),
])
const fixedDistances = buildHuffmanTable(repeated(5, 30))

const codeLengthOrder = [16, 17, 18, 0, 8, 7, 9, 6, 10, 5, 11, 4, 12, 3, 13, 2, 14, 1, 15]

interface Range {
  base: number
  extraBits: number
}

/** Ranges that follow each other without a gap. */
function rangesFrom(start: number, extraBits: number[]): Range[] {
  let base = start
  return extraBits.map((bits) => {
    const range = { base, extraBits: bits }
    base += 2 ** bits
    return range
  })
}

/** From 0 to the most, each number of extra bits `run` times in a row. */
const inRuns = (run: number, most: number) =>
  Array.from({ length: most + 1 }, (_, bits) => repeated(bits, run)).flat()

// The longest match has a code of its own, with no bits behind it.
const matchLengths = [
  ...rangesFrom(3, [...repeated(0, 4), ...inRuns(4, 5)]).slice(0, 28),
  { base: 258, extraBits: 0 },
]
const matchDistances = rangesFrom(1, [...repeated(0, 2), ...inRuns(2, 13)])

class Inflater {
  private place = 0
  private bits = 0
  private bitCount = 0
  private written = 0
  private readonly source: Uint8Array
  private readonly output: Uint8Array<ArrayBuffer>

  constructor(source: Uint8Array, size: number) {
    this.source = source
    this.output = new Uint8Array(size)
  }

  run(): Uint8Array<ArrayBuffer> {
    let isFinal = false
    while (!isFinal) {
      isFinal = this.read(1) === 1
      this.block(this.read(2))
    }
    if (this.written < this.output.length) throw new InflateError('açılan veri bildirilenden küçük')
    return this.output
  }

  private block(type: number): void {
    if (type === 0) this.storedBlock()
    else if (type === 1) this.compressedBlock(fixedCodes, fixedDistances)
    else if (type === 2) this.dynamicBlock()
    else throw new InflateError('blok türü geçersiz')
  }

  private nextByte(): number {
    const byte = this.source[this.place++]
    if (byte === undefined) throw new InflateError('sıkıştırılmış veri kesik')
    return byte
  }

  private read(count: number): number {
    while (this.bitCount < count) {
      this.bits |= this.nextByte() << this.bitCount
      this.bitCount += 8
    }
    const value = this.bits & ((1 << count) - 1)
    this.bits >>>= count
    this.bitCount -= count
    return value
  }

  private write(byte: number): void {
    if (this.written >= this.output.length)
      throw new InflateError('açılan veri bildirilenden büyük')
    this.output[this.written++] = byte
  }

  private storedBlock(): void {
    this.bits = 0
    this.bitCount = 0
    const length = this.nextByte() | (this.nextByte() << 8)
    const complement = this.nextByte() | (this.nextByte() << 8)
    if (length !== (~complement & 0xffff)) throw new InflateError('saklı blok uzunluğu tutmuyor')
    for (let i = 0; i < length; i++) this.write(this.nextByte())
  }

  private decode({ counts, symbols }: HuffmanTable): number {
    let code = 0
    let first = 0
    let index = 0
    for (let length = 1; length <= MAX_CODE_LENGTH; length++) {
      code |= this.read(1)
      const count = counts[length]!
      if (code - first < count) return symbols[index + code - first]!
      index += count
      first = (first + count) << 1
      code <<= 1
    }
    throw new InflateError('Huffman kodu çözülemedi')
  }

  private dynamicBlock(): void {
    const literals = this.read(5) + 257
    const distances = this.read(5) + 1
    const codeLengths = this.read(4) + 4
    if (literals > 286 || distances > 30) throw new InflateError('dinamik blok başlığı geçersiz')
    const lengths = repeated(0, codeLengthOrder.length)
    for (const symbol of codeLengthOrder.slice(0, codeLengths)) lengths[symbol] = this.read(3)
    const all = this.lengthList(buildHuffmanTable(lengths), literals + distances)
    if (all[END_OF_BLOCK] === 0) throw new InflateError('blok sonu kodu yok')
    this.compressedBlock(
      buildHuffmanTable(all.slice(0, literals)),
      buildHuffmanTable(all.slice(literals)),
    )
  }

  private lengthList(codes: HuffmanTable, total: number): number[] {
    const lengths: number[] = []
    while (lengths.length < total) {
      const symbol = this.decode(codes)
      if (symbol < 16) lengths.push(symbol)
      else lengths.push(...this.lengthRun(symbol, lengths[lengths.length - 1]))
    }
    if (lengths.length > total) throw new InflateError('kod uzunlukları taşıyor')
    return lengths
  }

  private lengthRun(symbol: number, previous: number | undefined): number[] {
    if (symbol === 17) return repeated(0, 3 + this.read(3))
    if (symbol === 18) return repeated(0, 11 + this.read(7))
    if (previous === undefined) throw new InflateError('kod uzunluğu tekrarı geçersiz')
    return repeated(previous, 3 + this.read(2))
  }

  private compressedBlock(codes: HuffmanTable, distances: HuffmanTable): void {
    for (;;) {
      const symbol = this.decode(codes)
      if (symbol === END_OF_BLOCK) return
      if (symbol < END_OF_BLOCK) this.write(symbol)
      else {
        const length = this.inRange(matchLengths[symbol - 257], 'uzunluk kodu geçersiz')
        const code = this.decode(distances)
        this.copy(length, this.inRange(matchDistances[code], 'uzaklık kodu geçersiz'))
      }
    }
  }

  private inRange(range: Range | undefined, failure: string): number {
    if (!range) throw new InflateError(failure)
    return range.base + this.read(range.extraBits)
  }

  /** Byte by byte: a copy may reach into what it is just writing. */
  private copy(length: number, distance: number): void {
    if (distance > this.written) throw new InflateError('uzaklık çıktının başından öteye gidiyor')
    for (let i = 0; i < length; i++) this.write(this.output[this.written - distance]!)
  }
}

export type InflateResult =
  { ok: true; value: Uint8Array<ArrayBuffer> } | { ok: false; error: string }

export function inflateRaw(source: Uint8Array, size: number): InflateResult {
  try {
    return { ok: true, value: new Inflater(source, size).run() }
  } catch (error) {
    if (error instanceof InflateError) return { ok: false, error: error.message }
    throw error
  }
}
