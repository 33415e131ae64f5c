import { expect, test } from 'vitest'
import { createPiece } from './create'
import {
  addSection,
  appendToOrder,
  removeFromOrder,
  removeSection,
  selectSection,
} from './sections'
import type { Piece } from './types'

const shape = ({ sections, order, current }: Piece) => [
  Object.keys(sections).join(''),
  order.join(''),
  current,
]

test('sections come in the order of their letters, four at most', () => {
  const three = addSection(addSection(createPiece()))
  expect(shape(three)).toEqual(['ABC', 'ABC', 'C'])
  const refilled = addSection(removeSection(three, 'B'))
  expect(shape(refilled)).toEqual(['ACB', 'ACB', 'B'])
  const four = addSection(refilled)
  expect(addSection(four)).toBe(four)
})

test('a full order takes no further entry, though the section comes', () => {
  const full: Piece = { ...createPiece(), order: ['A', 'A', 'A', 'A', 'A', 'A', 'A', 'A'] }
  expect(appendToOrder(full, 'A')).toBe(full)
  expect(shape(addSection(full))).toEqual(['AB', 'AAAAAAAA', 'B'])
})

test('removing a section leaves an order and a current section that exist', () => {
  const piece = removeFromOrder(addSection(createPiece()), 1)
  expect(shape(removeSection(piece, 'A'))).toEqual(['B', 'B', 'B'])
  expect(shape(removeSection(selectSection(piece, 'A'), 'A'))).toEqual(['B', 'B', 'B'])
})

test('what cannot be done gives the same piece back', () => {
  const piece = createPiece()
  expect(removeSection(piece, 'A')).toBe(piece)
  expect(removeSection(piece, 'B')).toBe(piece)
  expect(selectSection(piece, 'B')).toBe(piece)
  expect(appendToOrder(piece, 'B')).toBe(piece)
  expect(removeFromOrder(piece, 0)).toBe(piece)
  const two = addSection(piece)
  expect(removeFromOrder(two, 2)).toBe(two)
})
