import { type LessonPack, toDegreeNote } from '@tuvo/lessons'
import { cycleById, levelRows, resolveScale } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { type CSSProperties, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../audio'
import { IkonIleri } from '../../components/ikon'
import { QUICKLY_REPEATED } from '../../platform'
import { MiniPad } from '../kit/MiniPad'
import { Spark } from '../kit/Spark'
import { stepSeconds } from '../kit/stepSeconds'
import { rowForDegree } from '../kit/stones'
import { StripStone } from '../kit/strips'
import { useLitMelody } from '../kit/useLitMelody'
import { useOneShot } from '../kit/useOneShot'
import {
  addTuneStone,
  canFinishTune,
  isTuneFull,
  TUNE_MAX_STONES,
  TUNE_MIN_STONES,
} from '../tunes/tunes'
import { SideScreen } from './SideScreen'

const PLAY_DELAY_MS = 600
/** So long after its end the playback counts as over, even if that wasn't reported. */
const PLAY_SLACK_MS = 1500
const CLOSING_MS = 2400
const IDLE_MS = 60_000

type Phase = 'play' | 'listen' | 'close'

const moods: Record<Phase, string> = { play: 'idle', listen: 'playing', close: 'cheer' }

function bubbleKey(phase: Phase, tune: number[]) {
  if (phase !== 'play') return phase === 'listen' ? 'ek.tune.listen' : 'ek.tune.close'
  if (tune.length === 0) return 'ek.tune.intro'
  return canFinishTune(tune) ? 'ek.tune.canFinish' : 'ek.tune.more'
}

interface TuneScreenProps {
  pack: LessonPack
  /** Whether the screen leaves by itself. */
  autoAdvance: boolean
  onSave(tune: number[]): void
  onDone(): void
}

/** A small tune of the child's own, at the end of a lesson. Zunu plays it back. */
export function TuneScreen({ pack, autoAdvance, onSave, onDone }: TuneScreenProps) {
  const { t } = useTranslation()
  const audio = useGameAudio()
  const { level, scaleId, cycleId, tempo } = pack
  const rows = useMemo(() => levelRows(level, scaleId), [level, scaleId])
  const { system } = resolveScale(scaleId)
  const stepSec = stepSeconds(cycleById(cycleId), tempo)
  const { litIndex, play } = useLitMelody(audio, rows, system)
  const [tune, setTune] = useState<number[]>([])
  const [phase, setPhase] = useState<Phase>('play')
  const canFinish = phase === 'play' && canFinishTune(tune)

  const finish = (finished: number[]) => {
    onSave(finished)
    setPhase('listen')
  }
  const tap = (degree: number) => {
    const row = rowForDegree(rows, degree)
    if (row) audio.preview(row.p, system)
    if (phase !== 'play') return
    const longer = addTuneStone(tune, degree)
    setTune(longer)
    if (isTuneFull(longer)) finish(longer)
  }
  const close = () => setPhase('close')

  const isListening = phase === 'listen'
  const squares = tune.reduce((sum, stone) => sum + toDegreeNote(stone).len, 0)
  const latestEndMs = PLAY_DELAY_MS + squares * stepSec * 1000 + PLAY_SLACK_MS
  useOneShot(isListening ? PLAY_DELAY_MS : undefined, () => play(tune, stepSec, close))
  useOneShot(isListening ? latestEndMs : undefined, close)
  useOneShot(autoAdvance && phase === 'close' ? CLOSING_MS : undefined, onDone)
  useOneShot(
    autoAdvance && phase === 'play' ? IDLE_MS : undefined,
    () => (canFinish ? finish(tune) : onDone()),
    tune,
  )

  return (
    <SideScreen
      title={t('ek.tune.label')}
      mood={moods[phase]}
      speech={t(bubbleKey(phase, tune), { n: TUNE_MIN_STONES })}
      skipText={t('ek.tune.skip')}
      onSkip={onDone}
      testId="yol-tune"
    >
      <div className="player-step recall-step">
        <span
          className="g-rail g-quiet strip"
          style={{ '--stones': TUNE_MAX_STONES } as CSSProperties}
          role="img"
          aria-label={`${tune.length} / ${TUNE_MAX_STONES}`}
          data-testid="yol-tune-dots"
        >
          {Array.from({ length: TUNE_MAX_STONES }, (_, index) =>
            index < tune.length ? (
              <StripStone
                key={index}
                degree={tune[index]}
                state={index === litIndex ? 'lit' : 'idle'}
              />
            ) : (
              <i key={index} className="tune-hole" />
            ),
          )}
        </span>
        <div className="tune-buttons">
          <Button
            {...QUICKLY_REPEATED}
            disabled={phase !== 'play' || tune.length === 0}
            onClick={() => setTune(tune.slice(0, -1))}
          >
            {t('ek.tune.undo')}
          </Button>
          {phase === 'close' && !autoAdvance ? (
            <Button isPrimary onClick={onDone}>
              {t('ek.tune.continue')}
              <IkonIleri />
            </Button>
          ) : (
            <Button
              isPrimary={canFinish}
              aria-disabled={!canFinish}
              onClick={() => canFinish && finish(tune)}
            >
              {t('ek.tune.done')}
            </Button>
          )}
        </div>
        <MiniPad rows={rows} lit={tune[litIndex]} onTap={tap} />
      </div>
      {phase === 'close' && <Spark />}
    </SideScreen>
  )
}
