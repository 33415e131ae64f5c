import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type CardState, GameArea, Prompt, useMark, useOneShot } from '../../kit'
import { type TwinRoundProps, useTwinSound } from './round'
import { dealTwins } from './rules'
import { SHAPES, TwinCard } from './TwinCard'

const WRONG_MS = 900
const SOLVED_MS = 900
const DEGREES = [1, 3, 5]
const SIDES = ['low', 'high'] as const

type Side = (typeof SIDES)[number]

interface Card {
  side: Side
  degree: number
}

/** Low sounds at the left, high ones at the right: each finds its twin. */
export function TwinPair({ env, level, seed }: TwinRoundProps) {
  const { t } = useTranslation()
  const { degrees = DEGREES } = level
  const cards = { low: degrees, high: dealTwins(degrees, seed) }
  const [selected, setSelected] = useState<Card>()
  const [matched, setMatched] = useState<readonly number[]>(env.isDone ? degrees : [])
  const [wrong, setWrong] = useMark<readonly Card[]>(WRONG_MS)
  const { player, hear, isSilent } = useTwinSound(env)
  const isSolved = matched.length === degrees.length
  useOneShot(isSolved && !env.isDone ? SOLVED_MS : undefined, env.onOk)

  const tap = (card: Card) => {
    if (env.isDone || isSolved || matched.includes(card.degree)) return
    hear(card.degree, card.side === 'high', `${card.side}${card.degree}`)
    if (!selected || selected.side === card.side) return setSelected(card)
    setSelected(undefined)
    if (selected.degree === card.degree) return setMatched([...matched, card.degree])
    setWrong([selected, card])
    env.onNo(t('e4c.twin.no.pair'))
  }
  const stateOf = ({ side, degree }: Card): CardState => {
    const isThis = (card: Card) => card.side === side && card.degree === degree
    if (matched.includes(degree)) return 'correct'
    if (wrong?.some(isThis)) return 'retry'
    if (selected && isThis(selected)) return 'chosen'
    return player.isLit(`${side}${degree}`) ? 'lit' : 'idle'
  }
  return (
    <GameArea
      kind="twin"
      squares={8}
      facts={{
        task: 'pair',
        lows: cards.low.join(),
        highs: cards.high.join(),
        matched: matched.length,
      }}
    >
      <Prompt task={t('e4c.twin.pairPrompt')} testId="yol-twin-status">
        {isSilent ? t('e4c.noAudio') : undefined}
      </Prompt>
      <div className="twin-columns" data-testid="yol-twin-pair">
        {SIDES.map((side) => (
          <section key={side} className="twin-column" data-testid={`yol-twin-${side}`}>
            <b>{t(`e4c.twin.${side}`)}</b>
            {cards[side].map((degree, index) => (
              <TwinCard
                key={degree}
                degree={degree}
                isHigh={side === 'high'}
                shape={SHAPES[degrees.indexOf(degree)]}
                isRevealed={matched.includes(degree)}
                state={stateOf({ side, degree })}
                label={t(`e4c.twin.${side}Card`, { n: index + 1 })}
                testId={`yol-twin-${side}-${index}`}
                onClick={() => tap({ side, degree })}
              />
            ))}
          </section>
        ))}
      </div>
    </GameArea>
  )
}
