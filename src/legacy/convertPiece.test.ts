import { expect, test } from 'vitest'
import { convertLegacyPiece } from './convertPiece'
import { legacyDictationSet } from './dictationSet'

const convert = (legacy: object) => convertLegacyPiece(legacy, 'old', 'Parça 1')

test('an old piece keeps its tune, its sections and its order', () => {
  const piece = convert({
    title: ' Ezgi ',
    code: 'OGR 07!',
    level: 'ravelo',
    cycle: '8',
    bpmQ: 500,
    sections: {
      B: [{ d: 7, s: 2, l: 2 }, { d: 0, s: 0, l: 1 }, { d: 1, s: 7, l: 2 }, null],
      A: ['damaged'],
      E: [],
    },
    order: ['B', 'X', 'A'],
    cur: 'C',
  })
  expect(piece).toMatchObject({
    id: 'old',
    title: 'Ezgi',
    authorCode: 'OGR07',
    level: 'ravelo',
    scaleId: 'major',
    time: { stepValue: '1/8', cycleSteps: 8, tempo: { bpm: 330, per: '1/4' } },
    order: ['B', 'A'],
    current: 'A',
  })
  expect(piece!.sections).toEqual({
    A: { melody: [], bass: [] },
    B: {
      melody: [
        { p: 60, step: 0, len: 1, vel: 96 },
        { p: 72, step: 2, len: 2, vel: 96 },
      ],
      bass: [],
    },
  })
})

test('what an old piece does not say has its old defaults', () => {
  expect(convert({ level: 'usta', title: ' ', code: '!' })).toMatchObject({
    title: 'Parça 1',
    authorCode: null,
    level: 'satir',
    time: { cycleSteps: 16, tempo: { bpm: 90, per: '1/4' } },
    sections: { A: { melody: [], bass: [] } },
    order: ['A'],
  })
  const rast = convert({ scale: 'rast', cycle: '9', notes: [{ d: 0, s: 0, l: 9 }] })
  expect(rast).toMatchObject({ pitchSystem: 'edo53', time: { tempo: { bpm: 240, per: '1/8' } } })
  expect(rast!.sections.A!.melody).toEqual([{ p: rast!.tonic, step: 0, len: 9, vel: 96 }])
})

test.each([[{ scale: 'mi' }], [{ cycle: '12' }], [{ notes: 'many' }], [{ title: 5 }], [null]])(
  '%j is no old piece',
  (value) => {
    expect(convertLegacyPiece(value, 'old', 'Parça')).toBeNull()
  },
)

test('an old dictation list keeps its first twelve questions, or none of a damaged one', () => {
  const question = { level: 'satir', scale: 'do', cycle: '8', notes: [{ d: 4, s: 0, l: 2 }] }
  const set = legacyDictationSet(Array(15).fill(question), 'Dikte seti')
  expect(set).toMatchObject({ title: 'Dikte seti', items: { length: 12 } })
  expect(set!.items[0]).toMatchObject({ scaleId: 'major', cycleId: 'c8', notes: [{ p: 67 }] })
  const damaged = { ...question, notes: [{ d: 16, s: 0, l: 2 }] }
  expect(legacyDictationSet([question, damaged], 'Dikte seti')).toBeNull()
  expect(legacyDictationSet([], 'Dikte seti')).toBeNull()
})
