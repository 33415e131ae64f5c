import type { MoodBubble, MoodsortLevel } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Basket } from '@tuvo/ui/drawing/games'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonNota, IkonOnay, IkonOynat } from '../../../components/ikon'
import {
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  type GameSound,
  octaveSteps,
  Prompt,
  Rounds,
  ToyButton,
  useGamePlayer,
  useModePitches,
  useSoundCheck,
} from '../../kit'
import { bubbleNoteSec, bubbleOrder, moodHint } from './rules'
import './moodsort.css'

const BASKETS = [
  { mode: 'major', name: 'e4d.mood.bright', mark: 'sun' },
  { mode: 'minor', name: 'e4d.mood.sad', mark: 'rain' },
] as const

/** Bubbles with a tune in them: into the bright basket, or into the sad one? */
export default function MoodsortGame({ env, config, pack }: GameProps<'moodsort'>) {
  const modes = useModePitches(pack.level)
  const ownEnv = { ...env, system: modes.system }
  return (
    <Rounds env={ownEnv} flow={flows.motif} rounds={config.levels}>
      {(env, level, index) => (
        <MoodsortRound env={env} level={level} seed={(config.seed ?? 1) + index} modes={modes} />
      )}
    </Rounds>
  )
}

interface MoodsortRoundProps {
  env: GameEnv
  level: MoodsortLevel
  seed: number
  modes: ReturnType<typeof useModePitches>
}

function MoodsortRound({ env, level: { bubbles }, seed, modes }: MoodsortRoundProps) {
  const { t } = useTranslation()
  const [order] = useState(() => bubbleOrder(bubbles.length, seed))
  const [heard, setHeard] = useState<readonly number[]>([])
  const [placed, setPlaced] = useState<readonly number[]>(env.isDone ? order : [])
  const [selected, setSelected] = useState<number>()
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const isLocked = player.isPlaying || env.isDone
  const isReady = selected !== undefined && heard.includes(selected)

  const soundsOf = (bubble: MoodBubble, tag: number): GameSound[] => {
    const pitchOf = bubble.mode === 'minor' ? modes.minorOf : modes.majorOf
    const octaves = bubble.register === 'high' ? 1 : bubble.register === 'low' ? -1 : 0
    const noteSec = bubbleNoteSec(bubble, env.stepSec)
    return bubble.shape.flatMap((degree, index) => {
      const p = pitchOf(degree)
      if (p === undefined) return []
      const raised = p + octaves * octaveSteps(env.system)
      return [{ p: raised, at: index * noteSec, dur: noteSec * 0.9, tag }]
    })
  }
  const hear = (bubble: number) => {
    setSelected(bubble)
    player.hear(soundsOf(bubbles[bubble], bubble), () => setHeard([...heard, bubble]))
  }
  const put = (mode: MoodBubble['mode']) => {
    if (!isReady) return
    const bubble = bubbles[selected]
    if (bubble.mode !== mode) return env.onNo(t(`e4d.mood.${moodHint(bubble)}`))
    const next = [...placed, selected]
    setPlaced(next)
    setSelected(undefined)
    if (next.length === bubbles.length) env.onOk()
  }
  const prompt = isReady ? 'pick' : selected === undefined ? 'goal' : 'hearFirst'
  const numberOf = (bubble: number) => order.indexOf(bubble) + 1
  const waiting = order.filter((bubble) => !placed.includes(bubble))
  /** The one to hear next; nothing while a basket is to be picked. */
  const next = isReady ? undefined : waiting[0]
  return (
    <GameArea
      kind="moodsort"
      facts={{
        order: order.join(),
        placed: placed.length,
        modes: order.map((bubble) => bubbles[bubble].mode).join(),
        selected: selected ?? '',
      }}
    >
      <Prompt testId="yol-moodsort-status">
        {t(`e4d.mood.${prompt}`)}{' '}
        <span
          role="img"
          aria-label={t('e4d.mood.placed', { n: placed.length, total: bubbles.length })}
        >
          {`${placed.length}/${bubbles.length}`}
        </span>
      </Prompt>
      <div className="mood-bubbles" role="group" aria-label={t('e4d.mood.bubbles')}>
        {waiting.map((bubble) => (
          <ToyButton
            key={bubble}
            className={joinClasses(
              'mood-bubble',
              bubble === selected && 'is-selected',
              player.isLit(bubble) && 'is-playing',
              env.help >= 1 && !isLocked && bubble === next && 'rv-yol-glow',
            )}
            aria-pressed={bubble === selected}
            aria-label={t('e4d.mood.bubble', { n: numberOf(bubble) })}
            disabled={isLocked}
            testId={`yol-moodsort-bubble-${bubble}`}
            onPress={() => sound.whenSounding(() => hear(bubble))}
          >
            {player.isLit(bubble) ? (
              <IkonNota />
            ) : heard.includes(bubble) ? (
              <IkonOnay />
            ) : (
              <IkonOynat />
            )}
            <b>{numberOf(bubble)}</b>
          </ToyButton>
        ))}
      </div>
      <div className="mood-baskets">
        {BASKETS.map(({ mode, name, mark }) => (
          <ToyButton
            key={mode}
            className={joinClasses('mood-basket', isReady && !isLocked && 'is-open')}
            aria-label={t('e4d.mood.basket', { name: t(name) })}
            disabled={isLocked || !isReady}
            testId={`yol-moodsort-${mode}`}
            onPress={() => put(mode)}
          >
            <span className="mood-inside">
              {order
                .filter((bubble) => placed.includes(bubble) && bubbles[bubble].mode === mode)
                .map((bubble) => (
                  <i key={bubble}>{numberOf(bubble)}</i>
                ))}
            </span>
            <Basket mark={mark} />
            <b>{t(name)}</b>
          </ToyButton>
        ))}
      </div>
      {sound.note}
    </GameArea>
  )
}
