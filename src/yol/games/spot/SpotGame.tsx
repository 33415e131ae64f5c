import {
  applySpotChange,
  type GameNote,
  type GameSpec,
  toDegreeNote,
  totalLength,
} from '@tuvo/lessons'
import { buttonClass, joinClasses } from '@tuvo/ui'
import { type CSSProperties, useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { GameStone } from '../../kit/GameStone'
import { HeadSlot } from '../../kit/HeadInfo'
import { TapToHearNote } from '../../kit/TapToHearNote'
import type { GameEnv } from '../../kit/types'
import { useAutoPlayOnce } from '../../kit/useAutoPlayOnce'
import { useGamePlayer } from '../../kit/useGamePlayer'
import { retryDelayMs } from '../../kit/verdict'
import { type RowName, spotEvents } from './events'
import '../games.css'
import './spot.css'

/** More stones than this are drawn narrower. */
const NARROW_AFTER = 10

interface SpotGameProps {
  env: GameEnv
  play: GameNote[]
  config: Extract<GameSpec, { kind: 'spot' }>
}

/** Two tunes that differ in one stone: the child finds it in the second. */
export default function SpotGame({ env, play, config }: SpotGameProps) {
  const { t } = useTranslation()
  const { ctl, help, isDone } = env
  const { index: changedIndex } = config.change
  const tunes = {
    a: play.map(toDegreeNote),
    b: applySpotChange(play, config.change).map(toDegreeNote),
  }
  const [isHeard, setIsHeard] = useState(false)
  const [isBusy, setIsBusy] = useState(false)
  const [lit, setLit] = useState<{ row: RowName; index: number }>()
  const [picked, setPicked] = useState<{ index: number; isRight: boolean }>()
  const player = useGamePlayer(env)

  const playBoth = () => {
    const events = spotEvents(tunes.a, tunes.b, env.stepSec)
    setIsBusy(true)
    setPicked(undefined)
    player.play(events, {
      onStep: (i) => setLit(events[i]),
      onEnd: () => {
        setLit(undefined)
        setIsBusy(false)
        setIsHeard(true)
      },
    })
  }

  const pick = (index: number) => {
    if (!isHeard || isBusy || picked || isDone) return
    ctl.activity()
    const isRight = index === changedIndex
    setPicked({ index, isRight })
    if (isRight) return env.onOk()
    env.onNo(t('ek.verdict.askNo'))
    player.timers.later(playBoth, retryDelayMs())
  }

  const needsTap = useAutoPlayOnce(env.autoPlayMs, isBusy || isHeard, playBoth)
  const helpAgain = useEffectEvent(() => {
    if (!isDone) playBoth()
  })
  useEffect(() => {
    if (help >= 2) helpAgain()
  }, [help])

  const stateOf = (row: RowName, index: number) => {
    if (row === 'b' && picked?.index === index) return picked.isRight ? 'ok' : 'no'
    return lit?.row === row && lit.index === index ? 'lit' : 'idle'
  }
  const labelOf = (index: number, { d, len }: { d: number; len: number }) => {
    const kind = d === 0 ? t('ek.game.rest') : len >= 2 ? t('ek.game.long') : ''
    return `${t('ek.game.stone', { n: index + 1 })} ${kind}`.trim()
  }
  const squares = Math.max(totalLength(tunes.a), totalLength(tunes.b))
  const isNarrow = play.length > NARROW_AFTER
  const isLocked = !isHeard || isBusy || picked !== undefined
  const glows = needsTap || (help >= 1 && !isHeard)

  return (
    <div
      className="rv-yol-area rv-yg-spot"
      data-testid="yol-spot"
      data-heard={isHeard}
      data-busy={isBusy || picked !== undefined}
      data-change={changedIndex}
    >
      <HeadSlot slot="hint">
        <p className="rv-yol-note">{t('ek.game.spotPrompt')}</p>
      </HeadSlot>
      {(['a', 'b'] as const).map((row) => (
        <div
          key={row}
          className={joinClasses(
            'rv-yg-row g-quiet',
            row === 'a' ? 'g-rail' : 'g-tray',
            isNarrow && (row === 'a' ? 'is-ref' : 'is-narrow'),
          )}
          style={{ '--squares': squares } as CSSProperties}
          data-testid={`yol-spot-row-${row}`}
        >
          <span className="rv-yg-rowno" aria-hidden="true">
            {t(row === 'a' ? 'ek.game.spotFirst' : 'ek.game.spotSecond')}
          </span>
          {tunes[row].map((note, index) => (
            <GameStone
              key={index}
              degree={note.d}
              len={note.len}
              state={stateOf(row, index)}
              label={labelOf(index, note)}
              testId={`yol-spot-${row}-${index}`}
              disabled={row === 'b' && isLocked}
              onClick={row === 'b' ? () => pick(index) : undefined}
            />
          ))}
        </div>
      ))}
      <button
        type="button"
        className={buttonClass(
          { size: 'large', isPrimary: !isHeard },
          'rv-yol-playbig',
          glows && 'rv-yol-glow',
        )}
        disabled={isBusy || isDone}
        data-testid="yol-spot-play"
        onClick={() => {
          ctl.activity()
          playBoth()
        }}
      >
        <IkonOynat />
        {t('ek.game.spotPlay')}
      </button>
      {needsTap && <TapToHearNote />}
    </div>
  )
}
