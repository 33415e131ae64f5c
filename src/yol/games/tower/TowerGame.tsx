import { towerSize, towerSolution } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  GameStone,
  Prompt,
  useGamePlayer,
} from '../../kit'
import { judgeTower, letterOf, rising, toggleTowerPick } from './rules'
import { Tower } from './Tower'
import './tower.css'

const CHORD_SEC = 1.8

/** Stones that sound together: found by ear, calm, tense, or at home. */
export default function TowerGame({ env, config }: GameProps<'tower'>) {
  const { t } = useTranslation()
  const { task, degrees, target = [], contains = 1 } = config
  const size = towerSize(config)
  const [picked, setPicked] = useState<readonly number[]>(
    () => (env.isDone && towerSolution(config)) || [],
  )
  const [isFound, setIsFound] = useState(false)
  const player = useGamePlayer(env)
  const isLocked = isFound || env.isDone
  const isHidden = task === 'find' && !env.isDone

  const hear = (chord: readonly number[], whose: 'own' | 'zunu', onEnd?: () => void) =>
    player.play(
      chord.map((d) => ({ d, at: 0, dur: CHORD_SEC, tag: whose })),
      onEnd,
    )
  /** Plays the child's tower. A full one is judged after that, whichever way it was started. */
  const hearOwn = (tower: readonly number[]) => {
    if (tower.length < size) return hear(tower, 'own')
    const hint = judgeTower(config, tower)
    setIsFound(!hint)
    hear(tower, 'own', () => {
      if (hint) env.onNo(t(`e3c.tower.${hint}`, { n: contains }))
      else env.onOk()
    })
  }
  const tap = (degree: number) => {
    const next = toggleTowerPick(picked, degree, size)
    setPicked(next)
    if (next.length === size) hearOwn(next)
    else if (next.length > picked.length) player.touch(degree)
  }
  const stoneOf = (degree: number) => (
    <GameStone
      degree={degree}
      len={3}
      isHidden={isHidden}
      letter={letterOf(degrees, degree)}
      state={player.isLit('own') ? 'lit' : 'idle'}
    />
  )
  const floors = Array.from({ length: size }, (_, floor) => picked[floor])
  const floorName = (n: number) => t('e3c.tower.floor', { n })
  return (
    <GameArea
      kind="tower"
      isTall
      squares={degrees.length * 2}
      facts={{
        phase: env.isDone ? 'done' : isFound ? 'playing' : 'build',
        picked: picked.join(),
      }}
    >
      <Prompt />
      <div className="towers">
        {task === 'find' && (
          <Tower
            name={t('e3c.tower.target')}
            floorName={floorName}
            isLit={player.isLit('zunu')}
            floors={floors.map((_, floor) => (
              <GameStone
                key={floor}
                degree={rising(target)[floor]}
                len={3}
                isHidden={isHidden}
                letter="?"
                state={player.isLit('zunu') ? 'lit' : 'idle'}
              />
            ))}
          />
        )}
        <Tower
          name={t('e3c.tower.tower')}
          floorName={floorName}
          isLit={player.isLit('own')}
          testId="yol-tower-floors"
          floors={floors.map((degree) => degree && stoneOf(degree))}
        />
      </div>
      <div className="game-row g-tray" role="group" aria-label={t('e3c.tower.stones')}>
        {rising(degrees).map((degree) => {
          const letter = letterOf(degrees, degree)
          return (
            <GameStone
              key={degree}
              degree={degree}
              len={2}
              isHidden={isHidden}
              letter={letter}
              state={picked.includes(degree) ? 'sel' : 'idle'}
              label={
                isHidden
                  ? t('e3c.tower.candidate', { l: letter })
                  : t('e3c.tower.stone', { d: degree })
              }
              isPressed={picked.includes(degree)}
              disabled={isLocked}
              testId={`yol-tower-stone-${degree}`}
              onClick={() => tap(degree)}
            />
          )
        })}
      </div>
      <Controls>
        {task === 'find' && (
          <GameButton
            icon={<IkonOynat />}
            isPrimary
            glows={env.help >= 1}
            disabled={isLocked}
            testId="yol-tower-target"
            onClick={() => hear(target, 'zunu')}
          >
            {t('e3c.tower.target')}
          </GameButton>
        )}
        <GameButton
          icon={<IkonOynat />}
          disabled={isLocked || picked.length === 0}
          testId="yol-tower-play"
          onClick={() => hearOwn(picked)}
        >
          {t('e3c.tower.play')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
