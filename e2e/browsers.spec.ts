import { test } from '@playwright/test'
import { missingPackages } from '../tools/browser.mjs'
import { browsers } from './browsers'
import { Visitor } from './browsers/visitor'

for (const { name, start, packages } of browsers) {
  test(`a child finds its way in ${name}`, async ({ baseURL }) => {
    test.skip(missingPackages(packages).length > 0, `${packages} not installed`)
    const browser = await start()
    try {
      const child = new Visitor(browser)
      await browser.resize(1024, 768)
      await browser.open(`${baseURL}/#menu`)

      await child.tabTo(['a', 'Settings'])
      await child.press('Enter')
      await child.tabTo(['button', 'Türkçe'])
      await child.press('Enter')
      await child.tabTo(['a', 'Ana menü'])
      await child.press('Enter')
      await child.untilShown(['a', 'Ayarlar'])
    } finally {
      await browser.close()
    }
  })
}
