/*
 * Follows small hand-made Korvo clips through the conversion into a piece, and texts through the
 * reader that refuses them. The builders trackOf and clipsOf make 4/4 clips at 480 ticks a quarter
 * note, so a measure is 1920 ticks and a sixteenth 120; each test changes just what it is about.
 * Most expected values follow from those two numbers.
 */
import { expect, test } from 'vitest'
import { buildLibraryRecord, pieceFromLibraryRecord } from '../library/record'
import { pieceFromKorvoClips } from './convert'
import { isKorvoClipsText, type KorvoClips, parseKorvoClips } from './read'

type Tone = [pitch: number, startTick: number, durationTicks: number]

/**
 * One track with a single clip. Tones count their ticks from the start of that clip, so startTick
 * moves them all together.
 */
function trackOf(tones: Tone[], startTick = 0): KorvoClips['tracks'][number] {
  const notes = tones.map(([pitch, start, durationTicks]) => ({
    pitch,
    startTick: start,
    durationTicks,
    velocity: 0.5,
  }))
  return { name: 'İz', clips: [{ startTick, lengthTicks: 1, notes }] }
}

function clipsOf(tones: Tone[], changes: Partial<KorvoClips> = {}): KorvoClips {
  return {
    format: 'tuvo-korvo-clips',
    version: 1,
    ppq: 480,
    tempo: { bpm: 100 },
    meter: { num: 4, den: 4, groups: [1, 1, 1, 1] },
    tracks: [trackOf(tones)],
    ...changes,
  }
}

const meter = (num: number, den: number, groups: number[]) => ({ meter: { num, den, groups } })

test('a melody and its bass become a piece that the library keeps', () => {
  // The 120-tick note is the shortest and sets the grid to sixteenths. Tick 1920 is then step 16,
  // which is the first step of section B.
  const melody = trackOf([
    [67, 1920, 480],
    [60, 0, 120],
  ])
  // Begins three measures in, at step 48, which is section D. No note falls into the third
  // section, so the order goes from B straight to D.
  const bass = trackOf([[48, 0, 960]], 3 * 1920)
  const { piece, suggestion, losses, stats } = pieceFromKorvoClips(
    clipsOf([], { tracks: [melody, bass] }),
    { id: 'korvo', title: 'Ezgi' },
  )
  expect(suggestion).toEqual({ scaleId: 'major', tonic: 60, overlap: 1, total: 3 })
  expect([losses, stats.imported]).toEqual([[], 3])
  expect(piece).toMatchObject({
    level: 'yazar',
    time: { stepValue: '1/16', cycleSteps: 16, grouping: [4, 4, 4, 4], tempo: { bpm: 100 } },
    order: ['A', 'B', 'D'],
    current: 'A',
  })
  expect(piece.sections).toEqual({
    A: { melody: [{ p: 60, step: 0, len: 1, vel: 64 }], bass: [] },
    B: { melody: [{ p: 67, step: 0, len: 4, vel: 64 }], bass: [] },
    D: { melody: [], bass: [{ p: 48, step: 0, len: 8, vel: 64 }] },
  })
  // The piece must survive being stored and read back, not merely look right in memory.
  expect(pieceFromLibraryRecord(buildLibraryRecord(piece, 1))).toMatchObject({
    sections: piece.sections,
    order: piece.order,
  })
})

test('every loss is counted and told', () => {
  // Seven notes fix the scale as major, and each of the other three brings a loss. Tick 61 is step
  // 0.51 and is rounded to 1; a note of four steps at step 15 is cut to one; tick 7680 is step 64,
  // past the four sections of 16.
  const tones: Tone[] = [
    ...[60, 62, 64, 65, 67, 69, 71].map((pitch): Tone => [pitch, 0, 480]),
    [66, 61, 90],
    [60, 1800, 480],
    [60, 4 * 1920, 480],
  ]
  // Used twice: as the second track it becomes the bass and the tenth imported note, as the third
  // it is the track left behind.
  const spare = trackOf([[60, 0, 480]])
  const { piece, losses, stats } = pieceFromKorvoClips(
    clipsOf(tones, { tempo: { bpm: 120.5 }, tracks: [trackOf(tones), spare, spare] }),
  )
  expect(losses).toEqual([
    'adım değerinden kısa notalar 1/16 ızgaraya yuvarlandı',
    "tempo 120.5 121'e kırpıldı",
    '1 iz aktarılmadı (yalnız ilk iki iz ezgi ve basa alınır)',
    '1 nota ızgaraya yuvarlandı',
    '1 nota bölüm sınırında kesildi',
    '1 nota 4 bölüm sonrasına sığmadı',
    '1 dizi dışı nota gri taş olarak eklendi',
  ])
  expect(stats).toMatchObject({ imported: 10, outOfScale: 1 })
  expect(piece.level).toBe('tamkoma')
  const grey = piece.sections.A!.melody.find(({ p }) => p === 66)
  expect(grey).toEqual({ p: 66, step: 1, len: 1, vel: 64, extras: { outOfScale: true } })
  expect(piece.sections.A!.melody.at(-1)).toMatchObject({ p: 60, step: 15, len: 1 })
})

test.each([
  ['7/8 in eighths', meter(7, 8, [2, 2, 3]), 240, '1/8', 7, [2, 2, 3], 0],
  ['3/4 in sixteenths', meter(3, 4, [1, 1, 1]), 120, '1/16', 12, [4, 4, 4], 0],
  ['a measure of 128 steps', meter(32, 4, [32]), 120, '1/16', 16, [16], 2],
  ['a measure shorter than a step', meter(1, 8, [1]), 480, '1/4', 16, [16], 2],
  ['groups that do not add up', meter(4, 4, [3]), 480, '1/4', 4, [4], 1],
])('%s', (_, change, duration, stepValue, cycleSteps, grouping, lossCount) => {
  // A single note sets the step. In the fourth row its quarter-note step is longer than the 1/8
  // measure, so both the cycle and the grouping fall back, which makes two losses.
  const { piece, losses } = pieceFromKorvoClips(clipsOf([[60, 0, duration]], change))
  expect(piece.time).toMatchObject({ stepValue, cycleSteps, grouping })
  expect(losses).toHaveLength(lossCount)
})

test('clips without notes, and notes read in commas', () => {
  const { piece, suggestion } = pieceFromKorvoClips(clipsOf([]))
  expect(piece.sections).toEqual({ A: { melody: [], bass: [] } })
  expect(suggestion).toEqual({ scaleId: 'major', tonic: 60, overlap: 0, total: 0 })

  // Key 67 is the G from which commas are counted, so it becomes 0 and lies on the given tonic.
  const rast = pieceFromKorvoClips(clipsOf([[67, 0, 480]]), { scaleId: 'rast', tonic: 0 })
  expect(rast).toMatchObject({ confirmed: true, stats: { komaMapped: 1, outOfScale: 0 } })
  expect(rast.piece.sections.A!.melody[0]!.p).toBe(0)
})

test.each([
  ['{', false, 'yük JSON değil'],
  ['null', false, 'nesne olmalı'],
  [JSON.stringify(clipsOf([[128, 0, 1]])), true, 'en çok 127 olmalı'],
  [JSON.stringify(clipsOf([], meter(4, 3, [4]))), true, 'ölçü paydası 1, 2, 4, 8 ya da 16 olmalı'],
])('%.40s is refused', (text, isClips, message) => {
  // The last two texts are recognised as clips although they are damaged, so a reader can be told
  // what is wrong with them.
  expect(isKorvoClipsText(text)).toBe(isClips)
  expect(parseKorvoClips(text)).toMatchObject({ ok: false, error: { message } })
})
