import type { LessonPack } from '@tuvo/lessons'
import { useEditorStore } from '../../src/store/editor'
import { useYolProgress } from '../../src/store/yolProgress'
import { useYolRewards } from '../../src/store/yolRewards'
import { recordFinish } from '../../src/yol/player/recordFinish'

const editor = () => useEditorStore.getState()
const countNotes = () => editor().piece.sections.A!.melody.length

// Called by the tests from outside. The first two answer how many notes there are.
Object.assign(window, {
  async openEditor() {
    await editor().initDraft()
    return countNotes()
  },
  writeNote() {
    editor().placeNote(1000 + countNotes(), 0)
    return countNotes()
  },
  /** Answers the weeks that are finished, and those with a star. */
  async openPath() {
    await Promise.all([useYolProgress.getState().restore(), useYolRewards.getState().restore()])
    const { completed } = useYolProgress.getState().progress
    return [completed, useYolRewards.getState().rewards.lessonStars]
  },
  /** Answers when the celebration would show. */
  async finishLesson(week: number) {
    await recordFinish({ week, steps: [] as LessonPack['steps'] } as LessonPack, false)
  },
})
