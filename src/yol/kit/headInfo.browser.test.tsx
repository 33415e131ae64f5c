import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { HeadInfo, HeadInfoProvider, HeadSlot } from './HeadInfo'

test('what moves into the header and back stays the same, with all it holds', async () => {
  await page.viewport(1200, 800)
  await render(
    <HeadInfoProvider>
      <header>
        <HeadInfo part="info" />
      </header>
      <main>
        <HeadSlot slot="hint">
          <input aria-label="Ad" />
        </HeadSlot>
      </main>
    </HeadInfoProvider>,
  )
  const field = page.getByLabelText('Ad')
  await field.fill('Zunu')
  const element = field.element()
  const place = () => element.closest('header, main')?.tagName
  expect(place()).toBe('HEADER')

  await page.viewport(600, 800)
  await expect.poll(place).toBe('MAIN')
  await page.viewport(1200, 800)
  await expect.poll(place).toBe('HEADER')
  expect(field.element()).toBe(element)
  await expect.element(field).toHaveValue('Zunu')
})
