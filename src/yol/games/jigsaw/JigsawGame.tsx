import { totalLength } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  DragPiece,
  emptySlots,
  GameArea,
  GameButton,
  type GameProps,
  GameStone,
  isFull,
  ListenButton,
  notesToEvents,
  Prompt,
  SlotPlace,
  type Slots,
  useGamePlayer,
  useLaidPieces,
  useModel,
} from '../../kit'
import {
  cutJigsawPieces,
  isJigsawSolved,
  type JigsawPiece,
  jigsawPieceKey,
  shuffleJigsawPieces,
} from './rules'
import './jigsaw.css'

/** A tune cut into pieces: the child lays them in order again, by ear. */
export default function JigsawGame({ env, play, config: { chunk = 1 } }: GameProps<'jigsaw'>) {
  const { t } = useTranslation()
  const [pieces] = useState(() => cutJigsawPieces(play, chunk))
  const [order] = useState(() => shuffleJigsawPieces(pieces))
  const [slots, setSlots] = useState<Slots<number>>(() =>
    env.isDone ? pieces.map(({ id }) => id) : emptySlots(pieces.length),
  )
  const player = useGamePlayer(env)

  /**
   * The pieces light up only when the child's own order is played. In the true tune they would tell
   * the answer.
   */
  const soundsOf = (ids: readonly number[], lights = true) => {
    const owners = ids.flatMap((id) => pieces[id].notes.map(() => id))
    const notes = ids.flatMap((id) => pieces[id].notes)
    return notesToEvents(notes, env.stepSec, {
      tag: (note) => (lights ? owners[note] : `tune${note}`),
    })
  }
  const model = useModel(env, player, () =>
    soundsOf(
      pieces.map(({ id }) => id),
      false,
    ),
  )
  const isLocked = player.isPlaying || env.isDone
  const laid = slots.filter((id) => id !== undefined)

  const change = (next: Slots<number>) => {
    setSlots(next)
    if (!isFull(next)) return
    if (isJigsawSolved(next, pieces)) player.play(soundsOf(next), env.onOk)
    else env.onNo(t('ek.game.jigsawNo'))
  }
  const { selected, lay, takeBack, drag } = useLaidPieces({
    slots,
    disabled: isLocked,
    onChange: change,
  })

  const wanted = pieces[slots.indexOf(undefined)]
  const inTray = order.filter((id) => !slots.includes(id))
  const hinted =
    env.help >= 3 && wanted
      ? inTray.find((id) => jigsawPieceKey(pieces[id]) === jigsawPieceKey(wanted))
      : undefined
  const describe = ({ notes }: JigsawPiece) =>
    notes
      .map(({ d, len }) =>
        d === 0 ? t('ek.game.rest') : `${d === 8 ? 1 : d}${len > 2 ? ` ${t('ek.game.long')}` : ''}`,
      )
      .join(', ')

  const pieceButton = (id: number) => (
    <DragPiece
      key={id}
      drag={drag}
      piece={id}
      isSelected={id === selected}
      glows={id === hinted}
      disabled={isLocked}
      label={t('ek.game.jigsawPiece', { what: describe(pieces[id]) })}
      testId={`yol-piece-${id}`}
    >
      {pieces[id].notes.map(({ d, len }, index) => (
        <GameStone
          key={index}
          degree={d}
          len={len}
          state={player.isLit(id) ? 'lit' : id === selected ? 'sel' : 'idle'}
        />
      ))}
    </DragPiece>
  )
  const isPhrases = pieces.some(({ notes }) => notes.length > 1)
  const widest = Math.max(...pieces.map(({ notes }) => totalLength(notes)))
  return (
    <GameArea
      kind="jigsaw"
      isTall={isPhrases}
      squares={widest * pieces.length}
      facts={{
        slots: slots.map((id) => id ?? '-').join(),
        order: order.join(),
        correct: pieces.map(jigsawPieceKey).join('|'),
      }}
    >
      <Prompt>{t('ek.game.jigsawPick')}</Prompt>
      <ol
        className={joinClasses('game-row g-rail jigsaw-places', isPhrases && 'has-phrases')}
        aria-label={t('ek.game.jigsawTray')}
      >
        {slots.map((id, place) => (
          <li key={place} data-slot={place} data-testid={`yol-slot-${place}`}>
            {id === undefined ? (
              <SlotPlace
                len={widest}
                label={t('ek.game.jigsawPlace', { n: place + 1 })}
                state={selected !== undefined ? 'next' : 'idle'}
                disabled={isLocked || selected === undefined}
                onClick={() => selected !== undefined && lay(selected, place)}
              />
            ) : (
              pieceButton(id)
            )}
          </li>
        ))}
      </ol>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: by keyboard a laid piece is swapped instead */}
      <div
        className={joinClasses('game-row g-tray jigsaw-tray', isPhrases && 'has-phrases')}
        role="group"
        aria-label={t('ek.game.jigsawTray')}
        data-tray
        data-testid="yol-tray"
        onClick={() => {
          if (!isLocked && selected !== undefined && slots.includes(selected)) takeBack(selected)
        }}
      >
        {inTray.map(pieceButton)}
      </div>
      <Controls>
        <ListenButton model={model} testId="yol-jigsaw-original">
          {t('ek.game.jigsawOriginal')}
        </ListenButton>
        <GameButton
          icon={<IkonOynat />}
          disabled={isLocked || laid.length === 0}
          testId="yol-jigsaw-mine"
          onClick={() => player.play(soundsOf(laid))}
        >
          {t('ek.game.jigsawMine')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
