import { expandLevels, type FormSection, type SandwichLevel, toGameNote } from '@tuvo/lessons'
import { type CSSProperties, type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat, IkonSil } from '../../../components/ikon'
import {
  ChoiceCard,
  Controls,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  isFull,
  MiniPad,
  notesToEvents,
  Prompt,
  Rounds,
  rowsOfDegrees,
  StoneRow,
  useGamePlayer,
  useSoundingPart,
  useWrittenRow,
} from '../../kit'
import { FeatureTags } from './FeatureTags'
import { checkSandwich, solutionOf } from './rules'
import { BreadPicture, FillingPicture, SandwichPicture } from './SandwichPicture'
import './sandwich.css'

/** A tune, another one, and the first again: the filling must not taste like the bread. */
export default function SandwichGame({ env, config }: GameProps<'sandwich'>) {
  return (
    <Rounds env={env} flow={flows.analysis} rounds={expandLevels(config)}>
      {(env, level) => <SandwichRound env={env} level={level} />}
    </Rounds>
  )
}

interface SectionCardsProps {
  name: string
  sections: readonly FormSection[]
  chosen?: number
  cardName: (n: number) => string
  pictureOf: (index: number) => ReactNode
  disabled: boolean
  testId: string
  onPick: (index: number) => void
}

function SectionCards(props: SectionCardsProps) {
  const { name, sections, chosen, cardName, pictureOf, disabled, testId, onPick } = props
  return (
    <div
      className="choice-cards"
      role="group"
      aria-label={name}
      style={{ '--columns': sections.length } as CSSProperties}
    >
      {sections.map(({ id, notes }, index) => (
        <ChoiceCard
          key={id}
          state={index === chosen ? 'chosen' : 'idle'}
          disabled={disabled}
          testId={`${testId}-${id}`}
          onClick={() => onPick(index)}
        >
          {pictureOf(index)}
          <span className="sr-only">{cardName(index + 1)}</span>
          <FeatureTags notes={notes.map(toGameNote)} />
        </ChoiceCard>
      ))}
    </div>
  )
}

function SandwichRound({ env, level }: { env: GameEnv; level: SandwichLevel }) {
  const { t } = useTranslation()
  const { breads = [], fillings, write = 0, degrees = [], differ } = level
  const [solution] = useState(() => (env.isDone ? solutionOf(level) : undefined))
  const [bread, setBread] = useState(() => solution?.bread)
  const [filling, setFilling] = useState(() => solution?.filling)
  const [isMade, setIsMade] = useState(false)
  const row = useWrittenRow<number>(write, solution?.written)
  const [long, setLong] = useState<readonly number[]>(() => solution?.long ?? [])
  const player = useGamePlayer(env)
  const layer = useSoundingPart(player, 3)
  const isLocked = isMade || env.isDone
  const notesOf = (section?: FormSection) => section?.notes.map(toGameNote)

  const written = row.slots.map((d = 0, slot) => ({ d, len: long.includes(slot) ? 2 : 1 }))
  const isWritten = write > 0 && isFull(row.slots)
  const breadNotes = bread === undefined ? undefined : notesOf(breads[bread])
  const fillingNotes = isWritten
    ? written
    : filling === undefined
      ? undefined
      : notesOf(fillings?.[filling])

  const hear = (section: FormSection) =>
    player.play(notesToEvents(section.notes.map(toGameNote), env.stepSec, { tag: () => 'card' }))

  const make = () => {
    if (!breadNotes) return env.onNo(t('e4e.sandwich.pickBread'))
    if (!fillingNotes)
      return env.onNo(t(write ? 'e4e.sandwich.fillFirst' : 'e4e.sandwich.pickBoth'))
    const hint = checkSandwich(breadNotes, fillingNotes, differ)
    if (hint) return env.onNo(t(`e4e.sandwich.tooSame.${hint}`))
    setIsMade(true)
    const layers = [breadNotes, fillingNotes, breadNotes]
    const layerOf = layers.flatMap((notes, index) => notes.map(() => index))
    player.play(
      notesToEvents(layers.flat(), env.stepSec, { tag: (note) => layerOf[note] }),
      env.onOk,
    )
  }
  const toggleLength = () =>
    setLong(
      long.includes(row.cursor)
        ? long.filter((slot) => slot !== row.cursor)
        : [...long, row.cursor],
    )
  const sounding = isMade && player.isPlaying
  const writeTask = `${t('e4e.sandwich.goalWrite')} ${t('e4e.sandwich.differ')}`
  return (
    <GameArea
      kind="sandwich"
      isTall
      squares={write * 2}
      unit={1}
      facts={{
        mode: write ? 'write' : 'tray',
        bread: bread === undefined ? '' : breads[bread].id,
        filling: isWritten ? 'written' : filling === undefined ? '' : fillings?.[filling].id,
        playing: sounding,
      }}
    >
      <Prompt task={write ? writeTask : t('e4e.sandwich.goalTray')} />
      <div className="sandwich-table">
        <div className="sandwich-plate" role="img" aria-label={t('e4e.sandwich.stack')}>
          <SandwichPicture
            bread={bread}
            filling={isWritten ? written.map(({ d }) => d) : filling}
            lit={sounding ? layer : undefined}
          />
          {isWritten && <FeatureTags notes={written} />}
        </div>
        <div className="sandwich-trays">
          <SectionCards
            name={t('e4e.sandwich.breads')}
            sections={breads}
            chosen={bread}
            cardName={(n) => t('e4e.sandwich.bread', { n })}
            pictureOf={(look) => <BreadPicture look={look} />}
            disabled={isLocked}
            testId="yol-sandwich-bread"
            onPick={(index) => {
              setBread(index)
              hear(breads[index])
            }}
          />
          {fillings && !write && (
            <SectionCards
              name={t('e4e.sandwich.fillings')}
              sections={fillings}
              chosen={filling}
              cardName={(n) => t('e4e.sandwich.filling', { n })}
              pictureOf={(look) => <FillingPicture look={look} />}
              disabled={isLocked}
              testId="yol-sandwich-filling"
              onPick={(index) => {
                setFilling(index)
                hear(fillings[index])
              }}
            />
          )}
        </div>
      </div>
      {write > 0 && (
        <>
          <StoneRow
            on="rail"
            name={t('e4e.sandwich.strip')}
            notes={written}
            stateOf={(slot) => (slot === row.cursor && !isLocked ? 'sel' : 'idle')}
            labelOf={(slot) => t('e4e.sandwich.slot', { n: slot + 1 })}
            disabled={isLocked}
            testId="yol-sandwich-slot"
            onPick={row.select}
          />
          <MiniPad
            rows={rowsOfDegrees(
              env.rows,
              [...degrees].sort((a, b) => a - b),
            )}
            name={t('e4e.sandwich.palette')}
            labelOf={(d) => t('e4e.sandwich.stone', { d })}
            testIdOf={(d) => `yol-sandwich-stone-${d}`}
            disabled={isLocked}
            onTap={(degree) => {
              player.touch(degree)
              row.write(degree)
            }}
          />
        </>
      )}
      <Controls hasTools={write > 0}>
        <GameButton
          icon={!sounding && <IkonOynat />}
          isPrimary={Boolean(breadNotes && fillingNotes)}
          disabled={isLocked}
          testId="yol-sandwich-make"
          onClick={make}
        >
          {t(sounding ? 'e4e.sandwich.playing' : 'e4e.sandwich.make')}
        </GameButton>
        {write > 0 && (
          <>
            <GameButton disabled={isLocked} testId="yol-sandwich-length" onClick={toggleLength}>
              {t('e4e.sandwich.toggleLen')}
            </GameButton>
            <GameButton
              label={t('e4e.sandwich.clear')}
              disabled={isLocked}
              testId="yol-sandwich-clear"
              onClick={() => {
                row.clear()
                setLong([])
              }}
            >
              <IkonSil />
            </GameButton>
          </>
        )}
      </Controls>
    </GameArea>
  )
}
