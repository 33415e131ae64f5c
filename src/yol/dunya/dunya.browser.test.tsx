import '@tuvo/ui/styles.css'
import { Activity } from 'react'
import { afterEach, expect, it, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { setWorldPref } from '../../store/worldMode'
import {
  Actor,
  fitFloorView,
  floorPointOnScreen,
  Hit,
  Stage,
  sceneScale,
  Tile,
  WorldOrFlat,
} from './index'

const floor = { x: 110, y: 100, w: 400, d: 240 }
const view = fitFloorView(floor, [])
const box = { w: 640, h: 400 }
const scale = sceneScale(box.w, box.h, view.content)

afterEach(() => vi.restoreAllMocks())

function World({ x = 200, shake = 0, onTap = () => {} }) {
  return (
    <Stage
      label="Land"
      box={box}
      scale={scale}
      pan={view.pan}
      floor={floor}
      hits={<Hit box={{ x: 0, y: 0, w: 60, h: 60 }} label="Stone" onTap={onTap} isDisabled />}
    >
      <Tile x={200} y={220} size={64} height={23} testId="tile">
        1
      </Tile>
      <Actor x={x} y={220} z={23} tileSize={64} shake={shake} enter={false} testId="zunu" />
    </Stage>
  )
}

function middleOf(element: Element): [number, number] {
  const { left, top, width, height } = element.getBoundingClientRect()
  return [left + width / 2, top + height / 2]
}

it('draws each point of the land where the geometry says', async () => {
  const screen = await render(<World />)
  const frame = screen.getByRole('group', { name: 'Land' }).element() as HTMLElement
  await expect.poll(() => frame.dataset.pace).toMatch(/ n=\d+ avg=/)
  const seen = floorPointOnScreen({ x: 200, y: 220, z: 23 }, view.pan)
  const [x, y] = middleOf(frame)
  const [tileX, tileY] = middleOf(screen.getByTestId('tile').element())
  expect(Math.abs(tileX - x - (seen.x - 353) * scale)).toBeLessThan(1)
  expect(Math.abs(tileY - y - (seen.y - 243) * scale)).toBeLessThan(1)
})

it('lets Zunu travel to his new place, and answers taps that lead nowhere', async () => {
  const onTap = vi.fn()
  const screen = await render(<World onTap={onTap} />)
  const zunu = screen.getByTestId('zunu').element()
  const [start] = middleOf(zunu)
  await screen.rerender(<World x={400} onTap={onTap} />)
  expect(middleOf(zunu)[0] - start).toBeLessThan(20)
  await expect.poll(() => middleOf(zunu)[0] - start).toBeGreaterThan(150 * scale)
  const stone = screen.getByRole('button', { name: 'Stone' }).element() as HTMLElement
  stone.click()
  expect(onTap).toHaveBeenCalled()
})

it('lets Zunu shake his head once, and not again when he has only been out of sight', async () => {
  const animate = vi.spyOn(Element.prototype, 'animate')
  const world = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <World shake={1} />
    </Activity>
  )
  const screen = await render(world('visible'))
  await screen.rerender(world('hidden'))
  await screen.rerender(world('visible'))
  expect(animate).toHaveBeenCalledOnce()
})

it.each([
  ['a world where it fits', 500, 'no-preference', 'world 500'],
  ['the flat picture where it does not', 300, 'no-preference', 'flat'],
  ['the flat picture to those who want no motion', 500, 'reduce', 'flat'],
])('shows %s', async (_, width, motion, shown) => {
  setWorldPref(true)
  const matchMedia = window.matchMedia.bind(window)
  vi.spyOn(window, 'matchMedia').mockImplementation((query) =>
    matchMedia(query.includes('reduced-motion') && motion === 'reduce' ? 'all' : query),
  )
  const screen = await render(
    <div style={{ display: 'flex', width, height: 300 }}>
      <WorldOrFlat
        fits={({ w }) => w > 400}
        world={({ w }) => <p>world {w}</p>}
        flat={<p>flat</p>}
      />
    </div>,
  )
  await expect.element(screen.getByText(shown)).toBeVisible()
})

it('turns flat with its room, however late that is measured after the window', async () => {
  setWorldPref(true)
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  const width = vi.spyOn(window, 'innerWidth', 'get')
  const resizeWindow = (to: number) => {
    width.mockReturnValue(to)
    window.dispatchEvent(new Event('resize'))
  }
  const room = (width: number) => (
    <div style={{ display: 'flex', width, height: 300 }}>
      <WorldOrFlat fits={({ w }) => w > 400} world={() => <p>world</p>} flat={<p>flat</p>} />
    </div>
  )
  const screen = await render(room(300))
  await screen.rerender(room(500))
  await wait(200)
  resizeWindow(500)
  await wait(100)
  resizeWindow(900)
  await screen.rerender(room(300))
  await wait(1200)
  await expect.element(screen.getByText('flat')).toBeVisible()
})

it('fills a room that has grown from the first picture on', async () => {
  setWorldPref(true)
  const { container } = await render(
    <div style={{ display: 'flex', width: 500, height: 300 }}>
      <WorldOrFlat fits={() => true} world={({ w }) => <p>world {w}</p>} flat={<p>flat</p>} />
    </div>,
  )
  container.querySelector('div')!.style.width = '600px'
  // What is sent just before the picture arrives right after it.
  const { port1, port2 } = new MessageChannel()
  const seen = new Promise((resolve) => {
    port1.onmessage = () => resolve(container.textContent)
  })
  requestAnimationFrame(() => port2.postMessage(null))
  expect(await seen).toBe('world 600')
})
