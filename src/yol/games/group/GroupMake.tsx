/*
 * Lets the child split a string of beads into groups by touching the last bead of each. The only
 * state of its own is the list of cuts; the groups, the shown text and the solved state are
 * computed from it. Reaching the goal needs no confirmation: the bar plays by itself and success
 * follows.
 */
import { groupStarts } from '@tuvo/theory'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { Controls, GameArea, GameButton, Prompt } from '../../kit'
import { BeadString } from './BeadString'
import { type GroupRoundProps, SOLVED_MS, useBeadSound } from './round'
import { beadsOf, groupsFromCuts, groupText, toggleCut } from './rules'

/** The child ends groups until the string is the one that is asked for. */
export function GroupMake({ env, target }: GroupRoundProps) {
  const { t } = useTranslation()
  // A cut is the index of the bead that begins a new group. For [2, 3] the starts are 0 and 2; the
  // 0 is dropped because the first group needs no cut.
  const [cuts, setCuts] = useState<readonly number[]>(() =>
    env.isDone ? groupStarts({ grouping: [...target] }).slice(1) : [],
  )
  const { player, play, isSilent } = useBeadSound(env)
  const total = beadsOf(target)
  const goal = groupText(target)
  const mine = groupsFromCuts(total, cuts)
  const isSolved = groupText(mine) === goal
  const isLocked = isSolved || env.isDone

  // Touching bead 1 of five sets the cut at 2 and makes 2+3; touching it again removes the cut.
  const endGroup = (bead: number) => {
    const next = toggleCut(cuts, bead + 1)
    setCuts(next)
    // Checks `next`, because `cuts` and `mine` still hold the groups from before the touch during
    // this call.
    if (groupText(groupsFromCuts(total, next)) !== goal) return
    play(target, () => player.soon(env.onOk, SOLVED_MS))
  }
  // The button is locked once the groups are right, so whatever plays here is still wrong, and the
  // refusal needs no check.
  const playMine = () => {
    play(mine)
    env.onNo(t('e4c.group.no.make', { goal }))
  }
  return (
    <GameArea kind="group" facts={{ task: 'make', target: goal }}>
      <Prompt task={t('e4c.group.prompt.make', { goal })} testId="yol-group-status">
        {isSilent ? t('e4c.noAudio') : undefined}
      </Prompt>
      <p className="group-goal" aria-hidden="true" data-testid="yol-group-goal">
        {groupText(target, ' + ')}
      </p>
      <BeadString
        total={total}
        baskets={mine}
        accents={mine}
        goal={target}
        isLit={player.isLit}
        disabled={isLocked}
        testId="yol-group-bead"
        onBead={endGroup}
      />
      <p className="group-mine" data-mine={groupText(mine)} data-testid="yol-group-mine">
        {groupText(mine, ' + ')}
      </p>
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          disabled={isLocked || player.isPlaying}
          testId="yol-group-play"
          onClick={playMine}
        >
          {t('e4c.group.play')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
