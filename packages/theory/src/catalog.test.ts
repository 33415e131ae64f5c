/*
 * Pins down which rows the catalogue offers: by status, by id, and by level and region. The
 * expected lists are joined ids, so a change in the order of rows fails a test just as a missing
 * row does. One group damages a single field of a row to see that the table schemas refuse it.
 */
import { expect, test } from 'vitest'
import {
  cycleById,
  cyclesForLevel,
  DEFAULT_CATALOG,
  FULL_CATALOG,
  levelById,
  loadCatalog,
  microtonalScales,
  resolveScale,
  scalesForLevel,
} from '.'
import { tableSchemas } from './schemas'

const ids = (rows: { id: string }[]) => rows.map((row) => row.id).join(' ')

test('rows are loaded by their status', () => {
  expect(ids(DEFAULT_CATALOG.scales)).toBe(
    'major minor harmonic-minor dorian phrygian lydian mixolydian pentatonic-major pentatonic-minor blues rast',
  )
  expect(ids(DEFAULT_CATALOG.cycles)).toBe('c8 c16 c12 c6 c5 c9')
  expect(DEFAULT_CATALOG.usul).toEqual([])

  const inDevelopment = loadCatalog({ dev: true })
  const added = (name: 'pitchSystems' | 'scales' | 'cycles' | 'usul') =>
    ids(inDevelopment[name].filter((row) => !ids(DEFAULT_CATALOG[name]).includes(row.id)))
  expect(added('pitchSystems')).toBe('edo24')
  expect(added('scales')).toBe('maqam-rast maqam-bayati')
  expect(added('cycles')).toBe('c7')
  expect(added('usul')).toBe('')

  // loadCatalog compares with true itself, so a truthy string such as 'false' must not bring in
  // the unverified rows.
  expect(loadCatalog({ dev: 'false' as unknown as boolean })).toEqual(DEFAULT_CATALOG)
  expect(FULL_CATALOG.scales).toHaveLength(18)
})

test('ids are found whatever their status, and an unknown one stops at once', () => {
  // The default catalogue has neither this cycle nor the scale below; lookups search the full one.
  expect(cycleById('c7').status).toBe('needs-verification')
  expect(resolveScale('huseyni').status).toBe('todo')
  expect(() => cycleById('c10')).toThrow(new RangeError('Bilinmeyen döngü: c10'))
  expect(() => levelById('Ravelo')).toThrow(new RangeError('Bilinmeyen basamak: Ravelo'))
})

test.each([
  [
    'scales',
    { degrees: [0, 2, 4, 5, 5] },
    "major: degrees 5-9 öğe, 0'dan başlayan, artan, oktavdan küçük olmalı",
  ],
  ['cycles', { steps: 9 }, 'gruplama toplamı adım sayısına eşit olmalı'],
  ['colors', { hex: '#d62828' }, 'hex'],
] as const)('a broken row of %s is refused', (table, fault, message) => {
  const [first] = FULL_CATALOG[table]
  // toThrow looks for the message as a part of the error text, so 'hex' alone is enough.
  expect(() => tableSchemas[table].parse([{ ...first, ...fault }])).toThrow(message)
})

test('a level offers its scales and cycles by region', () => {
  expect(ids(scalesForLevel('kopru', 'tr'))).toBe(
    'major minor harmonic-minor rast dorian mixolydian lydian phrygian',
  )
  expect(ids(scalesForLevel('kopru', 'intl'))).toBe(
    'major minor harmonic-minor dorian mixolydian lydian phrygian pentatonic-major pentatonic-minor blues',
  )
  expect(ids(scalesForLevel('tamkoma', 'intl'))).toBe('rast')
  expect(ids(scalesForLevel('tamkoma', 'intl', true))).toBe('rast maqam-rast maqam-bayati')
  expect(ids(microtonalScales('tr'))).toBe('rast')
  expect(scalesForLevel('yazar', 'tr')).toEqual(DEFAULT_CATALOG.scales)
  expect(ids(cyclesForLevel('satir', 'tr'))).toBe('c8 c16 c9')
  expect(ids(cyclesForLevel('satir', 'intl'))).toBe('c8 c16 c9 c12 c6')
  // An unknown level gives empty lists here, whereas levelById throws.
  expect([...scalesForLevel('none', 'tr'), ...cyclesForLevel('none', 'tr')]).toEqual([])
})
