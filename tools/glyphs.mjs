// Writes the outlines of the notation font's signs that Ravelo draws: node tools/glyphs.mjs
// Pictures of notes are made of them, because most programs ignore a font that a picture carries.
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { root } from './install.mjs'

const drawnSigns = [
  [0xe050, 0xe050], // treble clef
  [0xe062, 0xe062], // bass clef
  [0xe080, 0xe089], // digits of time signatures
  [0xe0a2, 0xe0a4], // note heads
  [0xe1e7, 0xe1e7], // dot
  [0xe240, 0xe243], // flags
  [0xe260, 0xe264], // accidentals
  [0xe440, 0xe447], // accidentals of the comma system
  [0xe4e3, 0xe4e7], // rests
  [0xe4f4, 0xe4f5], // rests on a line of their own
]

const font = readFileSync(join(root, 'node_modules/@vexflow-fonts/bravura/bravura.otf'))

function tableAt(tag) {
  const count = font.readUInt16BE(4)
  for (let i = 0; i < count; i++) {
    const entry = 12 + 16 * i
    if (font.toString('latin1', entry, entry + 4) === tag) return font.readUInt32BE(entry + 8)
  }
  throw new Error(`The font has no table ${tag}`)
}

/** The glyph of a character, by the font's table of segments. */
function glyphOf(codePoint) {
  const cmap = tableAt('cmap')
  const records = Array.from({ length: font.readUInt16BE(cmap + 2) }, (_, i) => cmap + 4 + 8 * i)
  const segments = records
    .map((record) => cmap + font.readUInt32BE(record + 4))
    .find((table) => font.readUInt16BE(table) === 4)
  const size = font.readUInt16BE(segments + 6)
  for (let i = 0; i < size; i += 2) {
    const end = segments + 14 + i
    const start = end + size + 2
    if (font.readUInt16BE(end) < codePoint) continue
    const offset = start + 2 * size
    const distance = font.readUInt16BE(offset)
    const delta = font.readUInt16BE(start + size)
    const place = offset + distance + 2 * (codePoint - font.readUInt16BE(start))
    const glyph = distance === 0 ? codePoint : font.readUInt16BE(place)
    return (glyph + delta) & 0xffff
  }
  throw new Error(`The font has no sign ${codePoint.toString(16)}`)
}

function advanceOf(glyph) {
  const last = font.readUInt16BE(tableAt('hhea') + 34) - 1
  return font.readUInt16BE(tableAt('hmtx') + 4 * Math.min(glyph, last))
}

/** The entries of an index of the outline table and where it ends. */
function readIndex(at) {
  const count = font.readUInt16BE(at)
  if (count === 0) return { entries: [], end: at + 2 }
  const size = font[at + 2]
  const offset = (i) => font.readUIntBE(at + 3 + size * i, size)
  const data = at + 2 + size * (count + 1)
  const entries = Array.from({ length: count }, (_, i) =>
    font.subarray(data + offset(i), data + offset(i + 1)),
  )
  return { entries, end: data + offset(count) }
}

/** The operands of each operator of a dictionary; real numbers are of no use here. */
function readDictionary(bytes) {
  const found = new Map()
  let operands = []
  for (let i = 0; i < bytes.length; i++) {
    const byte = bytes[i]
    if (byte <= 21) {
      found.set(byte === 12 ? 1200 + bytes[++i] : byte, operands)
      operands = []
    } else if (byte === 28) {
      operands.push(bytes.readInt16BE(i + 1))
      i += 2
    } else if (byte === 29) {
      operands.push(bytes.readInt32BE(i + 1))
      i += 4
    } else if (byte === 30) {
      while ((bytes[++i] & 0xf) !== 0xf);
    } else if (byte <= 246) operands.push(byte - 139)
    else if (byte <= 250) operands.push((byte - 247) * 256 + bytes[++i] + 108)
    else operands.push(-(byte - 251) * 256 - bytes[++i] - 108)
  }
  return found
}

const outlines = tableAt('CFF ')
const names = readIndex(outlines + font[outlines + 2])
const dictionaries = readIndex(names.end)
const strings = readIndex(dictionaries.end)
const globalParts = readIndex(strings.end).entries
const dictionary = readDictionary(dictionaries.entries[0])
const glyphs = readIndex(outlines + dictionary.get(17)[0]).entries
const [privateSize, privateAt] = dictionary.get(18)
const ownAt = outlines + privateAt
const ownDictionary = readDictionary(font.subarray(ownAt, ownAt + privateSize))
const ownParts = ownDictionary.has(19) ? readIndex(ownAt + ownDictionary.get(19)[0]).entries : []

const partOf = (parts, number) =>
  parts[number + (parts.length < 1240 ? 107 : parts.length < 33900 ? 1131 : 32768)]

/** The outline of a glyph as a path whose heights grow downwards. */
function pathOf(glyph) {
  let path = ''
  let pen = [0, 0]
  let stack = []
  let hints = 0
  const write = (letter, numbers) => {
    const turned = numbers.map((number, i) => (i % 2 === 1 ? -number : number) || 0)
    path += letter + turned.join(' ').replaceAll(' -', '-')
  }
  const movePen = (x, y) => {
    pen = [pen[0] + x, pen[1] + y]
  }
  const move = (x, y) => {
    movePen(x, y)
    write(path ? 'zM' : 'M', pen)
  }
  const line = (x, y) => {
    movePen(x, y)
    write('l', [x, y])
  }
  const curve = (x1, y1, x2, y2, x3, y3) => {
    movePen(x1 + x2 + x3, y1 + y2 + y3)
    write('c', [x1, y1, x1 + x2, y1 + y2, x1 + x2 + x3, y1 + y2 + y3])
  }
  const lines = (isFlat) => {
    stack.forEach((length, i) => {
      if ((i % 2 === 0) === isFlat) line(length, 0)
      else line(0, length)
    })
  }
  /** Curves that leave and arrive level and upright in turn. */
  const turningCurves = (startsFlat) => {
    let isFlat = startsFlat
    while (stack.length >= 4) {
      const [a, b, c, d] = stack.splice(0, 4)
      const last = stack.length === 1 ? stack.pop() : 0
      if (isFlat) curve(a, 0, b, c, last, d)
      else curve(0, a, b, c, d, last)
      isFlat = !isFlat
    }
  }
  const countHints = () => {
    hints += Math.floor(stack.length / 2)
  }

  const operators = {
    1: countHints,
    3: countHints,
    18: countHints,
    23: countHints,
    4: () => move(0, stack.at(-1)),
    21: () => move(...stack.slice(-2)),
    22: () => move(stack.at(-1), 0),
    5: () => {
      while (stack.length) line(...stack.splice(0, 2))
    },
    6: () => lines(true),
    7: () => lines(false),
    8: () => {
      while (stack.length) curve(...stack.splice(0, 6))
    },
    24: () => {
      while (stack.length > 2) curve(...stack.splice(0, 6))
      line(...stack)
    },
    25: () => {
      while (stack.length > 6) line(...stack.splice(0, 2))
      curve(...stack)
    },
    26: () => {
      let x = stack.length % 4 === 1 ? stack.shift() : 0
      while (stack.length) {
        const [a, b, c, d] = stack.splice(0, 4)
        curve(x, a, b, c, 0, d)
        x = 0
      }
    },
    27: () => {
      let y = stack.length % 4 === 1 ? stack.shift() : 0
      while (stack.length) {
        const [a, b, c, d] = stack.splice(0, 4)
        curve(a, y, b, c, d, 0)
        y = 0
      }
    },
    30: () => turningCurves(false),
    31: () => turningCurves(true),
  }

  /** Answers whether the glyph has ended. */
  const run = (code) => {
    for (let i = 0; i < code.length; i++) {
      const byte = code[i]
      if (byte === 28) {
        stack.push(code.readInt16BE(i + 1))
        i += 2
      } else if (byte === 255) {
        stack.push(code.readInt32BE(i + 1) / 65536)
        i += 4
      } else if (byte >= 251) stack.push(-(byte - 251) * 256 - code[++i] - 108)
      else if (byte >= 247) stack.push((byte - 247) * 256 + code[++i] + 108)
      else if (byte >= 32) stack.push(byte - 139)
      else if (byte === 10 || byte === 29) {
        if (run(partOf(byte === 10 ? ownParts : globalParts, stack.pop()))) return true
      } else if (byte === 11) return false
      else if (byte === 14) return true
      else if (byte === 19 || byte === 20) {
        countHints()
        i += Math.ceil(hints / 8)
        stack = []
      } else {
        if (!operators[byte]) throw new Error(`Unknown outline operator ${byte}`)
        operators[byte]()
        stack = []
      }
    }
    return false
  }
  run(glyphs[glyph])
  return `${path}z`
}

function entryOf(codePoint) {
  const glyph = glyphOf(codePoint)
  const name = `  '\\u${codePoint.toString(16)}'`
  const [width, path] = [advanceOf(glyph), `'${pathOf(glyph)}'`]
  const line = `${name}: [${width}, ${path}],`
  return line.length <= 100 ? line : `${name}: [\n    ${width},\n    ${path},\n  ],`
}

const entries = drawnSigns.flatMap(([first, last]) =>
  Array.from({ length: last - first + 1 }, (_, i) => entryOf(first + i)),
)
const text = `// Written by tools/glyphs.mjs from Bravura, © Steinberg Media Technologies GmbH, under the
// SIL Open Font License 1.1.

/** The width and the outline of each sign, in thousandths of the font size. */
export const glyphOutlines: Readonly<Record<string, readonly [number, string]>> = {
${entries.join('\n')}
}
`
writeFileSync(join(root, 'packages/notation/src/engrave/glyphs.generated.ts'), text)
