import { type AnchorLevel, anchorAccepted } from '@tuvo/lessons'
import { joinClasses, stoneColorVar } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  emptySlots,
  evenNotes,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  type GameSound,
  GameStone,
  isFull,
  notesToEvents,
  octaveSteps,
  Prompt,
  Rounds,
  type Slots,
  ToyButton,
  useGamePlayer,
  useSoundCheck,
} from '../../kit'
import { AnchorPicture, KitePicture } from './pictures'
import { anchorOptionOrder, firstLooseKite } from './rules'
import './anchor.css'

const NOTE_SQUARES = 2
const PAINTS = ['var(--g-sky)', 'var(--g-leaf)', 'var(--g-door)', 'var(--g-podium)']

/** Short tunes fly as kites: each needs the low sound that holds it. */
export default function AnchorGame({ env, config }: GameProps<'anchor'>) {
  return (
    <Rounds env={env} flow={flows.motif} rounds={config.levels}>
      {(env, level, index) => (
        <AnchorRound env={env} level={level} seed={(config.seed ?? 1) + index} />
      )}
    </Rounds>
  )
}

interface AnchorRoundProps {
  env: GameEnv
  level: AnchorLevel
  seed: number
}

function AnchorRound({ env, level, seed }: AnchorRoundProps) {
  const { t } = useTranslation()
  const { segments } = level
  const [options] = useState(() => anchorOptionOrder(level, seed))
  const [choices, setChoices] = useState<Slots<number>>(() =>
    env.isDone
      ? segments.map((segment) => anchorAccepted(segment)[0])
      : emptySlots(segments.length),
  )
  const [current, setCurrent] = useState(0)
  const [loose, setLoose] = useState(-1)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const isLocked = player.isPlaying || env.isDone
  const noteSec = NOTE_SQUARES * env.stepSec

  /** A kite's tune, and its anchor below it as long as it flies. */
  const soundsOf = (kite: number, anchor: number | undefined, from = 0): GameSound[] => {
    const { notes } = segments[kite]
    const tag = () => `kite${kite}`
    const tune = notesToEvents(evenNotes(notes), noteSec, { from, tag })
    const bass = anchor === undefined ? undefined : player.pitchOf(anchor)
    if (bass === undefined) return tune
    const p = bass - octaveSteps(env.system)
    return [...tune, { p, at: from, dur: notes.length * noteSec * 0.95, tag: tag() }]
  }
  const choose = (anchor: number) => {
    setChoices(choices.map((choice, kite) => (kite === current ? anchor : choice)))
    setLoose(-1)
    player.play(soundsOf(current, anchor))
  }
  const playAll = () => {
    let from = 0
    const sounds = segments.flatMap(({ notes }, kite) => {
      const own = soundsOf(kite, choices[kite], from)
      from += notes.length * noteSec
      return own
    })
    const wrong = firstLooseKite(level, choices)
    player.play(sounds, () => {
      if (wrong < 0) return env.onOk()
      setLoose(wrong)
      setCurrent(wrong)
      env.onNo(t('e4d.anchor.hintBad', { n: wrong + 1 }))
    })
  }
  return (
    <GameArea
      kind="anchor"
      isTall
      facts={{ current, choices: choices.map((choice) => choice ?? '_').join(), loose }}
    >
      <Prompt testId="yol-anchor-status">{t('e4d.anchor.goal')}</Prompt>
      <div
        className="anchor-kites"
        role="group"
        aria-label={t('e4d.anchor.kites')}
        style={{ '--kites': segments.length } as CSSProperties}
      >
        {segments.map(({ notes }, kite) => {
          const choice = choices[kite]
          return (
            <ToyButton
              key={kite}
              className={joinClasses(
                'anchor-kite',
                kite === current && 'is-selected',
                kite === loose && 'is-bad',
                player.isLit(`kite${kite}`) && 'is-lit',
              )}
              aria-pressed={kite === current}
              aria-label={t('e4d.anchor.kite', { n: kite + 1 })}
              disabled={isLocked}
              testId={`yol-anchor-kite-${kite}`}
              onPress={() => setCurrent(kite)}
            >
              <KitePicture paint={PAINTS[kite % PAINTS.length]} />
              <span className="anchor-notes">
                {notes.map((degree, index) => (
                  <GameStone key={index} degree={degree} />
                ))}
              </span>
              <span className="anchor-held">
                {choice === undefined ? (
                  <b>?</b>
                ) : (
                  <>
                    <AnchorPicture paint={stoneColorVar(choice)} />
                    <b>{choice}</b>
                  </>
                )}
              </span>
            </ToyButton>
          )
        })}
      </div>
      <div
        className="game-row g-tray"
        role="group"
        aria-label={t('e4d.anchor.anchors', { n: current + 1 })}
      >
        {options[current].map((degree) => (
          <GameStone
            key={degree}
            degree={degree}
            len={2}
            label={t('e4d.anchor.anchor', { d: degree })}
            state={choices[current] === degree ? 'sel' : 'idle'}
            disabled={isLocked}
            testId={`yol-anchor-${degree}`}
            onClick={() => choose(degree)}
          />
        ))}
      </div>
      <Controls>
        <GameButton
          isPrimary
          icon={<IkonOynat />}
          glows={env.help >= 1 || sound.isSilent}
          disabled={isLocked || !isFull(choices)}
          testId="yol-anchor-play"
          onClick={() => sound.whenSounding(playAll)}
        >
          {t('e4d.anchor.playAll')}
        </GameButton>
      </Controls>
      {sound.note}
    </GameArea>
  )
}
