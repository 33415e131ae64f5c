import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat, IkonSil } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  GameStone,
  isFull,
  MiniPad,
  Prompt,
  rowsOfDegrees,
  useWrittenRow,
} from '../../kit'
import { EchoRows } from './EchoRows'
import { checkCanonMake } from './rules'
import { useCanon } from './useCanon'

/** The child writes a tune that sounds well with its own echo. */
export function MakeEcho({ env, config }: GameProps<'canon'>) {
  const { t } = useTranslation()
  const { write = 0, degrees = [], offset = 1, follower = 'low' } = config
  const row = useWrittenRow<number>(write)
  const notes = row.slots.map((d = 0) => ({ d, len: 1 }))
  const { player, soundsAt } = useCanon(env, notes, follower)
  const [isHeard, setIsHeard] = useState(false)
  const isLocked = player.isPlaying || env.isDone

  const hear = () => {
    setIsHeard(true)
    const hint = checkCanonMake(config, row.slots)
    player.play(soundsAt(offset), () => {
      if (hint) env.onNo(t(`e3c.canon.${hint}`))
      else env.onOk()
    })
  }
  return (
    <GameArea
      kind="canon"
      isTall
      squares={write + offset}
      unit={1}
      facts={{
        task: 'make',
        playing: player.isPlaying,
        heard: isHeard ? offset : '',
        done: env.isDone,
        written: row.slots.map((d) => d ?? '_').join(),
      }}
    >
      <Prompt>{t('e3c.canon.writePrompt')}</Prompt>
      <EchoRows
        notes={notes}
        follower={follower}
        player={player}
        shift={offset}
        isWaiting={!isHeard}
        stoneOf={(index, isLit) => (
          <GameStone
            key={index}
            degree={notes[index].d}
            state={isLit ? 'lit' : index === row.cursor && !isLocked ? 'sel' : 'idle'}
            label={t('e3c.canon.slot', { n: index + 1 })}
            disabled={isLocked}
            testId={`yol-canon-slot-${index}`}
            onClick={() => row.select(index)}
          />
        )}
      />
      <MiniPad
        rows={rowsOfDegrees(env.rows, degrees)}
        name={t('e3c.canon.writePrompt')}
        labelOf={(d) => t('e3c.canon.stoneAria', { d })}
        testIdOf={(d) => `yol-canon-stone-${d}`}
        disabled={isLocked}
        onTap={(degree) => {
          player.touch(degree)
          row.write(degree)
        }}
      />
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          glows={env.help >= 1}
          disabled={isLocked || !isFull(row.slots)}
          testId="yol-canon-play"
          onClick={hear}
        >
          {t('e3c.canon.playCanon')}
        </GameButton>
        <GameButton
          icon={<IkonSil />}
          disabled={isLocked}
          testId="yol-canon-clear"
          onClick={row.clear}
        >
          {t('e3c.canon.clear')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
