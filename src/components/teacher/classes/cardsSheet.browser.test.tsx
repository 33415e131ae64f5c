import '@tuvo/ui/styles.css'
import '../../shell/shell.css'
import { afterEach, beforeAll, expect, test } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { CardsSheet } from './CardsSheet'

/** What printers leave of an A4 sheet, in CSS pixels. */
const PAPER = { width: 718, height: 1047 }

beforeAll(() => initI18n('tr'))
afterEach(() => cdp().send('Emulation.setEmulatedMedia', { media: '' }))

test.each(['2a-', '2026-2A-01', 'OGRENCI-2026-2-A-01'])(
  'eight cards with codes like %s1 fill one sheet of paper',
  async (code) => {
    await page.viewport(PAPER.width, PAPER.height)
    await cdp().send('Emulation.setEmulatedMedia', { media: 'print' })
    const cards = Array.from({ length: 8 }, (_, at) => ({
      studentCode: `${code}${at}`,
      joinCode: 'WM4WMG',
      card: 'GAWXG4',
    }))
    const { container } = await render(<CardsSheet cards={cards} onDismiss={() => {}} />)
    expect(container.scrollHeight).toBeLessThan(PAPER.height)
    expect(container.scrollWidth).toBeLessThanOrEqual(PAPER.width)
    const lines = document.createRange()
    lines.selectNodeContents(page.getByText('WM4WMG').first().element())
    expect(lines.getClientRects()).toHaveLength(1)
  },
)
