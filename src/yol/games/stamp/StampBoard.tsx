import {
  type StampPlacement,
  type StampSheet,
  shiftKind,
  shiftMotif,
  stampFits,
  stampResult,
  stampSolution,
} from '@tuvo/lessons'
import { joinClasses, stoneColorVar } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, Fragment, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonAsagi, IkonGeriAl, IkonOynat, IkonSil, IkonYukari } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameEnv,
  GameStone,
  Prompt,
  ToyButton,
  useGamePlayer,
  useMark,
  useSoundCheck,
  useSoundingPart,
} from '../../kit'
import { motifSounds, stampRows, stampSounds } from './rules'
import { StampTool } from './StampTool'

const DOWN_MS = 160

interface StampBoardProps {
  env: GameEnv
  sheet: StampSheet
  /** Where the child's own motif came from, and the way back to write another one. */
  own?: { from: 'lesson' | 'write'; onRewrite: () => void }
}

/** What the level asks for, as signs with their words. */
function Rules({ sheet }: { sheet: StampSheet }) {
  const { t } = useTranslation()
  const { minRepeat = 0, minUp = 0, minDown = 0, endHome } = sheet
  const rules = [
    { n: minRepeat, sign: 'same', text: 'ruleRepeat' },
    { n: minUp, sign: 'up', text: 'ruleUp' },
    { n: minDown, sign: 'down', text: 'ruleDown' },
  ] as const
  return (
    <ul className="stamp-rules" aria-label={t('e4d.common.levels')}>
      {rules
        .filter(({ n }) => n > 0)
        .map(({ n, sign, text }) => (
          <li key={text}>
            <Sign name="arrow" value={sign} />
            <b aria-hidden="true">{n}</b>
            <span>{t(`e4d.stamp.${text}`, { n, count: n })}</span>
          </li>
        ))}
      {endHome && (
        <li>
          <Sign name="home" />
          <span>{t('e4d.stamp.ruleHome')}</span>
        </li>
      )}
    </ul>
  )
}

/** A sheet whose rows are heights and whose columns are time: the child stamps a piece on it. */
export function StampBoard({ env, sheet, own }: StampBoardProps) {
  const { t } = useTranslation()
  const { motif, cols, count } = sheet
  const [placements, setPlacements] = useState<readonly StampPlacement[]>(
    () => (env.isDone && stampSolution(sheet)) || [],
  )
  const [isPiece, setIsPiece] = useState(false)
  const [isDown, setIsDown] = useMark<true>(DOWN_MS)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const sounding = useSoundingPart(player, placements.length)
  const isLocked = (isPiece && player.isPlaying) || env.isDone
  const left = count - placements.length
  const rows = stampRows(sheet)
  const { minRepeat, minUp, minDown, endHome } = sheet
  const asked = [
    minRepeat && t('e4d.stamp.asked.repeat', { n: minRepeat }),
    minUp && t('e4d.stamp.asked.up', { n: minUp }),
    minDown && t('e4d.stamp.asked.down', { n: minDown }),
    endHome && t('e4d.stamp.asked.home'),
  ]
  const task = t('e4d.stamp.task', { n: count, rules: asked.filter(Boolean).join(', ') })

  const place = (start: number, shift: number) => {
    setPlacements([...placements, { start, shift }])
    setIsPiece(false)
    setIsDown(true)
    player.play(motifSounds(shiftMotif(motif, shift), env.stepSec))
  }
  const hearPiece = () => {
    const result = stampResult(sheet, [...placements])
    setIsPiece(true)
    player.play(stampSounds(motif, placements, env.stepSec), () => {
      if (result === 'ok') env.onOk()
      else env.onNo(t(`e4d.stamp.hint.${result}`, { n: count }))
    })
  }
  const name = own
    ? t(own.from === 'lesson' ? 'e4d.stamp.write.fromLesson' : 'e4d.stamp.write.own')
    : t('e4d.stamp.motif')
  return (
    <GameArea
      kind="stamp"
      isTall
      facts={{ placed: placements.length, playing: isPiece && player.isPlaying }}
    >
      <Prompt task={task} testId="yol-stamp-status">
        {left > 0 ? t('e4d.stamp.left', { n: left, count: left }) : t('e4d.stamp.full')}
      </Prompt>
      <div className="stamp-head">
        <figure className="stamp-figure">
          <StampTool motif={motif} name={name} isDown={isDown === true} />
          {own && <figcaption aria-hidden="true">{name}</figcaption>}
        </figure>
        {own && (
          <GameButton
            disabled={isLocked || placements.length > 0}
            testId="yol-stamp-change"
            onClick={own.onRewrite}
          >
            {t('e4d.stamp.write.change')}
          </GameButton>
        )}
        <Rules sheet={sheet} />
      </div>
      <div
        className="stamp-sheet"
        role="group"
        aria-label={t('e4d.stamp.canvas')}
        style={{ '--cols': cols, '--rows': rows.length, '--notes': motif.length } as CSSProperties}
        data-testid="yol-stamp-canvas"
      >
        {rows.map((shift, row) => (
          <Fragment key={shift}>
            <span className="stamp-height" style={{ gridRow: row + 1 }} aria-hidden="true">
              {shift === 0 ? '=' : shift > 0 ? <IkonYukari /> : <IkonAsagi />}
              {shift !== 0 && Math.abs(shift)}
            </span>
            {Array.from({ length: cols }, (_, column) => {
              const isOpen = left > 0 && !isLocked && stampFits(sheet, [...placements], column)
              return (
                <ToyButton
                  key={column}
                  className="stamp-cell"
                  style={{ gridArea: `${row + 1} / ${column + 2}` }}
                  aria-label={t('e4d.stamp.cell', {
                    col: column + 1,
                    kind: t(`e4d.stamp.kind.${shiftKind(shift)}`),
                  })}
                  disabled={!isOpen}
                  testId={`yol-stamp-cell-${shift}-${column}`}
                  onPress={() => place(column, shift)}
                >
                  <i style={{ background: stoneColorVar(motif[0] + shift) }} />
                </ToyButton>
              )
            })}
          </Fragment>
        ))}
        {placements.map(({ start, shift }, index) => (
          <ToyButton
            key={`${start} ${shift}`}
            className={joinClasses(
              'stamp-print',
              `is-${shiftKind(shift)}`,
              isPiece && index === sounding && 'is-lit',
            )}
            style={{
              gridArea: `${rows.indexOf(shift) + 1} / ${start + 2} / auto / span ${motif.length}`,
            }}
            aria-label={t('e4d.stamp.placed', { n: index + 1 })}
            disabled={isLocked}
            testId={`yol-stamp-placed-${index}`}
            onPress={() => setPlacements(placements.filter((_, other) => other !== index))}
          >
            {shiftMotif(motif, shift).map((degree, note) => (
              <GameStone key={note} degree={degree} />
            ))}
          </ToyButton>
        ))}
      </div>
      <Controls hasTools>
        <GameButton
          icon={<IkonOynat />}
          isPrimary={left === 0}
          glows={(env.help >= 1 && left === 0) || sound.isSilent}
          disabled={isLocked || placements.length === 0}
          testId="yol-stamp-play"
          onClick={() => sound.whenSounding(hearPiece)}
        >
          {t('e4d.stamp.play')}
        </GameButton>
        <GameButton
          label={t('e4d.stamp.undo')}
          again="more"
          disabled={isLocked || placements.length === 0}
          testId="yol-stamp-undo"
          onClick={() => setPlacements(placements.slice(0, -1))}
        >
          <IkonGeriAl />
        </GameButton>
        <GameButton
          label={t('e4d.stamp.clear')}
          disabled={isLocked || placements.length === 0}
          testId="yol-stamp-clear"
          onClick={() => setPlacements([])}
        >
          <IkonSil />
        </GameButton>
      </Controls>
      {sound.note}
    </GameArea>
  )
}
