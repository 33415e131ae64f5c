import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import DrawGame from './DrawGame'

const game = page.getByTestId('yol-draw')

/** Draws along these points of the field: 0 to 1, from the left and from the top. */
async function drawLine(points: [x: number, y: number][]) {
  const sheet = page.getByTestId('yol-draw-canvas').element()
  const field = sheet.querySelector('.band-field')!.getBoundingClientRect()
  const send = (type: string, [x, y]: [number, number]) =>
    sheet.dispatchEvent(
      new PointerEvent(type, {
        bubbles: true,
        isPrimary: true,
        pointerId: 1,
        clientX: field.left + x * field.width,
        clientY: field.top + y * field.height,
      }),
    )
  send('pointerdown', points[0])
  for (const point of points) send('pointermove', point)
  await pass(1)
  send('pointerup', points[points.length - 1])
  await pass(1)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('every drawing is heard, and the right one wins when it has sounded', async () => {
  const { env, given, heard } = makeTestEnv()
  const config = { kind: 'draw' as const, contour: 'up' as const, degrees: [1, 3, 5] }
  await render(
    <div style={{ width: 500, '--room-w': '500px', '--room-h': '400px' } as React.CSSProperties}>
      <DrawGame {...given} config={config} />
    </div>,
  )
  await drawLine([
    [0.1, 0.9],
    [0.15, 0.1],
  ])
  expect(env.onNo).toHaveBeenLastCalledWith('Çizgin kısa kaldı. Soldan sağa, daha uzun çiz.')
  expect(heard).toHaveLength(0)

  await drawLine([
    [0.05, 0.1],
    [0.95, 0.9],
  ])
  expect(env.onNo).toHaveBeenLastCalledWith('Olmadı. Çizgi yalnız yukarı çıksın.')
  expect(heard[0]).toEqual([67, 67, 67, 64, 64, 60, 60, 60])
  await pass(4100)
  await press('yol-draw-again')
  expect(game.element().getAttribute('data-notes')).toBe('')

  await drawLine([
    [0.05, 0.9],
    [0.95, 0.1],
  ])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(4100)
  expect(env.onOk).toHaveBeenCalledOnce()
})
