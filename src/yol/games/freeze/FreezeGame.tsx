import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonTekrar } from '../../../components/ikon'
import { useUiLanguage } from '../../../i18n'
import {
  Controls,
  GameArea,
  type GameProps,
  PressPad,
  Prompt,
  StartButton,
  squaresPerBeat,
  useFrames,
  useGamePlayer,
  useMark,
  useSeenTime,
  useTapRun,
} from '../../kit'
import { gradeFreezeTaps, isFreezePassed } from './rules'
import './freeze.css'

const WINDOW_MS = 220
const MIN_SHARE = 0.75
const PRESSED_MS = 120
const OOPS_MS = 1200
/** More cells than this stand in two equal rows on every phone. */
const MOST_IN_ROW = 8

function columnsFor(cells: number) {
  const half = Math.ceil(cells / 2)
  return { '--half': half, '--columns': cells > MOST_IN_ROW ? half : cells } as CSSProperties
}

/** The child taps along while the music plays, and keeps still where it stops. */
export default function FreezeGame({ env, config }: GameProps<'freeze'>) {
  const { t } = useTranslation()
  const { pattern, minShare = MIN_SHARE, blind } = config
  const { windowMs } = useSeenTime(config.windowMs ?? WINDOW_MS)
  const [isPressed, setIsPressed] = useMark<true>(PRESSED_MS)
  const [isOops, setIsOops] = useMark<true>(OOPS_MS)
  const [now, setNow] = useState(-1)
  const player = useGamePlayer(env)
  const beatSec = squaresPerBeat(env.stepSec, env.bpm) * env.stepSec
  const beatMs = beatSec * 1000
  const grade = (taps: readonly { ms: number }[]) =>
    gradeFreezeTaps(
      pattern,
      taps.map(({ ms }) => ms),
      beatMs,
      windowMs,
    )
  const run = useTapRun(env, {
    player,
    beatSec,
    lengthSec: pattern.length * beatSec,
    windowMs,
    sounds: () =>
      pattern.flatMap((isBeat, index) =>
        isBeat ? [{ drum: 'kick' as const, at: index * beatSec, dur: 0.2 }] : [],
      ),
    worthOf(taps) {
      const { tapShare, restShare } = grade(taps)
      return tapShare + restShare
    },
    onJudge(taps) {
      const graded = grade(taps)
      if (isFreezePassed(graded, minShare)) env.onOk()
      else
        env.onNo(t(graded.restShare < graded.tapShare ? 'e3b.freeze.noRest' : 'e3b.freeze.noTap'))
    },
  })
  const isJudged = run.phase === 'result'
  const { cells, tapShare, restShare } = grade(run.taps)

  useFrames(run.isLive, () => {
    const earlyMs = run.leadMs ? 0 : beatMs / 2
    const at = Math.floor(((run.shownMs() ?? -beatMs) + earlyMs) / beatMs)
    setNow(at < pattern.length ? at : -1)
  })
  const tap = () => {
    setIsPressed(true)
    if (grade(run.tap(1)).cells.includes('oops')) setIsOops(true)
  }
  const percent = new Intl.NumberFormat(useUiLanguage(), { style: 'percent' })
  const prompts = {
    idle: () => t('e3b.freeze.prompt'),
    count: () => t('e3b.freeze.ready'),
    run: () => t('e3b.freeze.go'),
    result: () =>
      t('e3b.freeze.hits', {
        taps: percent.format(tapShare),
        rests: percent.format(restShare),
      }),
  }
  return (
    <GameArea
      kind="freeze"
      squares={pattern.length * 2}
      facts={{
        phase: run.phase,
        zero: run.zeroMs ?? 0,
        window: windowMs,
        beat: beatMs,
        pattern: pattern.join(''),
        cells: run.taps.length > 0 || isJudged ? cells.join() : '',
      }}
    >
      <Prompt testId="yol-freeze-status">
        {isOops ? t('e3b.freeze.oops') : prompts[run.phase]()}
      </Prompt>
      <ol
        className="game-row g-rail freeze-cells"
        data-testid="yol-freeze-cells"
        style={columnsFor(pattern.length)}
      >
        {pattern.map((isBeat, index) => {
          const cell = cells[index]
          const isRestShown = !isBeat && (!blind || isJudged)
          const isGood = cell === 'ok' || (isJudged && cell === 'quiet')
          const isBad = cell === 'oops' || (isJudged && cell === 'miss')
          return (
            <li
              key={index}
              className={joinClasses(
                'freeze-cell',
                isRestShown && 'is-rest',
                run.isLive && index === now && 'is-now',
                isGood && 'is-good',
                isBad && 'is-miss',
                cell === 'oops' && 'is-oops',
              )}
              data-rest={!isBeat}
              data-testid={`yol-freeze-cell-${index}`}
            >
              {isGood ? <IkonOnay /> : isBad ? <IkonTekrar /> : null}
              {isRestShown && !isGood && !isBad && t('e3b.freeze.rest')}
            </li>
          )
        })}
      </ol>
      <PressPad
        label={t('e3b.freeze.pad')}
        isPressed={isPressed}
        disabled={env.isDone}
        testId="yol-freeze-pad"
        onPress={tap}
        sign={<Sign name="clap" />}
      />
      <Controls>
        <StartButton env={env} run={run} testId="yol-freeze-start">
          {t(isJudged ? 'e3b.freeze.again' : 'e3b.freeze.start')}
        </StartButton>
      </Controls>
    </GameArea>
  )
}
