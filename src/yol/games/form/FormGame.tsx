import { foldUpperHome, formSolution, toDegreeNote, totalLength } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { LeftEngine } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat, IkonTekrar } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  GameArea,
  GameButton,
  type GameProps,
  GameStone,
  MiniPad,
  notesToEvents,
  Prompt,
  ToyButton,
  useGamePlayer,
} from '../../kit'
import {
  exampleTunes,
  joinTrain,
  judgeFormTrain,
  MAX_TRAIN_CARS,
  type WagonId,
  type Written,
} from './rules'
import { WagonPicture } from './WagonPicture'
import './form.css'

/** What sounds now: the train, or one wagon alone. */
interface Run {
  cars: readonly WagonId[]
  isTrain: boolean
}

/** A train of tunes: each wagon carries one, and their order is the form of the piece. */
export default function FormGame({ env, config }: GameProps<'form'>) {
  const { t } = useTranslation()
  const { wagons, degrees, plan, rule = {} } = config
  const [written, setWritten] = useState<Written>(() => (env.isDone ? exampleTunes(config) : {}))
  const [rewritten, setRewritten] = useState<WagonId>()
  const [train, setTrain] = useState<readonly WagonId[]>(
    () => (env.isDone && formSolution(config)) || [],
  )
  const [run, setRun] = useState<Run>({ cars: [], isTrain: false })
  const [car, setCar] = useState<number>()
  const player = useGamePlayer(env)

  const notesOf = (id: WagonId) => {
    const given = wagons.find((wagon) => wagon.id === id)?.play
    return given ? given.map(toDegreeNote) : evenNotes(written[id] ?? [], 2)
  }
  const leftToWrite = ({ id, write = 0 }: (typeof wagons)[number]) =>
    write - (written[id]?.length ?? 0)
  const unwritten = wagons.filter((wagon) => leftToWrite(wagon) > 0)
  const writing = unwritten.find(({ id }) => id === rewritten) ?? unwritten[0]
  const missing = writing ? leftToWrite(writing) : 0
  const isReady = !writing
  const isLocked = player.isPlaying || env.isDone

  const running = joinTrain(run.cars, notesOf)
  const sounding = running.find((_, at) => player.isLit(at))
  // Kept between two notes, so that the light of a car doesn't flicker.
  if (sounding && sounding.car !== car) setCar(sounding.car)
  const litCar = player.isPlaying ? car : undefined

  const play = (cars: readonly WagonId[], isTrain: boolean, onEnd?: () => void) => {
    setRun({ cars, isTrain })
    setCar(undefined)
    player.play(notesToEvents(joinTrain(cars, notesOf), env.stepSec), onEnd)
  }
  const runTrain = () =>
    play(train, true, () => {
      const hint = judgeFormTrain(train, config, notesOf)
      if (hint) env.onNo(t(`e2b.form.${hint.key}`, { ...hint }))
      else env.onOk()
    })
  const write = (degree: number) => {
    player.touch(degree)
    if (!writing || player.isPlaying) return
    if (degrees && !degrees.includes(degree)) {
      const list = [...new Set(degrees.map(foldUpperHome))].join(', ')
      return env.onNo(t('e2b.form.hintDegrees', { list }))
    }
    setWritten({ ...written, [writing.id]: [...(written[writing.id] ?? []), degree] })
  }
  const rewrite = (id: WagonId) => {
    setWritten({ ...written, [id]: [] })
    setRewritten(id)
    setTrain(train.filter((car) => car !== id))
  }

  const trainTask = () => {
    if (plan) return t('e2b.form.plan', { plan: plan.join(' - ') })
    const { first, last, min, max, distinct } = rule
    const rules = [
      first && t('e2b.form.ruleFirst', { id: first }),
      last && t('e2b.form.ruleLast', { id: last }),
      (min || max) && t('e2b.form.ruleLen', { min: min ?? 2, max: max ?? MAX_TRAIN_CARS }),
      distinct && t('e2b.form.ruleDistinct', { n: distinct }),
    ]
    return rules.filter(Boolean).join(', ')
  }
  const squaresOf = ({ id, write = 0 }: (typeof wagons)[number]) =>
    Math.max(totalLength(notesOf(id)), 2 * write)

  return (
    <GameArea
      kind="form"
      facts={{ train: train.join(''), playing: player.isPlaying, ready: isReady }}
    >
      <Prompt
        task={writing ? undefined : trainTask()}
        testId={writing ? 'yol-form-writing' : 'yol-form-rule'}
      >
        {writing && t('e2b.form.writing', { id: writing.id, n: missing, count: missing })}
      </Prompt>
      <div
        className="form-wagons"
        style={
          {
            '--wagons': wagons.length,
            '--longest': Math.max(...wagons.map(squaresOf)),
            '--buttons': wagons.some(({ write }) => write) ? 3 : 2,
          } as CSSProperties
        }
      >
        {wagons.map((wagon) => {
          const { id, write = 0 } = wagon
          const open = Math.max(0, leftToWrite(wagon))
          const isLit = litCar !== undefined && run.cars[litCar] === id
          return (
            <div
              key={id}
              className={joinClasses(
                'form-wagon',
                isLit && 'is-lit',
                wagon === writing && 'is-now',
              )}
              data-ready={open === 0}
              data-testid={`yol-form-wagon-${id}`}
            >
              <GameButton
                icon={<WagonPicture id={id} />}
                label={t('e2b.form.hear', { id })}
                disabled={open > 0 || player.isPlaying}
                testId={`yol-form-hear-${id}`}
                onClick={() => play([id], false)}
              >
                <IkonOynat />
              </GameButton>
              <div className="game-row g-rail">
                {[...notesOf(id), ...evenNotes(Array(open).fill(0), 2)].map(({ d, len }, index) => (
                  <GameStone
                    key={index}
                    degree={d}
                    len={len}
                    state={isLit && sounding?.index === index ? 'lit' : 'idle'}
                  />
                ))}
              </div>
              {write > 0 && open === 0 && (
                <GameButton
                  icon={<IkonTekrar />}
                  label={t('e2b.form.rewrite')}
                  disabled={isLocked}
                  testId={`yol-form-rewrite-${id}`}
                  onClick={() => rewrite(id)}
                >
                  {undefined}
                </GameButton>
              )}
              <GameButton
                again="more"
                disabled={open > 0 || isLocked || train.length >= MAX_TRAIN_CARS}
                testId={`yol-form-add-${id}`}
                onClick={() => setTrain([...train, id])}
              >
                {t('e2b.form.add', { id })}
              </GameButton>
            </div>
          )
        })}
      </div>
      {writing && <MiniPad rows={env.rows} taken={degrees} disabled={env.isDone} onTap={write} />}
      {(isReady || train.length > 0) && (
        <div
          className="form-train"
          role="group"
          aria-label={t('e2b.form.train')}
          data-testid="yol-form-train"
        >
          <svg className="form-engine" viewBox="0 20 101 66" aria-hidden="true">
            <LeftEngine isDriving={player.isPlaying && run.isTrain} />
          </svg>
          {train.length === 0 && <p>{t('e2b.form.empty')}</p>}
          {train.map((id, place) => (
            <ToyButton
              key={place}
              className={joinClasses('form-car', run.isTrain && litCar === place && 'is-lit')}
              aria-label={t('e2b.form.remove', { id, n: place + 1 })}
              disabled={isLocked}
              testId={`yol-form-car-${place}`}
              onPress={() => setTrain(train.filter((_, at) => at !== place))}
            >
              <WagonPicture id={id} />
            </ToyButton>
          ))}
        </div>
      )}
      <Controls>
        {isReady && (
          <GameButton
            icon={<IkonOynat />}
            isPrimary
            disabled={train.length === 0 || isLocked}
            testId="yol-form-play"
            onClick={runTrain}
          >
            {t('e2b.form.playTrain')}
          </GameButton>
        )}
      </Controls>
    </GameArea>
  )
}
