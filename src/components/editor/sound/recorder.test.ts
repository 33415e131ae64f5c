import { createPiece } from '@tuvo/kiremo'
import { expect, test } from 'vitest'
import { useEditorStore } from '../../../store/editor'
import { UNDO_LIMIT } from '../../../store/editorHistory'
import { makeRecorder } from './recorder'

test('undo leads back to the song, however often the pads have paused over it', () => {
  const { placeNote, resetPiece, undo } = useEditorStore.getState()
  const melody = () => useEditorStore.getState().piece.sections.A!.melody
  resetPiece(createPiece())
  placeNote(60, 0)
  const song = melody()
  const recorder = makeRecorder()
  for (let take = 1; take <= 2 * UNDO_LIMIT; take++) recorder.press(64, take, take * 60)
  for (let back = 0; back < UNDO_LIMIT; back++) undo()
  expect(melody()).toEqual(song)
})
