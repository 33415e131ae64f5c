import { Sign } from '@tuvo/ui/drawing/games'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  type CardState,
  ChoiceCard,
  GameArea,
  GameButton,
  Prompt,
  retryDelayMs,
  TapToHearNote,
  useAutoPlayOnce,
  useGamePlayer,
  useMark,
  useSoundCheck,
} from '../../kit'
import { type ModeRoundProps, versionSounds } from './soundsOf'

const VERSIONS = [0, 1]

/** Two versions of one tune: which of them is sad? */
export function ModeEar({ env, tune, pitchOf }: ModeRoundProps) {
  const { t } = useTranslation()
  const [sadSide] = useState(() => (Math.random() < 0.5 ? 0 : 1))
  const [heard, setHeard] = useState([false, false])
  const [wrong, setWrong] = useMark<number>(retryDelayMs())
  const [latest, setLatest] = useState<number>()
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const playing = player.isPlaying ? latest : undefined
  const hasBoth = heard.every(Boolean)
  const isLocked = player.isPlaying || env.isDone

  const hear = (version: number, then?: () => void) => {
    setLatest(version)
    player.hear(versionSounds(tune.notes, version === sadSide, { env, pitchOf }), () => {
      setHeard((before) => before.map((was, index) => was || index === version))
      then?.()
    })
  }
  const needsTap = useAutoPlayOnce(env.autoPlayMs, isLocked || heard[0], () =>
    hear(0, () => hear(1)),
  )
  const pick = (version: number) => {
    if (version === sadSide) return env.onOk()
    setWrong(version)
    env.onNo(t('e2b.mode.earNo'))
  }
  const stateOf = (version: number): CardState => {
    if (playing === version) return 'lit'
    if (wrong === version) return 'retry'
    if (env.isDone) return version === sadSide ? 'correct' : 'idle'
    return !isLocked && heard.indexOf(false) === version ? 'next' : 'idle'
  }
  return (
    <GameArea
      kind="mode"
      facts={{
        task: 'ear',
        'minor-side': sadSide,
        heard: heard.join(),
        playing: playing === undefined ? 'none' : 'ab'[playing],
      }}
    >
      <Prompt testId="yol-mode-status">
        {t('e2b.mode.earAsk')} {!hasBoth && t('e2b.mode.hearBoth')}
      </Prompt>
      <div className="mode-ear" role="group" aria-label={t('e2b.mode.earPick')}>
        {VERSIONS.map((version) => (
          <section key={version}>
            <ChoiceCard
              state={stateOf(version)}
              disabled={isLocked}
              testId={`yol-mode-play-${version}`}
              onClick={() => sound.whenSounding(() => hear(version))}
            >
              <Sign name="wave" />
              <span className="mode-listen">
                <IkonOynat /> {t('e2b.mode.listenN', { n: version + 1 })}
              </span>
            </ChoiceCard>
            <GameButton
              disabled={isLocked || !hasBoth || wrong !== undefined}
              testId={`yol-mode-pick-${version}`}
              onClick={() => pick(version)}
            >
              {t('e2b.mode.sadN', { n: version + 1 })}
            </GameButton>
          </section>
        ))}
      </div>
      {(needsTap || sound.isSilent) && <TapToHearNote />}
    </GameArea>
  )
}
