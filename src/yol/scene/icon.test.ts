import { expect, it } from 'vitest'
import { iconKeyFor } from './SahneIkon'

it.each([
  ['▶', 'draw', 'oynat'],
  ['▶\u{fe0f}', 'draw', 'oynat'],
  ['👨\u{200d}👩\u{200d}👧', 'draw', 'veli'],
  ['🎚', 'tempo', 'ritim'],
  [undefined, 'jigsaw', 'kur'],
  [undefined, 'chat', 'nota'],
  ['', 'listen', 'duy'],
] as const)('the glyph %s of a %s step becomes the icon %s', (glyph, kind, key) => {
  expect(iconKeyFor(glyph, kind)).toBe(key)
})
