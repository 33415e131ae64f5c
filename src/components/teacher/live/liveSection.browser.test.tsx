import type { LiveActivity } from '@tuvo/lessons'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { ClassSource } from '../../../classroom/classes'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import type { LiveTransport } from '../../../cloud/live/transport'
import { initI18n } from '../../../i18n'
import { LiveSection } from './LiveSection'

const taught = { id: 'c1', name: '2-A', joinCode: 'ABC234', level: 'kutu', region: 'tr' }
const source = {
  mode: 'cloud',
  listStudents: async () => [{ id: 'one', studentCode: 's1' }],
} as unknown as ClassSource

const game = (rounds: number): LiveActivity => ({
  id: `a${rounds}`,
  sentAt: rounds,
  kind: 'home_game',
  payload: { rounds, level: 'kutu', scaleId: 'major' },
})

beforeAll(() => initI18n('tr'))
afterEach(() => useLiveTeacher.setState(useLiveTeacher.getInitialState()))

test('whoever comes back to a lesson finds the newest answers open, above the others', async () => {
  // The backend tells the newest first, so that it ends up below the others.
  const activities = [1, 2].map((rounds) => ({
    activity: game(rounds),
    closed: false,
    results: new Map([['s1', [100]]]),
  }))
  const transport = { kind: 'realtime' } as LiveTransport
  useLiveTeacher.setState({ transport, classRef: taught, activities })
  await render(<LiveSection source={source} classes={[taught]} />)
  const tables = page.getByRole('group').elements() as HTMLDetailsElement[]
  expect(tables.map(({ open }) => open)).toEqual([true, false])
  await expect.element(page.getByRole('row', { name: 's1 %100 — %100' })).toBeVisible()

  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  await page.getByRole('button', { name: 'Tabloyu kopyala (CSV)' }).first().click()
  await expect.element(page.getByText('Tablo kopyalandı.')).toBeVisible()
  expect(write).toHaveBeenCalledWith('code,S1,S2,avg\ns1,100,,100')
})

test('the answers of another day stay, folded away and with their date', async () => {
  const earlier = [3, 4].map((rounds) => ({
    activity: game(rounds),
    closed: true,
    results: new Map(rounds === 3 ? [['s1', [100]]] : []),
  }))
  const transport = { kind: 'realtime' } as LiveTransport
  useLiveTeacher.setState({ transport, classRef: taught, activities: earlier })
  await render(<LiveSection source={source} classes={[taught]} />)
  await expect.element(page.getByText('Henüz etkinlik gönderilmedi.')).toBeVisible()
  await expect.element(page.getByText('1.01.1970')).toBeVisible()
  const tables = page.getByRole('group').elements() as HTMLDetailsElement[]
  expect(tables.map(({ open }) => open)).toEqual([false])
})

test("a late answer isn't shown for an activity that was sent since", async () => {
  let lose = (_: Error) => {}
  const publishActivity = vi.fn().mockResolvedValue(game(4))
  publishActivity.mockReturnValueOnce(new Promise((_, reject) => (lose = reject)))
  const transport = { kind: 'realtime', publishActivity } as unknown as LiveTransport
  useLiveTeacher.setState({ transport, classRef: taught })
  await render(<LiveSection source={source} classes={[taught]} />)
  const send = page.getByRole('button', { name: 'Eve döndü mü? turunu gönder' })
  await send.click()
  await page.getByLabelText('Tur sayısı').selectOptions('4')
  await send.click()
  await expect.element(page.getByText('Etkinlik sınıfa gönderildi.')).toBeVisible()
  lose(new Error('no answer'))
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(page.getByText('Etkinlik sınıfa gönderildi.')).toBeVisible()
})

test('whoever opens the lesson in a gap of the network finds the children after it', async () => {
  const listStudents = vi.fn().mockRejectedValueOnce(new Error('offline'))
  listStudents.mockResolvedValue([{ id: 'one', studentCode: 's1' }])
  const transport = { kind: 'realtime' } as LiveTransport
  useLiveTeacher.setState({ transport, classRef: taught })
  await render(<LiveSection source={{ ...source, listStudents }} classes={[taught]} />)
  await expect.element(page.getByText('Bağlı öğrenci: 0 / 0')).toBeVisible()
  await expect
    .poll(() => {
      window.dispatchEvent(new Event('online'))
      return listStudents.mock.calls.length
    })
    .toBeGreaterThan(1)
  await expect.element(page.getByText('Bağlı öğrenci: 0 / 1')).toBeVisible()
})
