import { readFileSync } from 'node:fs'
import { expect, type Page, test } from '@playwright/test'
import { isClick, listen, pitchOf } from './ears'

async function openSoundTest(page: Page) {
  await listen(page)
  await page.goto('/#ses-test')
}

test('the demo plays in steady time and follows its settings', async ({ page }) => {
  await openSoundTest(page)
  const play = page.getByTestId('audio-test-play')
  const tonesBegun = (count: number) =>
    page.waitForFunction((least) => window.ears.tones.length >= least, count)
  await play.click()
  await expect(play).toHaveText('Durdur')
  await tonesBegun(4)
  await page.getByLabel(/^Tempo/).fill('160')
  await tonesBegun(8)
  await page.getByLabel('Vuruş tıkı').uncheck()
  await page.getByLabel(/^Ses düzeyi/).fill('0')
  await expect.poll(() => page.evaluate(() => window.ears.loudness(392))).toBeLessThan(-100)
  await expect(play).toHaveText('Çal')

  const tones = await page.evaluate(() => window.ears.tones)
  const notes = tones.filter((tone) => !isClick(tone))
  const clicks = tones.filter(isClick)
  const rising = [60, 64, 67, 72]
  expect(notes.map(pitchOf)).toEqual([...rising, 67, 65, 62, 60, ...rising])
  expect(clicks.slice(0, 4).map(({ hz }) => hz)).toEqual([1320, 880, 880, 880])
  expect(clicks.length).toBeLessThan(notes.length)
  const gaps = notes.slice(1).map(({ time }, index) => time - notes[index].time)
  expect(gaps[0]).toBeCloseTo(0.625, 6)
  expect(gaps.at(-1)).toBeCloseTo(0.375, 6)
})

test('two held pads sound together until they are released', async ({ page }) => {
  await openSoundTest(page)
  const pads = [page.getByTestId('audio-pad-1'), page.getByTestId('audio-pad-5')]
  const loudness = () => page.evaluate(() => [261.6, 392].map(window.ears.loudness))
  for (const pad of pads) await pad.dispatchEvent('pointerdown')
  await page.waitForTimeout(600)
  for (const level of await loudness()) expect(level).toBeGreaterThan(-60)
  for (const pad of pads) await pad.dispatchEvent('pointerup')
  await page.waitForTimeout(600)
  for (const level of await loudness()) expect(level).toBeLessThan(-100)
})

test('the demo leaves as a WAV file', async ({ page }) => {
  await page.goto('/#ses-test')
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'WAV indir' }).click()
  const file = await download
  expect(file.suggestedFilename()).toBe('Ses-Testi.wav')
  expect(readFileSync(await file.path())).toHaveLength(1_358_324)
})
