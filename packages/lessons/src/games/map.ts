/*
 * Defines a game about hearing where a piece moves from one section to another. mapTimeline lays a
 * form out in squares as notes, blocks and boundaries, and checkLevel measures that same timeline.
 * The check must first make sure that each id in the form is known, because the timeline passes
 * over unknown ones. The trap looks separately for sections that are written differently but sound
 * alike.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  checkSections,
  type DegreeNote,
  expandLevels,
  type FormSection,
  formSection,
  game,
  hasRepeats,
  type Report,
  soundAlike,
  type Trap,
  toGameNote,
  withLevels,
} from './kit'

export const MAP_MIN_STEPS = 24
export const MAP_MAX_STEPS = 48
export const MAP_WINDOW_MS = 900
export const MAP_EXTRA_TAPS = 1
/** A child needs this many squares to hear that the music has changed. */
const SHORTEST_BLOCK = 6

const levelSchema = s.strictObject({
  sections: s.array(formSection).min(2).max(4).optional(),
  form: s.array(s.string().min(1).max(6)).min(3).max(12).optional(),
  windowMs: s.int().min(300).max(1500).optional(),
  extra: s.int().min(0).max(3).optional(),
})
export type MapLevel = s.infer<typeof levelSchema>

/**
 * One section played once or several times in a row. The end is exclusive: it is also the start of
 * the next block.
 */
export interface MapBlock {
  id: string
  start: number
  end: number
}

/** A piece laid out in squares; a section played twice in a row is one block. */
export interface MapTimeline {
  total: number
  /**
   * Rests are not listed but still count in total, so a gap between two starts can be longer than
   * the first note.
   */
  notes: (DegreeNote & { start: number })[]
  blocks: MapBlock[]
  /** Where the music changes. */
  boundaries: number[]
}

/**
 * Walks the form once with total as the running position, so each section begins where the one
 * before it ended.
 */
export function mapTimeline(sections: FormSection[], form: string[]): MapTimeline {
  const notes: MapTimeline['notes'] = []
  const blocks: MapBlock[] = []
  let total = 0
  for (const id of form) {
    const section = sections.find((section) => section.id === id)
    // An unknown id takes up no squares and raises no report here, which is why checkLevel returns
    // before calling this when it finds one.
    if (!section) continue
    const start = total
    for (const note of section.notes.map(toGameNote)) {
      // A rest only moves the position on; the note after it starts later.
      if (note.d > 0) notes.push({ ...note, start: total })
      total += note.len
    }
    const before = blocks[blocks.length - 1]
    // Ids are compared, not notes, so two sections with equal notes under different ids still make
    // two blocks.
    if (before?.id === id) before.end = total
    else blocks.push({ id, start, end: total })
  }
  // The first block is left out because nothing changes at square 0. Blocks 0-16, 16-24 and 24-32
  // give 16 and 24.
  return { total, notes, blocks, boundaries: blocks.slice(1).map((block) => block.start) }
}

function checkLevel({ sections, form }: MapLevel, allowed: number[], report: Report) {
  // The schema leaves both optional because a level may take them from the game, so their presence
  // can be judged only on the merged level.
  if (!sections || !form) return report('sections ve form gerekir')
  checkSections(sections, allowed, report)
  if (!form.every((id) => sections.some((section) => section.id === id)))
    return report('form bilinmeyen bölüm içeriyor')
  const { total, blocks } = mapTimeline(sections, form)
  if (total < MAP_MIN_STEPS || total > MAP_MAX_STEPS)
    report(`parça ${MAP_MIN_STEPS}-${MAP_MAX_STEPS} kare olmalı (şimdi ${total})`)
  if (blocks.length < 3) report('en az 3 blok (2 değişim) olmalı')
  if (new Set(blocks.map((block) => block.id)).size < 2) report('en az 2 farklı bölüm gerekir')
  // The last block is exempt, since no change follows it that a child would have to hear.
  if (blocks.slice(0, -1).some(({ start, end }) => end - start < SHORTEST_BLOCK))
    report('iki değişim arası en az 6 kare olmalı')
  // The text is compared as written, so 1 and { d: 1, len: 1 } differ here. The trap turns both
  // into game notes before comparing.
  if (hasRepeats(sections.map((section) => JSON.stringify(section.notes))))
    report('iki bölümün notaları aynı olamaz')
}

export const mapGame = game({
  schema: withLevels('map', levelSchema, 5),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('seviye', checkLevel),
})

export const mapWay = asShown

export const mapTrap: Trap<typeof mapGame> = (game) =>
  expandLevels(game).some(({ sections = [] }) =>
    soundAlike(sections.map(({ notes }) => notes.map(toGameNote))),
  ) && 'iki bölüm aynı duyuluyor'
