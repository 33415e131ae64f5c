/*
 * Checks the file names of downloaded pieces, where a run of unusable characters such as "ş / Ş"
 * becomes one hyphen.
 */
import { expect, it } from 'vitest'
import { childPieceFileName } from './pieceFileName'

it.each([
  ['Kuş / Şarkı 2', 'OGR-01_Ku-ark-2.kiremo.json'],
  ['../../gizli', 'OGR-01_gizli.kiremo.json'],
  ['Şş ğ 🎵', 'OGR-01_parca.kiremo.json'],
])('keeps what every computer takes of "%s"', (title, name) => {
  expect(childPieceFileName('OGR-01', { title })).toBe(name)
})
