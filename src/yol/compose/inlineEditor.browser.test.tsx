import { createPiece, placeNote } from '@tuvo/kiremo'
import type { LessonPack } from '@tuvo/lessons'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { InlineEditor } from './InlineEditor'

const store = useEditorStore.getState
const pack = {
  week: 3,
  title: { tr: 'Basamaklar', en: 'Steps' },
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c8',
  tempo: 80,
} as LessonPack
const ownPiece = placeNote(createPiece({ title: 'Benim' }), { p: 60, step: 0, len: 1 }, 'melody')
const playMine = () => page.getByRole('button', { name: 'Benimkini çal' })
const saveMine = () => page.getByRole('button', { name: 'Parçalarıma kaydet' })

const lesson = { pack, view: 'grid', lessonId: 'h03', sessionKey: 'h03' } as const

beforeAll(() => initI18n('tr'))
beforeEach(async () => {
  localStorage.clear()
  await store().initDraft()
  store().loadPiece(ownPiece)
})

test("a lesson piece is found again, at the tempo of the lesson, and the child's own piece comes back", async () => {
  const first = await render(<InlineEditor {...lesson} />)
  await expect.element(playMine()).toBeDisabled()
  store().placeNote(62, 0)
  await first.unmount()
  expect(store().piece).toBe(ownPiece)

  await render(<InlineEditor {...lesson} pack={{ ...pack, tempo: 96 }} />)
  await expect.element(playMine()).toBeEnabled()
  expect(store().piece.sections.A?.melody.map(({ p }) => p)).toEqual([62])
  expect(store().piece.time.tempo.bpm).toBe(96)
})

test('the next step goes on with the very last stone of the step before', async () => {
  const { rerender } = await render(<InlineEditor key={1} {...lesson} />)
  await expect.element(playMine()).toBeDisabled()
  store().placeNote(62, 0)
  await rerender(<InlineEditor key={2} {...lesson} />)
  await expect.element(playMine()).toBeEnabled()
})

test('playing passes a piece that keeps the rules, once it was heard', async () => {
  const onPassed = vi.fn()
  const onMissing = vi.fn()
  await render(
    <InlineEditor {...lesson} check={{ lastDegree: 1 }} {...{ onPassed, onMissing }} mustEdit />,
  )
  await expect.element(playMine()).toBeInTheDocument()
  store().placeNote(62, 0)
  await playMine().click()
  expect(onMissing.mock.calls).toEqual([['last']])
  await expect.element(playMine()).toBeEnabled()
  expect(onPassed).not.toHaveBeenCalled()

  store().placeNote(60, 1)
  await playMine().click()
  await expect.poll(() => onPassed).toHaveBeenCalledOnce()
})

test('saving passes where saving is the task, and a piece from before needs a change', async () => {
  const onPassed = vi.fn()
  const onMissing = vi.fn()
  const check = { minTiles: 1, saved: true } as const
  const first = await render(<InlineEditor {...lesson} />)
  await expect.element(saveMine()).toBeInTheDocument()
  store().placeNote(60, 0)
  await first.unmount()

  await render(<InlineEditor {...lesson} check={check} {...{ onPassed, onMissing }} mustEdit />)
  await expect.element(playMine()).toHaveClass('pri')
  await saveMine().click()
  await expect.poll(() => onMissing.mock.calls).toEqual([['edit']])
  store().placeNote(64, 2)
  await expect.element(saveMine()).toHaveClass('pri')
  await saveMine().click()
  await expect.poll(() => onPassed).toHaveBeenCalledOnce()
  await expect.element(page.getByText("Kaydedildi ✓ Parçalarım'da.")).toBeVisible()
})
