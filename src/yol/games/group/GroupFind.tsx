/*
 * Offers several bead strings without their groups and lets the child pick the one whose accents
 * match the goal. Each card must be heard to its end before any can be picked, so control runs
 * from listen through the list of heard cards to pick. The accents show only on the card that is
 * sounding or on the one found. A wrong pick marks its card for a moment and keeps the round open;
 * the right one locks it and then reports success.
 */
import { seededRandom } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonOynat } from '../../../components/ikon'
import { GameArea, GameButton, Prompt, shuffle, useMark } from '../../kit'
import { BeadString } from './BeadString'
import { type GroupRoundProps, SOLVED_MS, useBeadSound } from './round'
import { beadsOf, groupText } from './rules'

const WRONG_MS = 900

/** Three strings look the same: by their strong beads the child finds the one that is asked for. */
export function GroupFind({ env, level, target, seed }: GroupRoundProps) {
  const { t } = useTranslation()
  const goal = groupText(target)
  // The state initialiser shuffles once, so cards keep their places across renders, and the
  // numbers in `heard` and `wrong` stay valid. The same seed gives the same order.
  const [strings] = useState(() => shuffle(level.options ?? [], seededRandom(seed)))
  // Groups are compared as text because arrays with equal content are different objects. If no
  // option equals the target this is -1, and then no card counts as right.
  const answer = strings.findIndex((groups) => groupText(groups) === goal)
  const [heard, setHeard] = useState<readonly number[]>([])
  const [isSolved, setIsSolved] = useState(env.isDone)
  const [wrong, setWrong] = useMark<number>(WRONG_MS)
  const { player, play, isSilent, playing } = useBeadSound(env)
  // While one string sounds, all buttons are locked, so two cards cannot be started over each
  // other.
  const isLocked = player.isPlaying || isSolved || env.isDone
  // The first card not heard yet, or -1 when none is left. With 0 and 2 heard of three it is 1.
  // Card 0 is a valid result, so test with `< 0`, not for falsiness.
  const next = strings.findIndex((_, card) => !heard.includes(card))

  // A card counts only if the callback says that it was heard. Hearing one again adds its number
  // twice, which does no harm because the list is only searched.
  const listen = (card: number) =>
    play(strings[card], (isHeard) => isHeard && setHeard((cards) => [...cards, card]), card)
  // The heard list is kept after a wrong pick, so the child may choose again at once or listen
  // first.
  const pick = (card: number) => {
    if (card !== answer) {
      setWrong(card)
      return env.onNo(t('e4c.group.no.find', { goal }))
    }
    setIsSolved(true)
    player.soon(env.onOk, SOLVED_MS)
  }
  // The notice about missing sound takes precedence over the request to listen first.
  const status = () => {
    if (isSilent) return t('e4c.noAudio')
    return next < 0 ? undefined : t('e4c.group.heardFirst')
  }
  return (
    <GameArea kind="group" facts={{ task: 'find', target: goal }}>
      <Prompt task={t('e4c.group.prompt.find', { goal })} testId="yol-group-status">
        {status()}
      </Prompt>
      <p className="group-goal" aria-hidden="true">
        {groupText(target, ' + ')}
      </p>
      <ol className="group-cards" data-answer={answer} data-testid="yol-group-cards">
        {strings.map((groups, card) => {
          // A round that was done beforehand starts solved, so its answer shows baskets and
          // accents from the first render.
          const isRight = isSolved && card === answer
          // Needed beside player.isLit, which is asked by bead number alone: without it the same
          // bead would light up on every card.
          const isPlaying = playing === card
          return (
            <li
              key={card}
              className={joinClasses(
                'group-card',
                isPlaying && 'is-lit',
                isRight && 'is-ok',
                wrong === card && 'is-no',
              )}
              data-testid={`yol-group-card-${card}`}
            >
              <BeadString
                total={beadsOf(groups)}
                baskets={isRight ? groups : undefined}
                accents={isPlaying || isRight ? groups : undefined}
                isLit={(bead) => isPlaying && player.isLit(bead)}
              />
              <GameButton
                icon={<IkonOynat />}
                isPrimary={card === next}
                glows={env.help >= 1 && !heard.includes(card)}
                label={t('e4c.group.listen', { n: card + 1 })}
                disabled={isLocked}
                testId={`yol-group-listen-${card}`}
                onClick={() => listen(card)}
              >
                {undefined}
              </GameButton>
              <GameButton
                icon={isRight ? <IkonOnay /> : undefined}
                disabled={isLocked || next >= 0}
                testId={`yol-group-pick-${card}`}
                onClick={() => pick(card)}
              >
                {t('e4c.group.pick')}
              </GameButton>
            </li>
          )
        })}
      </ol>
    </GameArea>
  )
}
