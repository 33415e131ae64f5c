/*
 * Shows one bar with its strong beads marked and asks how many beads the first or the last group
 * has. The play button sounds the target, and an answer card goes into the list of answers, from
 * which the solved state, the card colours and the help with the baskets are all derived. A right
 * answer reports success after a short delay; a wrong one leaves the round open.
 */
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { ChoiceCard, Controls, GameArea, GameButton, Prompt } from '../../kit'
import { BeadString } from './BeadString'
import { type GroupRoundProps, SOLVED_MS, useBeadSound } from './round'
import { answerChoices, beadsOf, groupText } from './rules'

/** After so many wrong answers the baskets show themselves. */
const PATIENCE = 2

/** The child counts the beads from one strong bead to the next. */
export function GroupCount({ env, level, target }: GroupRoundProps) {
  const { t } = useTranslation()
  const { player, play, isSilent } = useBeadSound(env)
  const isFirst = level.ask === 'first'
  // For the target [2, 2, 3] the right answer is 2 when the first group is asked for, otherwise 3.
  const right = isFirst ? target[0] : target[target.length - 1]
  // A round that is already done starts with the right answer given, so it shows as solved without
  // reporting again.
  const [answers, setAnswers] = useState<readonly number[]>(env.isDone ? [right] : [])
  const isSolved = answers.includes(right)
  const isLocked = isSolved || env.isDone
  const picked = answers[answers.length - 1]

  // Success is reported only from this call, and the cards lock once the right number is in the
  // list, so the list grows no further.
  const answer = (beads: number) => {
    setAnswers([...answers, beads])
    if (beads !== right) return env.onNo(t('e4c.group.no.count'))
    player.stop()
    player.soon(env.onOk, SOLVED_MS)
  }
  // Only the latest answer is coloured. After a wrong 2 and then a wrong 4, the 2 is idle again
  // and can be chosen once more.
  const stateOf = (beads: number) => {
    if (beads !== picked) return 'idle'
    return beads === right ? 'correct' : 'retry'
  }
  return (
    <GameArea kind="group" facts={{ task: 'count', target: groupText(target) }}>
      <Prompt
        task={t(isFirst ? 'e4c.group.prompt.countFirst' : 'e4c.group.prompt.count')}
        testId="yol-group-status"
      >
        {isSilent ? t('e4c.noAudio') : undefined}
      </Prompt>
      <BeadString
        total={beadsOf(target)}
        baskets={isSolved || answers.length >= PATIENCE ? target : undefined}
        accents={target}
        isLit={player.isLit}
        testId="yol-group-bead"
      />
      <div
        className="choice-cards group-answers"
        role="group"
        aria-label={t('e4c.group.answers')}
        style={{ '--columns': answerChoices(target).length } as CSSProperties}
      >
        {answerChoices(target).map((beads) => (
          <ChoiceCard
            key={beads}
            state={stateOf(beads)}
            disabled={isLocked}
            testId={`yol-group-answer-${beads}`}
            onClick={() => answer(beads)}
          >
            {beads}
          </ChoiceCard>
        ))}
      </div>
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          glows={env.help >= 1}
          disabled={isLocked || player.isPlaying}
          testId="yol-group-play"
          onClick={() => play(target)}
        >
          {t('e4c.group.play')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
