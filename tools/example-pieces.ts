// Writes the example pieces of the course into their lesson packs and lays out every pack anew:
// node tools/run.mjs tools/example-pieces.ts
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { createPiece, placeNote, serializePieceJson } from '@tuvo/kiremo'
import { packUrl, WEEK_COUNT } from '@tuvo/lessons'
import { pitchOfDegree, timeOfCycle } from '@tuvo/theory'
import { layOut } from './example-pieces-layout'

interface Example {
  /** Shown above the piece in both languages, so it speaks neither. */
  title: string
  cycle: string
  bpm: number
  scale?: string
  /** Degrees in order: "5:2" lasts two squares, "1+3" sounds together, 0 is a rest. */
  tune: string
}

/** Lines end between motifs, never within one. */
const motifs = (...all: string[]) =>
  all.map((motif) => motif.replaceAll(' ', '\u00a0')).join('\u00a0· ')

// A lesson plays one cycle, so every piece makes its point within one.
const examples: Record<number, Example> = {
  // Long and short on the home sound, and a silence in which the beat goes on.
  2: { title: 'Ta, ti-ti … ta!', cycle: 'c8', bpm: 80, tune: '1:2 1 1 0:2 1:2' },
  // The answer goes back the way the question came.
  4: { title: '1 3 5? 5 3 1.', cycle: 'c8', bpm: 72, tune: '1 3 5:2 5 3 1:2' },
  // The song of the course, "Zunu, Zunu, bize gel!": three pairs of quick steps, and one that
  // lasts three.
  7: { title: '2+2+2+3', cycle: 'c9', bpm: 160, tune: '5 3 5 3 4 2 1:3' },
  // The motif, the motif higher up, and the motif turned round, broadening on its way home.
  10: {
    title: motifs('1 2 3', '2 3 4', '3 2 1'),
    cycle: 'c16',
    bpm: 60,
    tune: '1 2 3:2 2 3 4:2 3:2 2:2 1:4',
  },
  // The lesson has just played the same song in major, from the same home sound and as fast: its
  // squares are eighths.
  11: {
    title: motifs('5 3', '5 3', '4 2', '1'),
    cycle: 'c16',
    bpm: 48,
    scale: 'minor',
    tune: '5:2 3:2 5 6 5 3 4:2 2:2 1:4',
  },
  // The song comes, goes far up, and comes back.
  14: { title: 'A B A', cycle: 'c16', bpm: 52, tune: '5 3 1:2 6:2 8:2 5 3 1:2' },
  // The song, a run through the upper stones, and its last word in a full chord.
  16: {
    title: 'Ravelo',
    cycle: 'c16',
    bpm: 60,
    tune: '5 3 5 3 4 2 1:2 5 6 7 8 5 3 1+3+5+8:2',
  },
}

const MIDDLE_C = 60
const CHORD_VELOCITY = 72
const COMPOSED_ON = '2026-12-22'

function pitchOf(degree: number, scale: string): number {
  return degree === 8
    ? pitchOfDegree(1, 1, scale, MIDDLE_C)
    : pitchOfDegree(degree, 0, scale, MIDDLE_C)
}

function fileOf({ title, cycle, bpm, scale = 'major', tune }: Example): unknown {
  const time = timeOfCycle(cycle)
  const tempo = { ...time.tempo, bpm }
  let piece = createPiece({ title, scaleId: scale, tonic: MIDDLE_C, time: { ...time, tempo } })
  let step = 0
  for (const sound of tune.split(' ')) {
    const [stones = '', squares = '1'] = sound.split(':')
    const degrees = stones.split('+').map(Number).filter(Boolean)
    const len = Number(squares)
    const vel = degrees.length > 1 ? CHORD_VELOCITY : undefined
    for (const degree of degrees)
      piece = placeNote(piece, { p: pitchOf(degree, scale), step, len, vel })
    step += len
  }
  return JSON.parse(serializePieceJson({ ...piece, extras: { created: COMPOSED_ON } }))
}

interface Pack {
  steps: { kind: string; file?: unknown }[]
}

for (let week = 1; week <= WEEK_COUNT; week++) {
  const path = `public/${packUrl(week)}`
  if (!existsSync(path)) continue
  const pack: Pack = JSON.parse(readFileSync(path, 'utf8'))
  const example = examples[week]
  for (const step of pack.steps) if (example && step.kind === 'example') step.file = fileOf(example)
  writeFileSync(path, `${layOut(pack)}\n`)
}
