import { readFileSync } from 'node:fs'
import { expect, test } from '@playwright/test'

const texts = ['tr', 'tr.bundles', 'en', 'en.bundles'].map((name) =>
  readFileSync(`src/i18n/texts/${name}.json`, 'utf8'),
)

const faces = [
  { family: '--g-display', weight: '600' },
  { family: '--g-text', weight: '400' },
  { family: '--g-text', weight: '700' },
]

test('every letter of the texts comes from our own fonts', async ({ page }) => {
  await page.goto('/#menu')
  const client = await page.context().newCDPSession(page)
  await client.send('DOM.enable')
  await client.send('CSS.enable')

  for (const { family, weight } of faces) {
    await page.evaluate(
      async (wanted) => {
        const sample = document.createElement('p')
        sample.id = 'sample'
        sample.style.fontFamily = `var(${wanted.family})`
        sample.style.fontWeight = wanted.weight
        sample.textContent = wanted.text
        document.getElementById('sample')?.remove()
        document.body.append(sample)
        sample.getBoundingClientRect()
        await document.fonts.ready
      },
      { family, weight, text: texts.join('') },
    )
    const { root } = await client.send('DOM.getDocument')
    const { nodeId } = await client.send('DOM.querySelector', {
      nodeId: root.nodeId,
      selector: '#sample',
    })
    const { fonts } = await client.send('CSS.getPlatformFontsForNode', { nodeId })
    expect(fonts.length).toBeGreaterThan(0)
    expect(fonts.filter((font) => !font.isCustomFont)).toEqual([])
  }
})

test('iPhones held sideways leave the text its size', async ({ page }) => {
  await page.goto('/#menu')
  const styles = await page.locator('link[rel="stylesheet"]').first().getAttribute('href')
  const file = await page.request.get(styles!)
  expect(await file.text()).toContain('-webkit-text-size-adjust:100%')
})
