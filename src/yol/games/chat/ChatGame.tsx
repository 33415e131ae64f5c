import { type ChatLevel, chatSolution, chatTurns, expandLevels, seededRandom } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  ChoiceCard,
  clearSlot,
  emptySlots,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  GameStone,
  isFull,
  Prompt,
  placeInSlot,
  Rounds,
  type Slots,
  shuffle,
  ToyButton,
  useGamePlayer,
  useMark,
} from '../../kit'
import { ChatCharacter } from './ChatCharacter'
import { chatDialogue, chatFailReason, judgeBubbles, tuneSounds } from './rules'
import './chat.css'

const SHOWN_MS = 900
const DEFAULT_SEED = 4

/** Two friends talk in tunes: a question stays open, an answer comes home. */
export default function ChatGame({ env, config }: GameProps<'chat'>) {
  return (
    <Rounds env={env} flow={flows.round} rounds={expandLevels(config)}>
      {(env, level) => <ChatRound env={env} level={level} />}
    </Rounds>
  )
}

function TuneStones({ tune }: { tune: readonly number[] }) {
  return (
    <span className="chat-tune">
      {tune.map((degree, index) => (
        <GameStone key={index} degree={degree} />
      ))}
    </span>
  )
}

function ChatRound({ env, level }: { env: GameEnv; level: ChatLevel }) {
  const { t } = useTranslation()
  const { cards = [], pairs = 1, echoStart = false, blind = false, seed = DEFAULT_SEED } = level
  const turns = chatTurns(pairs)
  const [order] = useState(() => shuffle([...cards.keys()], seededRandom(seed)))
  const [fill, setFill] = useState<Slots<number>>(
    () => (env.isDone && chatSolution(cards, pairs, echoStart)) || emptySlots(turns.length),
  )
  const [selected, setSelected] = useState<number>()
  const [isTalk, setIsTalk] = useState(false)
  /** The wrong cards go back into the tray, unless the child has moved them meanwhile. */
  const [refused, setRefused] = useMark<Slots<number>>(SHOWN_MS, (wrong) =>
    setFill((fill) => fill.map((card, bubble) => (card === wrong[bubble] ? undefined : card))),
  )
  const player = useGamePlayer(env)
  const isLocked = isTalk || env.isDone

  const check = (filled: readonly number[]) => {
    const verdicts = judgeBubbles(cards, pairs, filled, echoStart)
    const reason = chatFailReason(turns, verdicts)
    if (!reason) {
      setIsTalk(true)
      return player.play(chatDialogue(cards, filled), env.onOk)
    }
    setRefused(filled.map((card, bubble) => (verdicts[bubble] ? card : undefined)))
    env.onNo(t(`e4b.chat.no.${reason}`))
  }
  const tapCard = (card: number) => {
    setSelected(card)
    player.play(tuneSounds(cards[card], `card${card}`))
  }
  const tapBubble = (bubble: number) => {
    if (selected === undefined) return setFill(clearSlot(fill, bubble))
    const next = placeInSlot(fill, bubble, selected)
    setFill(next)
    setSelected(undefined)
    if (isFull(next)) check(next)
  }
  const isTalking = (turn: 'q' | 'a') =>
    turns.some((own, bubble) => own === turn && player.isLit(bubble))
  const longest = Math.max(...cards.map(({ length }) => length))
  return (
    <GameArea
      kind="chat"
      facts={{
        phase: env.isDone ? 'done' : isTalk ? 'talk' : 'compose',
        turns: turns.join(''),
        fill: fill.map((card) => card ?? '_').join(),
        cards: cards.map((tune) => tune.join('')).join(),
        order: order.join(),
        echo: echoStart,
        blind,
      }}
    >
      <Prompt testId="yol-chat-prompt">
        {t(selected === undefined ? 'e4b.chat.prompt' : 'e4b.chat.pick')}
      </Prompt>
      <div
        className={joinClasses('chat-stage', refused && 'is-shaken')}
        style={{ '--notes': longest } as CSSProperties}
      >
        <ChatCharacter side="a" isTalking={isTalking('q')} />
        <div className="chat-bubbles" data-testid="yol-chat-bubbles">
          {turns.map((turn, bubble) => {
            const card = fill[bubble]
            return (
              <ToyButton
                key={bubble}
                className={joinClasses(
                  'chat-bubble',
                  `is-${turn}`,
                  card !== undefined && 'is-full',
                  selected !== undefined && card === undefined && 'is-next',
                  player.isLit(bubble) && 'is-talking',
                  refused?.[bubble] !== undefined && refused[bubble] === card && 'is-retry',
                )}
                aria-label={t(turn === 'q' ? 'e4b.chat.bubbleQ' : 'e4b.chat.bubbleA', {
                  n: bubble + 1,
                })}
                disabled={isLocked}
                data-turn={turn}
                data-card={card ?? ''}
                testId={`yol-chat-bubble-${bubble}`}
                onPress={() => tapBubble(bubble)}
              >
                {card === undefined ? '…' : <TuneStones tune={cards[card]} />}
                <b aria-hidden="true">{turn === 'q' ? '?' : '.'}</b>
              </ToyButton>
            )
          })}
        </div>
        <ChatCharacter side="b" isTalking={isTalking('a')} />
      </div>
      <div
        className="choice-cards chat-tray"
        role="group"
        aria-label={t('e4b.chat.tray')}
        style={
          {
            '--notes': longest,
            '--rows': Math.ceil(cards.length / 2),
            '--most': Math.min(cards.length, 4),
          } as CSSProperties
        }
        data-testid="yol-chat-tray"
      >
        {order
          .filter((card) => !fill.includes(card))
          .map((card) => (
            <ChoiceCard
              key={card}
              state={card === selected ? 'chosen' : player.isLit(`card${card}`) ? 'lit' : 'idle'}
              label={t('e4b.chat.card', { n: card + 1 })}
              disabled={isLocked}
              testId={`yol-chat-card-${card}`}
              onClick={() => tapCard(card)}
            >
              {blind ? (
                <>
                  <Sign name="wave" />
                  {card + 1}
                </>
              ) : (
                <TuneStones tune={cards[card]} />
              )}
            </ChoiceCard>
          ))}
      </div>
    </GameArea>
  )
}
