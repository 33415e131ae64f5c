import { createPiece } from '@tuvo/kiremo'
import type { LevelId } from '@tuvo/theory'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { StaffSlot } from '.'

const store = useEditorStore.getState
const byId = (id: string) => page.getByTestId(id)
const picture = () => byId('staff-host').element().querySelector('svg')

async function showStaff(level: LevelId) {
  store().resetPiece(createPiece({ level }))
  store().loadExample()
  render(<StaffSlot />)
  await expect.poll(picture).toBeTruthy()
}

beforeAll(() => initI18n('tr'))
beforeEach(() => {
  store().setStaffMode('aligned')
  store().setPlaybackState({ isPlaying: false })
})
afterEach(() => vi.restoreAllMocks())

test('a font that cannot be loaded is told, and loaded at the next visit', async () => {
  vi.spyOn(FontFace.prototype, 'load').mockRejectedValue(new Error('offline'))
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const screen = await render(<StaffSlot />)
  await expect.element(byId('staff-error')).toHaveTextContent('Dizek yazı tipi yüklenemedi.')
  await expect.element(byId('staff-svg-btn')).toBeDisabled()
  await expect.element(byId('staff-losses')).toHaveTextContent('Kiriş ve bağ otomatiktir.')
  await screen.unmount()

  vi.restoreAllMocks()
  await showStaff('satir')
  await expect.element(byId('staff-error')).not.toBeInTheDocument()
})

test('a level that does not read yet sees the staff faintly and has no choice', async () => {
  store().setStaffMode('engraved')
  await showStaff('satir')
  await expect.element(byId('staff-card')).toHaveAttribute('data-faint', 'true')
  await expect.element(byId('staff-card')).toHaveAttribute('data-mode', 'aligned')
  await expect.element(byId('staff-tag')).toHaveTextContent('görünür, henüz okunmaz')
  await expect.element(byId('staff-mode-engraved')).not.toBeInTheDocument()
})

test('the playhead moves over the columns while nothing is drawn again', async () => {
  await showStaff('yazar')
  const drawn = picture()
  const playhead = byId('staff-playhead')
  await expect.element(playhead).not.toBeVisible()

  // The example's third note begins at step 4.
  store().setPlaybackState({ isPlaying: true, currentPlayStep: 4 })
  const band = playhead.element().getBoundingClientRect()
  const head = drawn?.querySelectorAll('.vf-notehead')[2].getBoundingClientRect()
  expect(head?.left).toBeGreaterThan(band.left)
  expect(head?.right).toBeLessThan(band.right)
  expect(picture()).toBe(drawn)
  store().setPlaybackState({ isPlaying: false })
  await expect.element(playhead).not.toBeVisible()
})

test('in print the sounding note is marked, where it sounds in the order', async () => {
  await showStaff('kopru')
  store().addSection()
  store().loadExample()
  store().appendToOrder('A')
  await byId('staff-mode-engraved').click()
  await expect.element(byId('staff-host')).toHaveAttribute('data-render-mode', 'engraved')
  const sections = [...(picture()?.querySelectorAll('.rv-staff-section') ?? [])]
  expect(sections.map((letter) => letter.textContent).join('')).toBe('ABA')

  const notes = () => [...(picture()?.querySelectorAll('[data-kind=chord]') ?? [])]
  const playing = () => notes().findIndex((note) => note.matches('.rv-staff-playing'))
  const notesInBar = notes().length / 3
  store().setPlaybackState({ isPlaying: true, playMode: 'loop', currentPlaySection: 'B' })
  store().setPlaybackState({ currentPlayStep: 0 })
  expect(playing()).toBe(notesInBar)
  store().setPlaybackState({ playMode: 'sequence', currentPlayOrderIndex: 2 })
  expect(playing()).toBe(2 * notesInBar)
  store().setPlaybackState({ isPlaying: false })
  expect(playing()).toBe(-1)
})

test('for paper the picture is drawn as wide as a page, and then for the screen again', async () => {
  await showStaff('yazar')
  const width = () => picture()?.getAttribute('width')
  const onScreen = width()
  window.dispatchEvent(new Event('beforeprint'))
  expect(width()).toBe('960')
  window.dispatchEvent(new Event('afterprint'))
  await expect.poll(width).toBe(onScreen)
  expect(onScreen).not.toBe('960')
})

test('the staff leaves as a picture file', async () => {
  await showStaff('yazar')
  const names: string[] = []
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    names.push(this.download)
  })
  await byId('staff-svg-btn').click()
  await expect.poll(() => names).toEqual(['ravelo-dizek.svg'])
})
