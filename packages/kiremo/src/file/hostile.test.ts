/*
 * Damages a good file at random thousands of times and checks that it is refused with a message or
 * gives a usable piece that can be saved and read again. The random source has a fixed seed, so a
 * failing round can be repeated.
 */
import { expect, test } from 'vitest'
import { isUsablePiece } from '../library/usable'
import { pickRandom, type Random, seededRandom } from '../random'
import { richFile } from './fixture'
import { serializePieceJson } from './fromPiece'
import { parseKiremoJson } from './read'
import { pieceFromFile } from './toPiece'

type Holder = Record<string, unknown>

// As JSON texts, since some cannot be written from values.
const strangeValues = [
  ...['null', 'true', '-1', '0', '1.5', '7', '64', '127', '9007199254740993', '1e308'],
  ...['""', '"0"', '"edo53"', '"edo24"', '"rast"', '"huseyni"', '"1/24"', '"bass"', '"drums"'],
  ...['[]', '{}', '[[[]]]', '[0, 9, 17, 22, 31, 40, 48]', '{"p": 1}', `"${'ş'.repeat(70)}"`],
  '{"__proto__": {"polluted": true}, "constructor": {"prototype": {"polluted": true}}}',
  '['.repeat(20_000) + ']'.repeat(20_000),
  JSON.stringify(Array(5000).fill({ step: 0, len: 1, p: 60 })),
]
const strangeKeys = ['__proto__', 'constructor', 'name', 'toString', 'p', 'id', 'sections', '0']

/**
 * Arrays count as holders too, so a single track, event or degree can be hit as well as a named
 * field.
 */
function holdersIn(value: unknown): Holder[] {
  if (typeof value !== 'object' || value === null) return []
  return [value as Holder, ...Object.values(value).flatMap(holdersIn)]
}

function changeSomething(file: Holder, random: Random): void {
  const holder = pickRandom(random, holdersIn(file))
  const keys = Object.keys(holder)
  const key = random() < 0.8 && keys.length > 0 ? pickRandom(random, keys) : undefined
  if (key && random() < 0.2) delete holder[key]
  else
    Object.defineProperty(holder, key ?? pickRandom(random, strangeKeys), {
      value: `@${Math.floor(random() * strangeValues.length)}`,
      configurable: true,
      enumerable: true,
      writable: true,
    })
}

function damageText(text: string, random: Random): string {
  const at = Math.floor(random() * text.length)
  const removed = Math.floor(random() * 4)
  return (
    text.slice(0, at) + pickRandom(random, [...'{}[]",:0-9e\\\u0000ş']) + text.slice(at + removed)
  )
}

test('damaged files are refused, or give a piece that can be edited and saved', () => {
  const random = seededRandom(2026)
  let opened = 0
  for (let round = 0; round < 3000; round++) {
    const file: Holder = richFile()
    changeSomething(file, random)
    if (random() < 0.3) changeSomething(file, random)
    const text = JSON.stringify(file).replace(/"@(\d+)"/g, (_, at) => strangeValues[at]!)
    const result = parseKiremoJson(random() < 0.2 ? damageText(text, random) : text)
    if (!result.ok) {
      expect(result.error.message).not.toBe('')
      continue
    }
    try {
      const piece = pieceFromFile(result.value)
      expect(isUsablePiece(piece)).toBe(true)
      expect(pieceFromFile(JSON.parse(serializePieceJson(piece)))).toMatchObject({
        order: piece.order,
      })
      opened++
    } catch (error) {
      // Once a file has passed its checks, an unknown scale is the one failure that is allowed.
      expect(String(error)).toMatch(/^RangeError: Bilinmeyen dizi:/)
    }
  }
  // Without this floor the test would still pass if nearly every file were refused, and the saving
  // would go untried.
  expect(opened).toBeGreaterThan(300)
  // A fresh object would show the key if a planted `__proto__` had reached the shared prototype.
  expect({}).not.toHaveProperty('polluted')
})
