import { chatTurns, echoesStart, phraseEnding } from '@tuvo/lessons'
import { evenNotes, type GameSound, notesToEvents, type Slots } from '../../kit'

export const NOTE_SEC = 0.45
const SHARE = 0.85
const BETWEEN_SEC = 0.6

type Verdict = 'end' | 'echo' | undefined

/** What is wrong with each bubble; nothing for those that are right or empty. */
export function judgeBubbles(
  cards: readonly number[][],
  pairs: number,
  fill: Slots<number>,
  echoStart: boolean,
): Verdict[] {
  const tuneIn = (bubble: number) => {
    const card = fill[bubble]
    return card === undefined ? undefined : cards[card]
  }
  return chatTurns(pairs).map((turn, bubble) => {
    const tune = tuneIn(bubble)
    if (!tune) return undefined
    if (phraseEnding(tune) !== (turn === 'q' ? 'open' : 'home')) return 'end'
    const question = turn === 'a' && echoStart && tuneIn(bubble - 1)
    if (!question || phraseEnding(question) !== 'open') return undefined
    return echoesStart(question, tune) ? undefined : 'echo'
  })
}

/** The one sentence that Zunu says. A wrong ending is named before a wrong beginning. */
export function chatFailReason(
  turns: readonly ('q' | 'a')[],
  verdicts: readonly Verdict[],
): 'question' | 'answer' | 'echo' | undefined {
  const ending = verdicts.indexOf('end')
  if (ending >= 0) return turns[ending] === 'q' ? 'question' : 'answer'
  return verdicts.includes('echo') ? 'echo' : undefined
}

export function tuneSounds(tune: readonly number[], tag: string | number, from = 0): GameSound[] {
  return notesToEvents(evenNotes(tune), NOTE_SEC, { from, share: SHARE, tag: () => tag })
}

/** The whole talk: one bubble after the other, each note tagged with its bubble. */
export function chatDialogue(cards: readonly number[][], fill: readonly number[]): GameSound[] {
  let from = 0
  return fill.flatMap((card, bubble) => {
    const sounds = tuneSounds(cards[card], bubble, from)
    from += cards[card].length * NOTE_SEC + BETWEEN_SEC
    return sounds
  })
}
