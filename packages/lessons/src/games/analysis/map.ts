/*
 * Lays a piece made of named sections out in squares and checks that its changes lie far enough
 * apart. `mapTimeline` walks the form once, and one running total places both notes and blocks.
 * `checkMapLevel` then judges the blocks it gets back.
 */
import * as z from '../../schema'
import { type DegreeNote, type Report, toGameNote } from '../kit'
import { checkSections, type FormSection, formSection } from './sections'

export const MAP_MIN_STEPS = 24
export const MAP_MAX_STEPS = 48
export const MAP_WINDOW_MS = 900
export const MAP_EXTRA_TAPS = 1
/** A child needs this many squares to hear that the music has changed. */
const SHORTEST_BLOCK = 6

export const mapLevelSchema = z.strictObject({
  sections: z.array(formSection).min(2).max(4).optional(),
  form: z.array(z.string().min(1).max(6)).min(3).max(12).optional(),
  windowMs: z.int().min(300).max(1500).optional(),
  extra: z.int().min(0).max(3).optional(),
})
export type MapLevel = z.infer<typeof mapLevelSchema>

/**
 * Runs from `start` up to but not including `end`, so each block ends where the next one starts.
 */
export interface MapBlock {
  id: string
  start: number
  end: number
}

/** A piece laid out in squares; a section played twice in a row is one block. */
export interface MapTimeline {
  total: number
  notes: (DegreeNote & { start: number })[]
  blocks: MapBlock[]
  /** Where the music changes. */
  boundaries: number[]
}

export function mapTimeline(sections: FormSection[], form: string[]): MapTimeline {
  const notes: MapTimeline['notes'] = []
  const blocks: MapBlock[] = []
  let total = 0
  for (const id of form) {
    const section = sections.find((section) => section.id === id)
    // An unknown id takes no squares; `checkMapLevel` refuses such a form before it measures
    // anything.
    if (!section) continue
    const start = total
    for (const note of section.notes.map(toGameNote)) {
      // A rest adds no note but still moves the total, so the notes after it keep their place.
      if (note.d > 0) notes.push({ ...note, start: total })
      total += note.len
    }
    const before = blocks[blocks.length - 1]
    // Two A sections of 8 squares first give 0-8, which then grows to 0-16.
    if (before?.id === id) before.end = total
    else blocks.push({ id, start, end: total })
  }
  // The first block is left out, because nothing changes at the start of the piece.
  return { total, notes, blocks, boundaries: blocks.slice(1).map((block) => block.start) }
}

export function checkMapLevel({ sections, form }: MapLevel, allowed: number[], report: Report) {
  if (!sections || !form) return report('sections ve form gerekir')
  checkSections(sections, allowed, report)
  if (!form.every((id) => sections.some((section) => section.id === id)))
    return report('form bilinmeyen bölüm içeriyor')
  const { total, blocks } = mapTimeline(sections, form)
  if (total < MAP_MIN_STEPS || total > MAP_MAX_STEPS)
    report(`parça ${MAP_MIN_STEPS}-${MAP_MAX_STEPS} kare olmalı (şimdi ${total})`)
  if (blocks.length < 3) report('en az 3 blok (2 değişim) olmalı')
  // A form that repeats a single section makes one block and brings this message as well as the
  // one above.
  if (new Set(blocks.map((block) => block.id)).size < 2) report('en az 2 farklı bölüm gerekir')
  // No change follows the last block, so it may be shorter.
  if (blocks.slice(0, -1).some(({ start, end }) => end - start < SHORTEST_BLOCK))
    report('iki değişim arası en az 6 kare olmalı')
  // Tunes are compared as text, pair by pair, so three equal ones are reported three times.
  const tunes = sections.map((section) => JSON.stringify(section.notes))
  for (const [i, tune] of tunes.entries())
    for (const other of tunes.slice(i + 1))
      if (other === tune) report('iki bölümün notaları aynı olamaz')
}
