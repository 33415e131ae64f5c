import { type EndingLevel, endingStatus, foldUpperHome, isHomeDegree } from '@tuvo/lessons'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  DragPiece,
  emptySlots,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  GameStone,
  Prompt,
  Rounds,
  SlotPlace,
  type Slots,
  tuneEvents,
  tuneStepSec,
  useDrag,
  useGamePlayer,
} from '../../kit'
import './ending.css'

const WON_MS = 300

/** Tunes without their last note: those that end on the home sound come home. */
export default function EndingGame({ env, config }: GameProps<'ending'>) {
  return (
    <Rounds env={env} flow={flows.puzzle} rounds={config.levels}>
      {(env, level) => <EndingRound env={env} level={level} />}
    </Rounds>
  )
}

function EndingRound({ env, level }: { env: GameEnv; level: EndingLevel }) {
  const { t } = useTranslation()
  const { tunes, home } = level
  const [endings, setEndings] = useState<Slots<number>>(() =>
    env.isDone
      ? tunes.map((_, row) => level.endings.find((d) => isHomeDegree(d) === row < home))
      : emptySlots(tunes.length),
  )
  const [chosen, setChosen] = useState<number>()
  const [playing, setPlaying] = useState<number>()
  const player = useGamePlayer(env)
  const spacing = tuneStepSec(env.stepSec)
  const isLocked = player.isPlaying || player.isWaiting || env.isDone
  const statusOf = (endings: Slots<number>) =>
    endingStatus(
      level,
      endings.map((ending) => ending ?? null),
    )
  const isSolved = !player.isPlaying && statusOf(endings) === 'ok'

  const hear = (row: number, ending: number, onEnd?: () => void) => {
    setPlaying(row)
    player.play(tuneEvents([...tunes[row], ending], spacing), onEnd)
  }
  /** Whether it comes home is told by the ear first. */
  const lay = (ending: number, row: number) => {
    const next = endings.map((held, at) => (at === row ? ending : held))
    setChosen(undefined)
    setEndings(next)
    hear(row, ending, () => {
      const status = statusOf(next)
      if (status === 'ok') player.soon(env.onOk, WON_MS)
      if (status === 'tooMany') env.onNo(t('e4a.ending.noMany'))
      if (status === 'tooFew') env.onNo(t('e4a.ending.noFew'))
    })
  }
  const tapSlot = (row: number) => {
    const ending = endings[row]
    if (chosen !== undefined) lay(chosen, row)
    else if (ending !== undefined) hear(row, ending)
  }
  const drag = useDrag<number>({
    disabled: isLocked,
    onTouch: (ending) => player.touch(ending, { dur: spacing }),
    onTap: (ending) => setChosen(ending === chosen ? undefined : ending),
    onDrop(ending, on) {
      const row = on?.closest<HTMLElement>('[data-tune]')?.dataset.tune
      if (row !== undefined) lay(ending, Number(row))
    },
  })

  const stateOf = (row: number, place: number) =>
    playing === row && player.isLit(place) ? 'lit' : 'idle'
  const isHeard = (row: number) =>
    endings[row] !== undefined && !(player.isPlaying && playing === row)
  const away = tunes.length - home
  const longest = Math.max(...tunes.map(({ length }) => length))
  return (
    <GameArea
      kind="ending"
      facts={{
        placed: endings.map((ending) => ending ?? '_').join(),
        heard: tunes.map((_, row) => Number(isHeard(row))).join(''),
      }}
    >
      <Prompt testId="yol-ending-prompt">
        {t(chosen === undefined ? 'e4a.ending.pick' : 'e4a.ending.place')}
      </Prompt>
      <div
        className="ending-goal"
        role="group"
        aria-label={t('e4a.ending.card')}
        data-testid="yol-ending-card"
      >
        <span>
          {Array.from({ length: home }, (_, index) => (
            <Sign key={index} name="home" />
          ))}
          {t('e4a.ending.cardHome', { n: home })}
        </span>
        <span>
          {Array.from({ length: away }, (_, index) => (
            <Sign key={index} name="away" />
          ))}
          {t('e4a.ending.cardAway', { n: away })}
        </span>
      </div>
      <div
        className="ending-bench"
        role="group"
        aria-label={t('e4a.ending.bench')}
        style={{ '--tunes': tunes.length, '--notes': longest + 1 } as CSSProperties}
      >
        {tunes.map((tune, row) => {
          const ending = endings[row]
          const n = row + 1
          return (
            <div
              key={row}
              className="ending-tune"
              data-tune={row}
              data-testid={`yol-ending-tune-${row}`}
            >
              <div className="game-row g-rail">
                {tune.map((degree, place) => (
                  <GameStone key={place} degree={degree} state={stateOf(row, place)} />
                ))}
                <SlotPlace
                  len={1}
                  label={t(ending === undefined ? 'e4a.ending.slot' : 'e4a.ending.slotFilled', {
                    n,
                  })}
                  state={chosen === undefined || isLocked ? 'idle' : 'next'}
                  disabled={isLocked}
                  testId={`yol-ending-slot-${row}`}
                  onClick={() => tapSlot(row)}
                >
                  {ending === undefined ? undefined : (
                    <GameStone degree={ending} state={stateOf(row, tune.length)} />
                  )}
                </SlotPlace>
              </div>
              {isSolved && ending !== undefined ? (
                <Sign name={isHomeDegree(ending) ? 'home' : 'away'} />
              ) : (
                <GameButton
                  icon={<IkonOynat />}
                  label={t('e4a.ending.hearTune', { n })}
                  disabled={isLocked || ending === undefined}
                  testId={`yol-ending-play-${row}`}
                  onClick={() => ending !== undefined && hear(row, ending)}
                >
                  {undefined}
                </GameButton>
              )}
            </div>
          )
        })}
      </div>
      <Controls>
        <div
          className="game-row g-tray ending-tray"
          role="group"
          aria-label={t('e4a.ending.tray')}
          style={{ '--endings': level.endings.length } as CSSProperties}
        >
          {level.endings.map((ending) => (
            <DragPiece
              key={ending}
              drag={drag}
              piece={ending}
              isSelected={ending === chosen}
              disabled={isLocked}
              label={t('e4a.ending.stone', { d: foldUpperHome(ending) })}
              testId={`yol-ending-stone-${ending}`}
            >
              <GameStone
                degree={ending}
                state={ending === chosen ? 'sel' : 'idle'}
                disabled={isLocked}
              />
            </DragPiece>
          ))}
        </div>
      </Controls>
    </GameArea>
  )
}
