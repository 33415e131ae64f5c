import type { StoryScene } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameConfig,
  type GameEnv,
  GamePicture,
  type GameProps,
  Prompt,
  type RoundFlow,
  Rounds,
  retryDelayMs,
  useGamePlayer,
  useOneShot,
  useSoundingPart,
} from '../../kit'
import {
  buildStoryPhrase,
  fittingSettings,
  type StorySettings,
  sceneAccepts,
  sceneSeed,
  soundtrack,
} from './rules'
import { StoryArt } from './StoryArt'
import { StoryDials } from './StoryDials'
import './story.css'

const SCENE_NEXT_MS = 900
const flow: RoundFlow = {
  level: 'e3c.story.sceneOf',
  won: 'e3c.story.fits',
  pauseMs: SCENE_NEXT_MS,
}

/** The child makes the music for a little film, scene by scene. */
export default function StoryGame({ env, config }: GameProps<'story'>) {
  const [settings, setSettings] = useState<readonly StorySettings[]>([])
  const [isFilm, setIsFilm] = useState(false)
  if (isFilm) return <Film env={env} config={config} settings={settings} />
  return (
    <Rounds env={{ ...env, onOk: () => setIsFilm(true) }} flow={flow} rounds={config.scenes}>
      {(env, scene, index) => (
        <Scene
          env={env}
          scene={scene}
          index={index}
          config={config}
          onFits={(own) => {
            setSettings([...settings, own])
            env.onOk()
          }}
        />
      )}
    </Rounds>
  )
}

interface SceneProps {
  env: GameEnv
  scene: StoryScene
  index: number
  config: GameConfig<'story'>
  onFits: (settings: StorySettings) => void
}

const fittedFact = (total: number, fitted: number) => '1'.repeat(fitted).padEnd(total, '0')

function Scene({ env, scene, index, config, onFits }: SceneProps) {
  const { t } = useTranslation()
  const { dials, degrees, scenes } = config
  const [settings, setSettings] = useState<StorySettings>(() =>
    env.isDone ? fittingSettings(scene, dials) : {},
  )
  const player = useGamePlayer(env)
  const isLocked = player.isPlaying || env.isDone
  const isSet = dials.every((dial) => settings[dial])
  const name = t(`e3c.story.scene.${scene.id}`)

  const hear = (isReplay = false) => {
    player.play(buildStoryPhrase(settings, degrees, sceneSeed(scene.id)), () => {
      if (sceneAccepts(scene, settings)) return onFits(settings)
      env.onNo(t('e3c.story.ask', { scene: name }))
      if (!isReplay) player.soon(() => hear(true), retryDelayMs())
    })
  }
  return (
    <GameArea
      kind="story"
      isTall
      facts={{
        phase: player.isPlaying ? 'playing' : 'set',
        scene: index,
        fitted: fittedFact(scenes.length, index + Number(env.isDone)),
        settings: Object.values(settings).join(),
      }}
    >
      <Prompt>
        <b data-testid="yol-story-name">{name}</b>
        {!isSet && ` · ${t('e3c.story.pickAll')}`}
      </Prompt>
      <GamePicture>
        <StoryArt scene={scene.id} />
      </GamePicture>
      <StoryDials
        dials={dials}
        settings={settings}
        disabled={isLocked}
        onSet={(dial, value) => {
          if (player.isWaiting) player.stop()
          setSettings({ ...settings, [dial]: value })
        }}
      />
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          glows={env.help >= 1}
          disabled={isLocked || !isSet}
          testId="yol-story-play"
          onClick={() => hear()}
        >
          {t('e3c.story.playScene')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

interface FilmProps {
  env: GameEnv
  config: GameConfig<'story'>
  settings: readonly StorySettings[]
}

/** All scenes with their music: the picture that sounds is the big one. */
function Film({ env, config, settings }: FilmProps) {
  const { t } = useTranslation()
  const { scenes } = config
  const player = useGamePlayer(env)
  const sounding = useSoundingPart(player, scenes.length)
  useOneShot(SCENE_NEXT_MS, () => player.play(soundtrack(config, settings), env.onOk), 'film')
  const shown = sounding ?? (env.isDone ? scenes.length - 1 : 0)
  return (
    <GameArea
      kind="story"
      facts={{
        phase: env.isDone ? 'done' : 'soundtrack',
        scene: scenes.length - 1,
        fitted: fittedFact(scenes.length, scenes.length),
        settings: Object.values(settings[scenes.length - 1] ?? {}).join(),
      }}
    >
      <Prompt>{t('e3c.story.soundtrack')}</Prompt>
      <GamePicture>
        <StoryArt scene={scenes[shown].id} />
      </GamePicture>
      <ol className="story-film g-rail">
        {scenes.map(({ id }, scene) => (
          <li
            key={id}
            className={joinClasses(scene === sounding && 'is-lit')}
            data-testid={`yol-story-dot-${scene}`}
          >
            <StoryArt scene={id} />
          </li>
        ))}
      </ol>
    </GameArea>
  )
}
