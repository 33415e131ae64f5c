import {
  expandLevels,
  MAP_EXTRA_TAPS,
  MAP_WINDOW_MS,
  type MapLevel,
  mapTimeline,
} from '@tuvo/lessons'
import { joinClasses, stoneColorVar } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  emptySlots,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  isFull,
  notesToEvents,
  PressPad,
  Prompt,
  Rounds,
  type Slots,
  ToyButton,
  useFrames,
  useGamePlayer,
  useMark,
  useSoundCheck,
  useTapRun,
} from '../../kit'
import { MAP_LABELS, mapLabelHint, matchChangeTaps } from './rules'
import './map.css'

const PRESSED_MS = 140
const MOST_LABELS = 4

/** A piece plays; the child hears where it changes, and then names its parts. */
export default function MapGame({ env, config }: GameProps<'map'>) {
  return (
    <Rounds env={env} flow={flows.analysis} rounds={expandLevels(config)}>
      {(env, level) => <MapRound env={env} level={level} />}
    </Rounds>
  )
}

function MapRound({ env, level }: { env: GameEnv; level: MapLevel }) {
  const { t } = useTranslation()
  const { sections = [], form = [], windowMs = MAP_WINDOW_MS, extra = MAP_EXTRA_TAPS } = level
  const { total, notes, blocks, boundaries } = mapTimeline(sections, form)
  const lengthMs = total * env.stepSec * 1000
  const changes = boundaries.map((step) => Math.round(step * env.stepSec * 1000))
  const [tries, setTries] = useState(0)
  const [isLabelling, setIsLabelling] = useState(env.isDone)
  const [letters, setLetters] = useState<Slots<string>>(() =>
    env.isDone ? blocks.map(({ id }) => id) : emptySlots(blocks.length),
  )
  const [selected, setSelected] = useState(0)
  const [isPressed, setIsPressed] = useMark<true>(PRESSED_MS)
  const track = useRef<HTMLDivElement>(null)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()

  const judge = (taps: readonly { ms: number }[]) =>
    matchChangeTaps(
      taps.map(({ ms }) => ms),
      changes,
      windowMs,
    )
  const run = useTapRun(env, {
    player,
    beatSec: 0,
    countIn: 0,
    lengthSec: lengthMs / 1000,
    windowMs,
    earlyMs: 0,
    sounds: () =>
      notes.flatMap(({ d, len, start }) =>
        notesToEvents([{ d, len }], env.stepSec, { from: start * env.stepSec }),
      ),
    worthOf(taps) {
      const { missed, extras } = judge(taps)
      return -missed - extras
    },
    onJudge(taps) {
      const { missed, extras } = judge(taps)
      if (missed === 0 && extras <= extra) setIsLabelling(true)
      else env.onNo(t(missed > 0 ? 'e4e.map.hintMissed' : 'e4e.map.hintExtra'))
    },
  })
  useFrames(run.isLive, () => {
    const at = Math.min(1, Math.max(0, (run.shownMs() ?? 0) / lengthMs))
    track.current?.style.setProperty('--at', at.toFixed(4))
  })
  const play = () =>
    sound.whenSounding(() => {
      setTries(tries + 1)
      run.start()
    })
  const tap = () => {
    setIsPressed(true)
    run.tap(1)
  }
  const label = (letter: string) => {
    const next = letters.map((given, index) => (index === selected ? letter : given))
    const after = next.findIndex((given, index) => given === undefined && index > selected)
    const open = after >= 0 ? after : next.indexOf(undefined)
    setLetters(next)
    if (open >= 0) setSelected(open)
    if (!isFull(next)) return
    const hint = mapLabelHint(blocks, next)
    if (hint) env.onNo(t(`e4e.map.${hint}`))
    else env.onOk()
  }
  const labelCount = Math.min(MOST_LABELS, new Set(blocks.map(({ id }) => id)).size + 1)
  return (
    <GameArea
      kind="map"
      facts={{
        phase: isLabelling ? 'label' : run.isLive ? 'run' : 'idle',
        zero: run.zeroMs,
        total,
        boundaries: boundaries.join(),
        taps: run.taps.length,
        tries,
        labels: letters.map((letter) => letter ?? '_').join(),
      }}
    >
      <Prompt task={t(isLabelling ? 'e4e.map.labelGoal' : 'e4e.map.goal')} testId="yol-map-goal">
        {sound.isSilent ? t('e4e.map.noAudio') : undefined}
      </Prompt>
      <div
        ref={track}
        className={joinClasses('g-rail map-track', run.isLive && 'is-running')}
        role="group"
        aria-label={t('e4e.map.timeline')}
        data-testid="yol-map-track"
      >
        {isLabelling ? (
          blocks.map(({ start, end }, index) => (
            <ToyButton
              key={start}
              className={joinClasses('map-block', index === selected && 'is-selected')}
              style={{ '--len': end - start } as CSSProperties}
              aria-label={t('e4e.map.block', { n: index + 1 })}
              aria-pressed={index === selected}
              disabled={env.isDone}
              testId={`yol-map-block-${index}`}
              onPress={() => setSelected(index)}
            >
              <MapLabel letter={letters[index]} />
            </ToyButton>
          ))
        ) : (
          <>
            <i className="map-groove" />
            {run.taps.map(({ ms }, index) => (
              <i
                key={index}
                className="map-flag"
                role="img"
                aria-label={t('e4e.map.flag', { n: index + 1 })}
                style={{ '--place': Math.min(1, ms / lengthMs) } as CSSProperties}
              />
            ))}
            <i className="map-head" />
          </>
        )}
      </div>
      {isLabelling ? (
        <div className="g-tray map-letters" role="group" aria-label={t('e4e.map.parts')}>
          {MAP_LABELS.slice(0, labelCount).map(({ letter }) => (
            <ToyButton
              key={letter}
              className="choice-card"
              aria-label={t('e4e.map.part', { l: letter })}
              disabled={env.isDone}
              testId={`yol-map-letter-${letter}`}
              onPress={() => label(letter)}
            >
              <MapLabel letter={letter} />
            </ToyButton>
          ))}
        </div>
      ) : (
        <PressPad
          label={t('e4e.map.padAria')}
          isPressed={isPressed}
          disabled={!run.isLive || env.isDone}
          testId="yol-map-pad"
          onPress={tap}
        >
          <Sign name="hold" />
          <b>{t('e4e.map.pad')}</b>
        </PressPad>
      )}
      <Controls>
        {!isLabelling && (
          <GameButton
            isPrimary
            icon={<IkonOynat />}
            glows={env.help >= 1}
            disabled={run.isLive || env.isDone}
            testId="yol-map-play"
            onClick={play}
          >
            {t(tries === 0 ? 'e4e.map.play' : 'e4e.map.again')}
          </GameButton>
        )}
      </Controls>
    </GameArea>
  )
}

/** A letter on its shape; an open block asks for one. */
function MapLabel({ letter }: { letter: string | undefined }) {
  const label = MAP_LABELS.find((one) => one.letter === letter)
  if (!label) return <b className="map-open">?</b>
  return (
    <span className="map-label" style={{ color: stoneColorVar(label.degree) }}>
      <Sign name="label" value={label.shape} />
      <b>{letter}</b>
    </span>
  )
}
