import {
  createPiece,
  cutText,
  MAX_ORDER_LENGTH,
  type Piece,
  type PieceNote,
  SECTION_LETTERS,
  sanitizeAuthorCode,
  sortNotes,
} from '@tuvo/kiremo'
import { LEVEL_IDS, type PieceTime, pitchOfDegree } from '@tuvo/theory'
import * as z from '@tuvo/theory/zod'
import { MAX_TITLE_LENGTH } from '../library'

const notes = z.array(z.unknown())

const legacyPiece = z.object({
  level: z.catch(z.enum(LEVEL_IDS), 'satir'),
  scale: z._default(z.string(), 'do'),
  cycle: z._default(z.string(), '16'),
  /** The tempo in quarter notes, and in eighth notes. */
  bpmQ: z.optional(z.number()),
  bpmE: z.optional(z.number()),
  sections: z.optional(z.record(z.string(), notes)),
  /** A piece with a single section. */
  notes: z.optional(notes),
  order: z.optional(z.array(z.string())),
  cur: z.optional(z.string()),
  title: z.optional(z.string()),
  code: z.optional(z.string()),
})

type LegacyPiece = z.infer<typeof legacyPiece>

/** `d` counts degrees from the home note, 0, up to the one an octave above, 7. */
const legacyNote = z.object({
  d: z.int().check(z.gte(0), z.lte(7)),
  s: z.int().check(z.gte(0)),
  l: z.int().check(z.gte(1)),
})

const scales = new Map([
  ['do', { scaleId: 'major', tonic: 60 }],
  ['la', { scaleId: 'minor', tonic: 69 }],
  ['rast', { scaleId: 'rast', tonic: undefined }],
])

type LegacyCycle = Pick<PieceTime, 'stepValue' | 'cycleSteps' | 'grouping'> & { per: '1/4' | '1/8' }

const cycles = new Map<string, LegacyCycle>([
  ['8', { stepValue: '1/8', cycleSteps: 8, grouping: [2, 2, 2, 2], per: '1/4' }],
  ['16', { stepValue: '1/16', cycleSteps: 16, grouping: [4, 4, 4, 4], per: '1/4' }],
  ['9', { stepValue: '1/8', cycleSteps: 9, grouping: [2, 2, 2, 3], per: '1/8' }],
])

function clampLegacyTempo(bpm: number): number {
  return Math.min(330, Math.max(40, Math.round(bpm)))
}

function melodyFrom(source: unknown[], { scaleId, tonic, time }: Piece): PieceNote[] {
  const taken = source.flatMap((value) => {
    const { data } = legacyNote.safeParse(value)
    if (!data || data.s + data.l > time.cycleSteps) return []
    const p = pitchOfDegree((data.d % 7) + 1, Math.floor(data.d / 7), scaleId, tonic)
    return [{ p, step: data.s, len: data.l, vel: 96 }]
  })
  return sortNotes(taken)
}

function sectionsFrom(legacy: LegacyPiece, frame: Piece): Piece['sections'] {
  const source = legacy.sections ?? { A: legacy.notes ?? [] }
  const letters = SECTION_LETTERS.filter((letter) => source[letter])
  if (letters.length === 0) return frame.sections
  return Object.fromEntries(
    letters.map((letter) => [letter, { melody: melodyFrom(source[letter]!, frame), bass: [] }]),
  )
}

/** A piece of the old editor; nothing when its scale, its cycle or its form is unknown. */
export function convertLegacyPiece(
  value: unknown,
  id: string,
  fallbackTitle: string,
): Piece | null {
  const legacy = legacyPiece.safeParse(value).data
  const scale = scales.get(legacy?.scale ?? '')
  const cycle = cycles.get(legacy?.cycle ?? '')
  if (!legacy || !scale || !cycle) return null

  const { per, ...steps } = cycle
  const bpm = per === '1/8' ? (legacy.bpmE ?? 240) : (legacy.bpmQ ?? 90)
  const frame = createPiece({
    id,
    title: cutText(legacy.title?.trim() || fallbackTitle, MAX_TITLE_LENGTH),
    authorCode: sanitizeAuthorCode(legacy.code ?? '') || null,
    level: legacy.level,
    ...scale,
    time: { ...steps, tempo: { bpm: clampLegacyTempo(bpm), per } },
  })
  const sections = sectionsFrom(legacy, frame)
  const letters = SECTION_LETTERS.filter((letter) => sections[letter])
  const current = letters.find((letter) => letter === legacy.cur) ?? letters[0]!
  const order = (legacy.order ?? [])
    .flatMap((name) => letters.find((letter) => letter === name) ?? [])
    .slice(0, MAX_ORDER_LENGTH)
  return { ...frame, sections, current, order: order.length > 0 ? order : [current] }
}
