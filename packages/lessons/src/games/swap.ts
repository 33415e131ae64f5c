import * as s from '../schema'
import {
  byLevel,
  degree,
  degreesOf,
  game,
  lowDegree,
  noteOf,
  ofLevels,
  outsideLevel,
  type Report,
  rhythmOf,
  tapTimes,
  throughLevels,
  toDegreeNote,
  totalLength,
  type Way,
} from './kit'

const len = s.int().min(1).max(16)
const melodyNote = noteOf(degree, 16)
const bassNote = s.strictObject({ d: lowDegree, len })

const levelSchema = s.strictObject({
  melody: s.array(melodyNote).min(4).max(16),
  bass: s.array(bassNote).min(2).max(6),
  first: s.enum(['bass', 'melody']).optional(),
  windowMs: s.int().min(120).max(500).optional(),
  minHit: s.number().min(0.5).max(1).optional(),
})
export type SwapLevel = s.infer<typeof levelSchema>

function checkLevel({ melody, bass }: SwapLevel, allowed: number[], report: Report) {
  const tune = melody.map(toDegreeNote)
  const bassDegrees = degreesOf(bass)
  if (outsideLevel([...degreesOf(tune), ...bassDegrees], allowed)) report('derece basamakta yok')
  if (totalLength(tune) !== totalLength(bass)) report('melody ve bass toplam uzunluğu eşit olmalı')
  if (new Set(bassDegrees).size > 4) report('bas en çok 4 farklı derece kullanır')
}

export const swapGame = game({
  schema: ofLevels('swap', levelSchema),
  minutes: { first: 4, further: 2.5 },
  check: byLevel('tur', checkLevel),
})

function wayOfLevel({ melody, bass }: SwapLevel, squareMs: number) {
  const parts = [melody.map(toDegreeNote), bass]
  const taps = parts.map((part) => tapTimes(rhythmOf(part), squareMs))
  return taps.every(Boolean) && taps
}

export const swapWay: Way<typeof swapGame> = (game, { squareMs }) =>
  throughLevels(game, (level) => wayOfLevel(level, squareMs))
