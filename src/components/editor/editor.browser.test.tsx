import '@tuvo/ui/styles.css'
import { firstPiece } from '@tuvo/kiremo'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import EditorPage from './EditorPage'

beforeAll(() => initI18n('tr'))

test.each(['grid', 'staff'] as const)(
  'on the shortest phones stones and buttons stay in sight beside open tools, view %s',
  async (view) => {
    await page.viewport(360, 520)
    useEditorStore.getState().resetPiece(firstPiece())
    useEditorStore.getState().setView(view)
    const { container } = await render(<EditorPage />)
    container.id = 'root'
    await page.getByRole('button', { name: 'Kontrol çubuğu' }).click()
    const boxOf = (selector: string) => container.querySelector(selector)!.getBoundingClientRect()
    const play = boxOf('.control-play')
    expect(document.elementFromPoint(play.left + 20, play.top + 2)?.closest('button')).toBeTruthy()
    expect(boxOf('.board').height).toBeGreaterThan(100)
  },
)
