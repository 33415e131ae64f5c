import { createPiece } from '@tuvo/kiremo'
import type { LessonPack } from '@tuvo/lessons'
import { cycleIdOfTime } from '@tuvo/theory'
import { handOverTablet } from '../../src/cloud/sync/tablet'
import { openKept } from '../../src/drawer'
import { listLibraryPieces, saveCurrentPiece } from '../../src/library'
import { keepStepsDone, readStepsDone } from '../../src/store/begunLessons'
import { useEditorStore } from '../../src/store/editor'
import { useYolProgress } from '../../src/store/yolProgress'
import { useYolRewards } from '../../src/store/yolRewards'
import { readLessonPieceDraft } from '../../src/yol/compose/drafts'
import { followLessonPiece } from '../../src/yol/compose/follow'
import { recordFinish } from '../../src/yol/player/recordFinish'
import { addStepSeconds, readStepTimes, writeStepTimes } from '../../src/yol/player/stepTimes'
import { readYolTunes } from '../../src/yol/tunes/tunes'
import { saveYolTune } from '../../src/yol/tunes/upload'

const editor = () => useEditorStore.getState()
const countNotes = () => editor().piece.sections.A!.melody.length
const placeNext = () => editor().placeNote(1000 + countNotes(), 0)

const { level, scaleId, time } = createPiece()
const cycleId = cycleIdOfTime(time)
const pack = { level, scaleId, cycleId, steps: [] as LessonPack['steps'] } as LessonPack
/** When each stone of the lesson's piece was placed. */
const placedAt: number[] = []

// Called by the tests from outside. The first two answer how many notes there are.
Object.assign(window, {
  async openEditor() {
    await editor().initDraft()
    return countNotes()
  },
  writeNote() {
    placeNext()
    return countNotes()
  },
  /** Answers how many pieces the library holds afterwards. */
  async saveAgain() {
    placeNext()
    await saveCurrentPiece('Parça')
    return (await listLibraryPieces()).length
  },
  /** Answers the weeks that are finished, those with a star and with a tune, and what was begun. */
  async openPath() {
    await openKept()
    const { completed } = useYolProgress.getState().progress
    const tunes = readYolTunes().map(({ week }) => week)
    const begun = completed.filter((week) => readStepsDone(week).length > 0)
    return [completed, useYolRewards.getState().rewards.lessonStars, tunes, begun]
  },
  /** Answers when the celebration would show. */
  async finishLesson(week: number) {
    keepStepsDone(week, [0, 1])
    saveYolTune(week, [1, 2, 3, 1])
    await recordFinish({ ...pack, week }, false)
  },
  /** Answers what is on the tablet: the weeks with a tune, and how many pieces. */
  async lookAround() {
    await openKept()
    return [readYolTunes().map(({ week }) => week), (await listLibraryPieces()).length]
  },
  async comeAs(child: string) {
    await handOverTablet({ ownerId: child, userId: child }, 'signedOut')
  },
  /** Goes on with the piece of a lesson, quickly and without a pause, while its stopwatch runs. */
  async openLesson() {
    await openKept()
    await editor().initDraft()
    const found = readLessonPieceDraft('h01', 'h01', pack)
    editor().beginDictation(found ?? createPiece())
    const notes = countNotes()
    followLessonPiece('h01')
    setInterval(() => {
      placeNext()
      placedAt.push(Date.now())
      writeStepTimes(addStepSeconds(readStepTimes(), 1, 0, 0.1))
    }, 100)
    return notes
  },
  /** Answers how many stones a child would miss. */
  oldStones() {
    const isNew = (at: number) => Date.now() - at < 1000
    return countNotes() - placedAt.filter(isNew).length
  },
})
