import { foldUpperHome, type WeatherLevel } from '@tuvo/lessons'
import { degreeColorClass, joinClasses } from '@tuvo/ui'
import { RainCloud, Sky } from '@tuvo/ui/drawing/games'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  GamePicture,
  type GameProps,
  type GameSound,
  Prompt,
  Rounds,
  StoneRow,
  ToyButton,
  useGamePlayer,
  useModePitches,
  useSoundCheck,
} from '../../kit'
import { changingDegrees, cloudDegrees, toggleDegree, weatherHint } from './rules'
import './weather.css'

const NOTE_SQUARES = 2

/** Which clouds turn a bright tune sad? */
export default function WeatherGame({ env, config, pack }: GameProps<'weather'>) {
  const modes = useModePitches(pack.level)
  // Major and minor sound in the scale's own system, whatever the week plays in.
  const ownEnv = { ...env, system: modes.system }
  return (
    <Rounds env={ownEnv} flow={flows.motif} rounds={config.levels}>
      {(env, level) => <WeatherRound env={env} level={level} modes={modes} />}
    </Rounds>
  )
}

interface WeatherRoundProps {
  env: GameEnv
  level: WeatherLevel
  modes: ReturnType<typeof useModePitches>
}

function WeatherRound({ env, level: { tune }, modes }: WeatherRoundProps) {
  const { t } = useTranslation()
  const { majorOf, minorOf } = modes
  const clouds = cloudDegrees(tune)
  const changing = changingDegrees(clouds, majorOf, minorOf)
  const [switched, setSwitched] = useState<readonly number[]>(env.isDone ? changing : [])
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const isLocked = player.isPlaying || env.isDone
  const pitchOf = (degree: number, isSad: boolean) => (isSad ? minorOf : majorOf)(degree)

  const toggle = (degree: number) => {
    const next = toggleDegree(switched, degree)
    const p = pitchOf(degree, next.includes(degree))
    setSwitched(next)
    if (p !== undefined) player.touchPitch(p)
  }
  const play = () => {
    const hint = weatherHint(changing, switched)
    const noteSec = NOTE_SQUARES * env.stepSec
    const sounds = tune.flatMap((degree, index): GameSound[] => {
      const p = pitchOf(degree, switched.includes(foldUpperHome(degree)))
      return p === undefined ? [] : [{ p, at: index * noteSec, dur: noteSec * 0.9, tag: index }]
    })
    player.play(sounds, {
      lengthSec: tune.length * noteSec,
      onEnd: () => (hint ? env.onNo(t(`e4d.weather.${hint}`)) : env.onOk()),
    })
  }
  const isDusk = env.isDone && switched.length > 0
  const skyName = t(isDusk ? 'e4d.weather.dusk' : 'e4d.weather.sunny')
  return (
    <GameArea
      kind="weather"
      squares={tune.length * 2}
      facts={{ clouds: clouds.join(), switched: switched.join(), dusk: isDusk }}
    >
      <Prompt testId="yol-weather-status">
        {t(isDusk ? 'e4d.weather.done' : 'e4d.weather.goal')}
      </Prompt>
      <GamePicture>
        <span
          className="weather-sky"
          role="img"
          aria-label={`${t('e4d.weather.sky')}: ${skyName}`}
          data-testid="yol-weather-sky"
        >
          <Sky isDusk={isDusk} />
        </span>
      </GamePicture>
      <StoneRow
        on="rail"
        name={t('e4d.hunt.tune')}
        notes={evenNotes(tune, 2)}
        stateOf={(i) => (player.isLit(i) ? 'lit' : 'idle')}
      />
      <div className="weather-clouds" role="group" aria-label={t('e4d.weather.clouds')}>
        {clouds.map((degree) => (
          <ToyButton
            key={degree}
            className={joinClasses('weather-cloud', switched.includes(degree) && 'is-on')}
            aria-pressed={switched.includes(degree)}
            aria-label={t('e4d.weather.cloud', { d: degree })}
            disabled={isLocked}
            testId={`yol-weather-cloud-${degree}`}
            onPress={() => toggle(degree)}
          >
            <RainCloud rains={switched.includes(degree)} />
            <b className={degreeColorClass(degree, 'g-renk--rim')}>{degree}</b>
          </ToyButton>
        ))}
      </div>
      <Controls>
        <GameButton
          isPrimary
          icon={<IkonOynat />}
          glows={env.help >= 1 || sound.isSilent}
          disabled={isLocked}
          testId="yol-weather-play"
          onClick={() => sound.whenSounding(play)}
        >
          {t('e4d.weather.play')}
        </GameButton>
      </Controls>
      {sound.note}
    </GameArea>
  )
}
