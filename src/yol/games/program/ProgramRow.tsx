import { buttonClass, joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonKapat, IkonOynat, IkonYukari } from '../../../components/ikon'
import { ToyButton } from '../../kit'
import { LoudGlyph, SpeedGlyph } from './ProgramPoster'
import { LOUDNESSES, type ProgrammeEntry, SPEEDS } from './rules'

interface RowButtonProps {
  label: string
  onPress: () => void
  disabled: boolean
  testId: string
  isPrimary?: boolean
  glows?: boolean
  children: ReactNode
}

function RowButton({ label, isPrimary, glows, ...button }: RowButtonProps) {
  return (
    <ToyButton
      className={buttonClass({ isIcon: true, isPrimary }, glows && 'rv-yol-glow')}
      aria-label={label}
      {...button}
    />
  )
}

interface TagsProps<Value extends string> {
  name: string
  values: readonly Value[]
  chosen?: Value
  labelOf: (value: Value) => string
  glyphOf: (value: Value) => ReactNode
  disabled: boolean
  testId: string
  onChoose: (value: Value) => void
}

function Tags<Value extends string>(props: TagsProps<Value>) {
  const { name, values, chosen, labelOf, glyphOf, disabled, testId, onChoose } = props
  return (
    <div className="program-tags" role="group" aria-label={name}>
      {values.map((value) => (
        <ToyButton
          key={value}
          className="rv-btn program-tag"
          aria-pressed={value === chosen}
          disabled={disabled}
          testId={`${testId}-${value}`}
          onPress={() => onChoose(value)}
        >
          <svg viewBox="-2 -3 32 20" aria-hidden="true">
            {glyphOf(value)}
          </svg>
          <span>{labelOf(value)}</span>
        </ToyButton>
      ))}
    </div>
  )
}

interface ProgramRowProps {
  index: number
  entry: ProgrammeEntry
  title: string
  isHeard: boolean
  /** This piece sounds now. */
  isLit: boolean
  /** Any piece sounds now. */
  isPlaying: boolean
  isDone: boolean
  /** The piece to hear next. */
  isNext: boolean
  /** Shows how the piece is set; on a phone only one row does. */
  isOpen: boolean
  /** Only where rows can be closed. */
  onOpen?: () => void
  glows: boolean
  onUp: () => void
  onSet: (setting: Partial<ProgrammeEntry>) => void
  onPlay: () => void
  onRemove: () => void
}

/** A piece of the concert, with its speed, its loudness, and a button to hear it so. */
export function ProgramRow(props: ProgramRowProps) {
  const { index, entry, title, isHeard, isLit, isPlaying, isDone, isOpen, onSet, onOpen } = props
  const { t } = useTranslation()
  const isUnset = !entry.speed || !entry.loud
  return (
    <li
      className={joinClasses('program-row', isHeard && 'is-heard', isLit && 'is-lit')}
      data-testid={`yol-program-row-${index}`}
      data-id={entry.id}
      data-heard={isHeard}
    >
      <b className="program-order">{index + 1}</b>
      {onOpen ? (
        <ToyButton
          className="program-title"
          aria-expanded={isOpen}
          testId={`yol-program-open-${index}`}
          onPress={onOpen}
        >
          {title}
        </ToyButton>
      ) : (
        <span className="program-title">{title}</span>
      )}
      <RowButton
        label={t('e4c.program.up')}
        disabled={index === 0 || isDone}
        testId={`yol-program-up-${index}`}
        onPress={props.onUp}
      >
        <IkonYukari />
      </RowButton>
      {isOpen && (
        <div className="program-settings">
          <Tags
            name={t('e4c.program.speedLabel')}
            values={SPEEDS}
            chosen={entry.speed}
            labelOf={(speed) => t(`e4c.program.${speed}`)}
            glyphOf={(speed) => <SpeedGlyph speed={speed} />}
            disabled={isDone}
            testId={`yol-program-speed-${index}`}
            onChoose={(speed) => onSet({ speed })}
          />
          <Tags
            name={t('e4c.program.loudLabel')}
            values={LOUDNESSES}
            chosen={entry.loud}
            labelOf={(loud) => t(`e4c.program.${loud}`)}
            glyphOf={(loud) => <LoudGlyph loud={loud} />}
            disabled={isDone}
            testId={`yol-program-loud-${index}`}
            onChoose={(loud) => onSet({ loud })}
          />
          <RowButton
            label={t('e4c.program.preview', { title })}
            isPrimary={props.isNext}
            glows={props.glows}
            disabled={isUnset || isPlaying || isDone}
            testId={`yol-program-play-${index}`}
            onPress={props.onPlay}
          >
            <IkonOynat />
          </RowButton>
        </div>
      )}
      <RowButton
        label={t('e4c.program.remove')}
        disabled={isPlaying || isDone}
        testId={`yol-program-remove-${index}`}
        onPress={props.onRemove}
      >
        <IkonKapat />
      </RowButton>
    </li>
  )
}
