import { stepSecondsFor } from '@tuvo/dsp'
import { noteAt, type Piece, type PieceNote } from '@tuvo/kiremo'
import { useEditorStore } from '../../../store/editor'
import { UNDO_LIMIT } from '../../../store/editorHistory'
import { type PadPress, recordPadPress, recordPadRelease } from './recording'

const editor = useEditorStore.getState

export function isRecording(): boolean {
  const { isPlaying, playMode, recordMode } = editor()
  return isPlaying && playMode === 'loop' && recordMode
}

/** The note that now stands where a pad was pressed. */
function noteOf({ p, step }: PadPress): PieceNote | undefined {
  const { sections, current } = editor().piece
  return noteAt(sections[current]?.melody ?? [], p, step)
}

/**
 * Writes into the open piece what the pads play. All that is played without a break as long as the
 * loop is one step for undo: a child that has drummed over its song gets it back at once.
 */
export function makeRecorder() {
  const held = new Map<number, { press: PadPress; note?: PieceNote }>()
  /** The piece as it was before the pads began to write. */
  let song: Piece | undefined
  let lastWritten: Piece | undefined
  let lastPressSec = 0

  const write = (piece: Piece, goesOn: boolean) => {
    editor().record(piece, goesOn)
    lastWritten = piece
  }

  return {
    press(p: number, step: number, nowSec: number) {
      const { piece: before, undoStack } = editor()
      const { piece, press } = recordPadPress(before, p, step, nowSec)
      const loopSec = before.time.cycleSteps * stepSecondsFor(before)
      if (before !== lastWritten) song = before
      // However often the child has paused, its song must not fall out of undo.
      const isSongNextToGo = undoStack.length === UNDO_LIMIT && undoStack[0] === song
      const goesOn = nowSec - lastPressSec < loopSec || isSongNextToGo
      write(piece, before === lastWritten && goesOn)
      lastPressSec = nowSec
      held.set(p, { press, note: noteOf(press) })
    },
    release(p: number, nowSec: number) {
      const { press, note } = held.get(p) ?? {}
      held.delete(p)
      // After an undo another note may stand there, which keeps its length.
      if (press && isRecording() && noteOf(press) === note)
        write(recordPadRelease(editor().piece, press, nowSec), true)
    },
  }
}
