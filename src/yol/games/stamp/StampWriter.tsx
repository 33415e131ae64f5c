import { checkOwnMotif, ownMotifLength, type StampLevel } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonGeriAl, IkonOnay, IkonOynat } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameEnv,
  MiniPad,
  Prompt,
  rowsOfDegrees,
  StoneRow,
  useGamePlayer,
} from '../../kit'
import { motifSounds, stampKeys } from './rules'

interface StampWriterProps {
  env: GameEnv
  level: StampLevel
  /** The motif of the round before: it may serve again. */
  initial: readonly number[]
  onAccept: (motif: number[]) => void
}

/** The child's own motif, before it becomes a stamp. */
export function StampWriter({ env, level, initial, onAccept }: StampWriterProps) {
  const { t } = useTranslation()
  const { degrees, isTopHidden } = stampKeys(level, env.rows)
  const length = ownMotifLength(level.own ?? {})
  const isUsable = (notes: readonly number[]) => checkOwnMotif(level, [...notes], degrees) === 'ok'
  const [motif, setMotif] = useState(() => (isUsable(initial) ? initial : []))
  const [isWrong, setIsWrong] = useState(false)
  const player = useGamePlayer(env)
  const isFull = motif.length === length

  const accept = () => {
    if (isUsable(motif)) return onAccept([...motif])
    setIsWrong(true)
    env.onNo(t('e4d.stamp.write.no'))
  }
  const stateOf = (index: number) => {
    if (player.isLit(`note${index}`)) return 'lit'
    return isWrong && index === length - 1 ? 'no' : 'idle'
  }
  return (
    <GameArea kind="stamp" isTall squares={length * 2} facts={{ motif: motif.join() }}>
      <Prompt task={t('e4d.stamp.write.pick', { n: length })} testId="yol-stamp-status" />
      <StoneRow
        on="rail"
        name={t('e4d.stamp.write.title')}
        notes={Array.from({ length }, (_, index) => ({ d: motif[index] ?? 0, len: 2 }))}
        stateOf={stateOf}
        testId="yol-stamp-note"
      />
      {isTopHidden && <p className="rv-yol-note stamp-note">{t('e4d.stamp.write.noTop')}</p>}
      <MiniPad
        rows={rowsOfDegrees(env.rows, degrees)}
        name={t('e4d.stamp.write.keys')}
        testIdOf={(degree) => `yol-stamp-key-${degree}`}
        disabled={isFull || env.isDone}
        onTap={(degree) => {
          setMotif([...motif, degree])
          setIsWrong(false)
          player.touch(degree)
        }}
      />
      <Controls hasTools>
        <GameButton
          icon={<IkonOnay />}
          isPrimary
          disabled={!isFull || env.isDone}
          testId="yol-stamp-ok"
          onClick={accept}
        >
          {t('e4d.stamp.write.ok')}
        </GameButton>
        <GameButton
          label={t('e4d.stamp.write.listen')}
          disabled={motif.length === 0 || env.isDone}
          testId="yol-stamp-listen"
          onClick={() => player.play(motifSounds(motif, env.stepSec))}
        >
          <IkonOynat />
        </GameButton>
        <GameButton
          label={t('e4d.stamp.undo')}
          again="more"
          disabled={motif.length === 0 || env.isDone}
          testId="yol-stamp-undo"
          onClick={() => {
            setMotif(motif.slice(0, -1))
            setIsWrong(false)
          }}
        >
          <IkonGeriAl />
        </GameButton>
      </Controls>
    </GameArea>
  )
}
