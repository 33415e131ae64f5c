import { type DegreeNote, hasModeDegree, totalLength } from '@tuvo/lessons'
import { Sky } from '@tuvo/ui/drawing/games'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  MiniPad,
  Prompt,
  StoneRow,
  TapToHearNote,
  ToyButton,
  useAutoPlayOnce,
  useGamePlayer,
  useSoundCheck,
  useSoundingPart,
} from '../../kit'
import { type ModeRoundProps, versionSounds } from './soundsOf'

interface ModeTurnProps extends ModeRoundProps {
  /** How many notes the child writes first. */
  write?: number
}

const NOTE_SQUARES = 2
const SIDES = ['light', 'sad'] as const

/** A switch turns the whole tune from bright to sad. */
export function ModeTurn({ env, tune, pitchOf, write }: ModeTurnProps) {
  const { t } = useTranslation()
  const [written, setWritten] = useState<DegreeNote[]>([])
  const [isSad, setIsSad] = useState(env.isDone)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const notes = write ? written : tune.notes
  const missing = write ? write - written.length : 0
  const isLocked = player.isPlaying || env.isDone

  const playBright = () => player.play(versionSounds(notes, false, { env, pitchOf }))
  // The game is won when the child has heard the sad version to its end.
  const playSad = () => player.hear(versionSounds(notes, true, { env, pitchOf }), env.onOk)
  const play = () => {
    if (!hasModeDegree(notes.map(({ d }) => d))) return env.onNo(t('e2b.mode.hintSame'))
    sound.whenSounding(isSad ? playSad : playBright)
  }
  const delay = write || tune.source !== 'given' ? undefined : env.autoPlayMs
  const waitsForTap = useAutoPlayOnce(delay, isLocked || isSad, playBright)
  const needsTap = waitsForTap || sound.isSilent

  const writeNote = (degree: number) => {
    const p = pitchOf(degree, false)
    if (p !== undefined) player.touchPitch(p)
    if (missing > 0) setWritten([...written, { d: degree, len: NOTE_SQUARES }])
  }
  const prompt = () => {
    if (missing > 0) return t('e2b.mode.writePrompt', { n: write })
    if (tune.source === 'own') return t('mm.mode.own')
    return t(tune.source === 'fallback' ? 'mm.mode.ownMissing' : 'e2b.mode.turnAsk')
  }
  const sounding = useSoundingPart(player, notes.length)
  const open = Array.from({ length: missing }, () => ({ d: 0, len: NOTE_SQUARES }))
  // The rests in the child's own tune are played, but not shown.
  const shown = [...notes, ...open]
    .map((note, index) => ({ ...note, index }))
    .filter(({ d }) => d > 0 || tune.source !== 'own')
  return (
    <GameArea
      kind="mode"
      squares={totalLength(shown)}
      unit={shown.some(({ len }) => len === 1) ? 1 : 2}
      facts={{
        task: 'turn',
        source: tune.source,
        minor: isSad,
        'heard-minor': isSad && env.isDone,
        playing: player.isPlaying ? 'tune' : 'none',
      }}
    >
      <Prompt testId="yol-mode-status">{prompt()}</Prompt>
      {missing === 0 && (
        <div className="mode-sky">
          <Sky isDusk={isSad} />
        </div>
      )}
      <StoneRow
        on="rail"
        name={t('e2b.mode.tune')}
        notes={shown}
        stateOf={(i) => (shown[i].index === sounding ? 'lit' : 'idle')}
      />
      {missing > 0 ? (
        <MiniPad rows={env.rows} onTap={writeNote} />
      ) : (
        <div className="mode-switch" role="group" aria-label={t('e2b.mode.switch')}>
          {SIDES.map((side) => (
            <ToyButton
              key={side}
              className="rv-btn"
              aria-pressed={isSad === (side === 'sad')}
              disabled={isLocked}
              testId={`yol-mode-${side}`}
              onPress={() => setIsSad(side === 'sad')}
            >
              {t(`e2b.mode.${side}`)}
            </ToyButton>
          ))}
        </div>
      )}
      <Controls>
        {missing === 0 && (
          <GameButton
            isPrimary
            icon={<IkonOynat />}
            glows={needsTap}
            disabled={isLocked}
            testId="yol-mode-play"
            onClick={play}
          >
            {t('e2b.play')}
          </GameButton>
        )}
        {write !== undefined && missing === 0 && (
          <GameButton
            disabled={isLocked}
            testId="yol-mode-clear"
            onClick={() => {
              setWritten([])
              setIsSad(false)
            }}
          >
            {t('e2b.mode.clear')}
          </GameButton>
        )}
      </Controls>
      {needsTap && <TapToHearNote />}
    </GameArea>
  )
}
