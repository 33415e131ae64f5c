/*
 * Checks file names for both spellings of the author code key, endings with and without a dot, and
 * titles of which nothing usable is left.
 */
import { expect, test } from 'vitest'
import { pieceFileName } from './name'

test.each([
  [{ title: 'Benim Şarkım', authorCode: 'ABC-12' }, undefined, 'ABC-12_Benim-Şarkım.kiremo.json'],
  [{ title: ' a/b  c ', author_code: 'Ş1' }, '.mid', '1_ab-c.mid'],
  [{ title: 'Adsız parça', authorCode: null }, 'zip', 'parca.zip'],
  [{ title: '???' }, undefined, 'parca.kiremo.json'],
  [{}, undefined, 'parca.kiremo.json'],
])('%o is named %3$s', (piece, extension, name) => {
  expect(pieceFileName(piece, extension)).toBe(name)
})
