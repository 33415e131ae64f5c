// What each sound file of Zunu's says. The files can't tell, so a list beside the tools does: it
// shows which text has changed since, and which file is a recording that was dropped in by hand.
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { COURSE_ID, type LessonPack } from '@tuvo/lessons'
import { stepNarrationUrl } from '../src/yol/kit/steps'

const LIST = 'tools/spoken.json'

export interface Speech {
  file: string
  text: string
}

interface Note {
  text: string
  /** A hash of the sound file. */
  sound: string
  /** Somebody recorded it, so no tool may overwrite it. */
  isRecording?: true
}

export type Notes = Record<string, Note>

/**
 * "recording": the file was dropped in since the last note, and says the text as it is now.
 * "changed": the text has changed since a program spoke it, or since it was recorded.
 */
export type SpeechState = 'missing' | 'recording' | 'spoken' | 'changed' | 'changed recording'

export const greeting: Speech = {
  file: `public/packs/${COURSE_ID}/ses/acilis.tr.mp3`,
  text: 'Merhaba! Ben Zunu. Haydi başlayalım!',
}

/** What Zunu says at a step; nothing where he has no text of his own. */
export function speechOf({ week, steps }: LessonPack, position: number): Speech | undefined {
  const step = steps[position]
  const url = stepNarrationUrl(week, step, position)
  return step.kind === 'task' && url ? { file: `public/${url}`, text: step.text.tr } : undefined
}

export function speechState(text: string, sound?: string, note?: Note): SpeechState {
  if (sound === undefined) return 'missing'
  if (note?.sound !== sound) return 'recording'
  if (note.text === text) return 'spoken'
  return note.isRecording ? 'changed recording' : 'changed'
}

export function soundIn(file: string): string | undefined {
  if (!existsSync(file)) return undefined
  return createHash('sha256').update(readFileSync(file)).digest('hex').slice(0, 16)
}

export const stateOf = ({ file, text }: Speech, notes: Notes) =>
  speechState(text, soundIn(file), notes[file])

export const readNotes = (): Notes => JSON.parse(readFileSync(LIST, 'utf8'))

export function writeNotes(notes: Notes): void {
  const sorted = Object.fromEntries(Object.entries(notes).sort(([a], [b]) => (a < b ? -1 : 1)))
  writeFileSync(LIST, `${JSON.stringify(sorted, null, 2)}\n`)
}
