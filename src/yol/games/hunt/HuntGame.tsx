import { HUNT_MIN_HIT, type HuntLevel, huntPassed, huntTargets, judgeHuntTaps } from '@tuvo/lessons'
import { joinClasses, soundStoneClass } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonTekrar } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  GameStone,
  ListenButton,
  notesToEvents,
  PressPad,
  Prompt,
  Rounds,
  StartButton,
  StoneRow,
  useGamePlayer,
  useMark,
  useModel,
  useSoundCheck,
  useTapRun,
} from '../../kit'
import { huntNoteMs, huntTiming } from './rules'
import './hunt.css'

const PRESSED_MS = 120
/** A longer tune stands in two rows on a phone. */
const LONGEST_ROW = 8

/** A motif hides in a tune: the child calls out each time it comes by. */
export default function HuntGame({ env, config }: GameProps<'hunt'>) {
  return (
    <Rounds env={env} flow={flows.motif} rounds={config.levels}>
      {(env, level) => <HuntRound env={env} level={level} />}
    </Rounds>
  )
}

function HuntRound({ env, level }: { env: GameEnv; level: HuntLevel }) {
  const { t } = useTranslation()
  const { motif, tune, match, blind = false, minHit = HUNT_MIN_HIT, maxFalse } = level
  const noteMs = huntNoteMs(level, env.stepSec)
  const { targets, traps, windowMs } = huntTiming(level, noteMs)
  const copies = huntTargets(level)
  const [isPressed, setIsPressed] = useMark<true>(PRESSED_MS)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const soundsOf = (degrees: readonly number[], name: string) =>
    notesToEvents(evenNotes(degrees), noteMs / 1000, { tag: (i) => `${name}${i}` })
  const judge = (taps: readonly { ms: number }[]) =>
    judgeHuntTaps(
      targets,
      traps,
      taps.map(({ ms }) => ms),
      windowMs,
    )
  const run = useTapRun(env, {
    player,
    beatSec: 0,
    countIn: 0,
    lengthSec: (tune.length * noteMs) / 1000,
    windowMs,
    sounds: () => soundsOf(tune, 'tune'),
    worthOf(taps) {
      const { hits, falseTaps } = judge(taps)
      return hits - falseTaps
    },
    onJudge(taps) {
      const result = judge(taps)
      if (huntPassed(result, minHit, maxFalse)) return env.onOk()
      const caughtEnough = result.hits / copies.length >= minHit
      env.onNo(
        caughtEnough
          ? t('e4d.hunt.hintMany')
          : t('e4d.hunt.hintMissed', { total: copies.length, count: copies.length }),
      )
    },
  })
  const { hit, hits } = judge(run.taps)
  const isJudged = run.phase === 'result'
  const model = useModel(env, player, () => soundsOf(motif, 'motif'), {
    playsAsHelp: false,
    glowsAsHelp: sound.isSilent,
  })
  const tap = () => {
    setIsPressed(true)
    if (!run.isLive) return
    player.drum('clap')
    run.tap(1)
  }
  const prompt = () => {
    if (run.isLive) return t('e4d.hunt.running')
    return isJudged ? t('e4d.hunt.hits', { hits, total: copies.length }) : t('e4d.hunt.goal')
  }
  const copyAt = (index: number) => copies.indexOf(index)
  return (
    <GameArea
      kind="hunt"
      squares={tune.length * 2}
      facts={{
        phase: player.isPlaying && !run.isLive ? 'motif' : run.phase,
        zero: run.zeroMs ?? 0,
        note: noteMs,
        window: windowMs,
        targets: copies.join(),
      }}
    >
      <Prompt
        task={match === 'moved' ? t('e4d.hunt.goalMoved') : undefined}
        testId="yol-hunt-status"
      >
        {prompt()}
      </Prompt>
      <StoneRow
        on="rail"
        name={t('e4d.hunt.motif')}
        notes={evenNotes(motif, 2)}
        stateOf={(i) => (player.isLit(`motif${i}`) ? 'lit' : 'idle')}
        testId="yol-hunt-motif"
      />
      <div
        className={joinClasses('game-row hunt-tune', tune.length > LONGEST_ROW && 'is-long')}
        role="group"
        aria-label={t('e4d.hunt.tune')}
        data-testid="yol-hunt-tune"
      >
        {tune.map((degree, index) => {
          const isLit = player.isLit(`tune${index}`)
          const isFound = hit[copyAt(index)] === true
          const isMissed = isJudged && copyAt(index) >= 0 && !isFound
          const label = t('e4d.hunt.stone', { n: index + 1 })
          if (!blind)
            return (
              <GameStone
                key={index}
                degree={degree}
                len={2}
                label={label}
                state={isFound ? 'ok' : isMissed ? 'no' : isLit ? 'lit' : 'idle'}
              />
            )
          return (
            <span
              key={index}
              role="img"
              aria-label={label}
              className={joinClasses(
                soundStoneClass('game-stone hunt-blind'),
                isLit && 'is-lit',
                isFound && 'is-found is-correct',
                isMissed && 'is-missed is-retry',
              )}
            >
              {isFound && <IkonOnay />}
              {isMissed && <IkonTekrar />}
            </span>
          )
        })}
      </div>
      <PressPad
        label={t('e4d.hunt.pad')}
        isPressed={isPressed}
        disabled={env.isDone}
        testId="yol-hunt-pad"
        onPress={tap}
        sign={<Sign name="clap" />}
      />
      <Controls>
        <ListenButton model={model} isPrimary={false} testId="yol-hunt-motif-play">
          {t('e4d.hunt.listenMotif')}
        </ListenButton>
        <StartButton
          env={env}
          run={run}
          disabled={model.isDisabled}
          testId="yol-hunt-start"
          onStart={() => sound.whenSounding(run.start)}
        >
          {t('e4d.hunt.start')}
        </StartButton>
        {sound.note}
      </Controls>
    </GameArea>
  )
}
