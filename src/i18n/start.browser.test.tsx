import { useTranslation } from 'react-i18next'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { changeLanguage, initI18n, loadBundles, loadLanguage } from '.'

function Lines() {
  const { t } = useTranslation()
  return (
    <>
      <p>{t('yol.say.read')}</p>
      <p>{t('yol.say.beat')}</p>
      <p>{t('e2b.say.beat')}</p>
      {/* @ts-expect-error The compiler refuses a key that no text has. */}
      <p>{t('yol.say.nothing')}</p>
    </>
  )
}

const lines = () => Array.from(document.querySelectorAll('p'), (line) => line.textContent)

test("the games' lines join Zunu's own, and both follow a change of language", async () => {
  await initI18n('en', 'base')
  const { unmount } = await render(<Lines />)
  expect(lines()).toEqual(['Read and do it!', 'yol.say.beat', 'e2b.say.beat', 'yol.say.nothing'])
  await unmount()

  await loadBundles()
  await render(<Lines />)
  expect(lines()).toEqual([
    'Read and do it!',
    'Make your own beat!',
    'Make your own beat!',
    'yol.say.nothing',
  ])
  expect(await loadLanguage('tr')).toBe(true)
  await changeLanguage('tr')
  await expect.element(page.getByText('Oku ve yap!')).toBeVisible()
  expect(lines()[2]).toBe('Kendi ritmini yap!')
})
