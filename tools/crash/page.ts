import { useEditorStore } from '../../src/store/editor'

const editor = () => useEditorStore.getState()
const countNotes = () => editor().piece.sections.A!.melody.length

// Called by the test from outside; each answers how many notes there are.
Object.assign(window, {
  async openEditor() {
    await editor().initDraft()
    return countNotes()
  },
  writeNote() {
    editor().placeNote(1000 + countNotes(), 0)
    return countNotes()
  },
})
