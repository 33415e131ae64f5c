import { createPiece } from '@tuvo/kiremo'
import { levelRows } from '@tuvo/theory'
import { Activity } from 'react'
import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { deleteRecord, listPieceRecords, savePieceRecord } from '../../db'
import { lessonIdFor, lessonPieceId } from '../compose/drafts'
import { useTunePool } from './useTunePool'

const id = lessonPieceId(lessonIdFor(1, false))
const rows = levelRows('kutu', 'major')

async function saveTune(stones: number) {
  const melody = Array.from({ length: stones }, (_, step) => ({ p: 60, step, len: 1, vel: 90 }))
  const sections = { A: { melody, bass: [] } }
  await savePieceRecord({ ...createPiece({ level: 'kutu' }), id, sections })
}

function Pool({ isConcert }: { isConcert: boolean }) {
  const [first] = useTunePool({ week: 1, fromLesson: true, rows, otherPieces: isConcert })
  return <p>{first.kind === 'piece' && `${first.notes.length} taş`}</p>
}

test.each([
  ['a game that is shown again keeps the tune that it was played with', false, '1 taş'],
  ['a concert that is given again has the tune as it is now', true, '2 taş'],
])('%s', async (_, isConcert, shown) => {
  onTestFinished(() => void deleteRecord('pieces', id))
  const game = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Pool isConcert={isConcert} />
    </Activity>
  )
  await saveTune(1)
  const screen = await render(game('visible'))
  await expect.element(page.getByText('1 taş')).toBeVisible()
  await screen.rerender(game('hidden'))
  await saveTune(2)
  await screen.rerender(game('visible'))
  // The database answers in order, so by then the game has its answer, too.
  for (const _ of [1, 2]) await listPieceRecords()
  await expect.element(page.getByText(shown)).toBeVisible()
})

function Titles() {
  const pool = useTunePool({ week: 1, rows, otherPieces: true })
  return <p>{pool.flatMap(({ title }) => title ?? []).join(', ')}</p>
}

test('the newest pieces come first, as a concert offers only a few', async () => {
  const saved = { Yeni: 2, Eski: 1, 'En yeni': 3 }
  onTestFinished(() => Object.keys(saved).forEach((title) => void deleteRecord('pieces', title)))
  const melody = [{ p: 60, step: 0, len: 1, vel: 90 }]
  for (const [title, at] of Object.entries(saved)) {
    const piece = createPiece({ id: title, title, level: 'kutu' })
    await savePieceRecord({ ...piece, sections: { A: { melody, bass: [] } } }, at)
  }
  await render(<Titles />)
  await expect.element(page.getByText('En yeni, Yeni, Eski')).toBeVisible()
})
