import { type LessonPack, toDegreeNote } from '@tuvo/lessons'
import { cycleById, levelRows, resolveScale } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../audio'
import { IkonOynat } from '../../components/ikon'
import type { TextKey } from '../../i18n'
import { useEchoes } from '../kit/doubleTap'
import { tapFeedback, useFeedbackFx } from '../kit/feedback'
import { MiniPad } from '../kit/MiniPad'
import { Spark } from '../kit/Spark'
import { stepSeconds } from '../kit/stepSeconds'
import { advanceTargetIndex, rowForDegree } from '../kit/stones'
import { useLitMelody } from '../kit/useLitMelody'
import { useOneShot } from '../kit/useOneShot'
import type { RecallMaterial } from './recall'
import { SideScreen } from './SideScreen'

const FIRST_PLAY_MS = 900
const TIME_LIMIT_MS = 30_000
const CLOSING_MS = 2200

type Phase = 'listen' | 'echo' | 'done' | 'time'

interface RecallScreenProps {
  /** Last week's. */
  pack: LessonPack
  material: RecallMaterial
  onDone(): void
}

const bubbleKeys: Record<Phase, TextKey> = {
  listen: 'ek.recall.intro',
  echo: 'ek.recall.yourTurn',
  done: 'ek.recall.close',
  time: 'ek.recall.closeTime',
}

/** A short tune of last week to play back, before the new lesson begins. */
export function RecallScreen({ pack, material, onDone }: RecallScreenProps) {
  const { t } = useTranslation()
  const audio = useGameAudio()
  const { level, scaleId, cycleId, tempo } = pack
  const { play: tune, target } = material
  const rows = useMemo(() => levelRows(level, scaleId), [level, scaleId])
  const { system } = resolveScale(scaleId)
  const lit = useLitMelody(audio, rows, system)
  const { fx, feedback } = useFeedbackFx()
  const echoes = useEchoes()
  const [phase, setPhase] = useState<Phase>('listen')
  const [isPlaying, setIsPlaying] = useState(false)
  const [position, setPosition] = useState(0)
  const [isWrong, setIsWrong] = useState(false)
  const isClosing = phase === 'done' || phase === 'time'

  const playTune = () => {
    setIsPlaying(true)
    setPosition(0)
    setIsWrong(false)
    lit.play(tune, stepSeconds(cycleById(cycleId), tempo), () => {
      setIsPlaying(false)
      setPhase((now) => (now === 'listen' ? 'echo' : now))
    })
  }
  const close = (outcome: 'done' | 'time') => {
    audio.stop()
    setPhase(outcome)
  }
  const tap = (degree: number) => {
    const row = rowForDegree(rows, degree)
    if (row) audio.preview(row.p, system)
    if (phase !== 'echo' || isPlaying) return
    const next = advanceTargetIndex(target, position, degree)
    if (next > position) echoes.answered(degree)
    else if (echoes.isEcho(degree)) return
    feedback(tapFeedback(target, position, degree))
    setIsWrong(next === position)
    setPosition(next)
    if (next === target.length) close('done')
  }

  useOneShot(FIRST_PLAY_MS, playTune)
  useOneShot(isClosing ? undefined : TIME_LIMIT_MS, () => close('time'))
  useOneShot(isClosing ? CLOSING_MS : undefined, onDone)

  const sounding = tune[lit.litIndex]
  const isMissing = phase === 'echo' && isWrong
  return (
    <SideScreen
      title={t('ek.recall.label')}
      mood={isClosing ? 'cheer' : isPlaying ? 'playing' : 'idle'}
      speech={t(isMissing ? 'ek.feedback.retry' : bubbleKeys[phase])}
      skipText={t('ek.recall.skip')}
      onSkip={onDone}
      testId="yol-recall"
    >
      <div className="player-step recall-step">
        <span
          className="g-pegs"
          role="img"
          aria-label={`${position} / ${target.length}`}
          data-testid="yol-recall-dots"
        >
          {target.map((_, i) => (
            <i key={i} className={i < position ? 'is-done' : undefined} />
          ))}
        </span>
        <Button size="large" disabled={isPlaying || isClosing} onClick={playTune}>
          <IkonOynat />
          {t('ek.recall.replay')}
        </Button>
        <MiniPad
          again="each"
          rows={rows}
          lit={sounding === undefined ? undefined : toDegreeNote(sounding).d}
          glow={isMissing ? target[position] : undefined}
          onTap={tap}
        />
      </div>
      {fx?.kind === 'good' && <Spark key={fx.n} />}
    </SideScreen>
  )
}
