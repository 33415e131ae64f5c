import '@tuvo/ui/styles.css'
import type { TrainLevel } from '@tuvo/lessons'
import type { CSSProperties } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import { FlatTrain } from './FlatTrain'
import TrainGame from './TrainGame'

const game = page.getByTestId('yol-train')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)

async function open(level: TrainLevel, isWorld = false) {
  setWorldPref(isWorld)
  const { env, given, heard } = makeTestEnv()
  await render(
    <div style={{ display: 'flex', width: 900, height: 700 }}>
      <TrainGame {...given} config={{ kind: 'train', levels: [level] }} />
    </div>,
  )
  const add = async (...kinds: string[]) => {
    for (const kind of kinds) await press(`yol-train-yard-${kind}`)
  }
  return { env, heard, add }
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])('a full track that keeps the rules drives off: %s', async (_, isWorld) => {
  const level = { track: 6, first: 'long', rest: true, supply: { rest: 1 } } as const
  const { env, heard, add } = await open(level, isWorld)
  expect(document.querySelectorAll('[data-world]')).toHaveLength(Number(isWorld))
  await add('rest', 'rest')
  expect(env.onNo).toHaveBeenLastCalledWith('Bu vagondan kalmadı.')
  await add('long', 'long', 'long')
  expect(env.onNo).toHaveBeenLastCalledWith('Yer yok. Bu vagon çok uzun.')
  await add('short')
  expect(env.onNo).toHaveBeenLastCalledWith('İlk vagon uzun olmalı.')
  await press('yol-train-wagon-0')
  expect(fact('wagons')).toBe('long,long,short')
  await add('short')
  expect(env.onNo).toHaveBeenLastCalledWith('Bir boş vagon ekle. O bir sus.')
  await press('yol-train-wagon-3')
  expect(heard).toHaveLength(0)

  await add('rest')
  expect(fact('phase')).toBe('drive')
  expect(heard).toEqual([[60, 60, 60]])
  await press('yol-train-wagon-0')
  await pass(1600)
  expect(fact('wagons')).toBe('long,long,short,rest')
  expect(env.onOk).toHaveBeenCalledOnce()
})

test("Zunu's own rhythm is found by ear", async () => {
  const { env, heard, add } = await open({ track: 3, match: ['short', 'long'] })
  await press('yol-train-hear')
  expect(heard).toEqual([[60, 60]])
  await pass(800)
  await add('long', 'short')
  expect(env.onNo).toHaveBeenLastCalledWith("Bu Zunu'nun ritmi değil. Bir daha dinle.")
  await press('yol-train-play')
  await pass(800)
  expect(env.onOk).not.toHaveBeenCalled()
  await press('yol-train-again')
  await add('short', 'long')
  await pass(800)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a train of six stands in one row in the low picture of a small phone', async () => {
  const box = { '--box-w': '336px', '--box-h': '104px', width: 336, height: 104 }
  await render(
    <div style={{ display: 'grid', ...box } as CSSProperties}>
      <FlatTrain
        track={6}
        wagons={['long', 'short']}
        degree={1}
        isDriving={false}
        rollMs={0}
        isLocked={false}
        shakes={0}
        isLit={() => false}
        labelOf={String}
        onTakeOff={() => {}}
      />
    </div>,
  )
  const places = [...document.querySelectorAll('.train-rail > *')]
  expect(places).toHaveLength(6)
  expect(new Set(places.map((place) => place.getBoundingClientRect().bottom)).size).toBe(1)
})
