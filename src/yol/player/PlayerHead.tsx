import { ButtonLink, joinClasses } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonDuraklat, IkonKapat, IkonOkumaz, IkonOkur } from '../../components/ikon'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { type TextKey, type Translate, useUiLanguage } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import { HeadInfo, useSaidTask } from '../kit/HeadInfo'
import { idleHelpTextKey } from './pacing'
import type { LessonFlow } from './useLessonFlow'

/**
 * The text of the help. There is none that says "listen" where nothing sounds, or "look" where
 * there is nothing to see.
 */
function helpKeyOf(flow: LessonFlow, hasHint: boolean): TextKey | undefined {
  const { helpLevel, isHelpHeard, facts, isMelodyPlaying } = flow
  if (helpLevel === 2 && !isHelpHeard) return undefined
  // A game shows something while it plays.
  if (helpLevel === 3 && !facts.canShow && !isMelodyPlaying) return undefined
  return idleHelpTextKey(helpLevel, hasHint)
}

/** What Zunu says now: an answer, else praise, else help, else what the round or the step asks. */
function bubbleText(flow: LessonFlow, task: ReturnType<typeof useSaidTask>, t: Translate): string {
  const { said, autoAdvance, helpLevel, helpText, facts } = flow
  if (said) return said.text
  if (autoAdvance === 'advance') return t('yol.great')
  if (helpLevel > 0 && helpText) return helpText
  const hint = task?.isNew ? task.text : (facts.hint ?? task?.text)
  const helpKey = helpKeyOf(flow, hint !== undefined)
  return helpKey ? t(helpKey, { hint }) : (hint ?? t(`yol.say.${facts.kind}`))
}

function moodOf({ isMelodyPlaying, said, autoAdvance, narration }: LessonFlow): string {
  if (isMelodyPlaying) return 'playing'
  if (said?.mood === 'happy' || autoAdvance === 'advance') return 'cheer'
  if (said?.mood === 'thinking') return 'thinking'
  return narration.playing ? 'talking' : 'idle'
}

/** From this length on, words in large letters need a fourth line on a phone. */
const LONG_TEXT = 44

/**
 * Zunu with what he says. A tap on him keeps the player on this step; another one lets it move on
 * by itself again.
 */
function Mascot({ flow }: { flow: LessonFlow }) {
  const { t } = useTranslation()
  const task = useSaidTask()
  const mood = moodOf(flow)
  const text = bubbleText(flow, task, t)
  const picture = (
    <Stand>
      <Zunu3D size={72} mood={mood} pose={mood === 'idle' ? 'pointing' : undefined} />
    </Stand>
  )
  return (
    <div className="player-say">
      {flow.autoAdvance === 'off' && !flow.isHalted ? (
        picture
      ) : (
        <button
          type="button"
          className="player-zunu"
          aria-label={t('yol.stop')}
          aria-pressed={flow.isHalted}
          onClick={flow.toggleHalt}
        >
          {picture}
          {flow.isHalted && <IkonDuraklat />}
        </button>
      )}
      <div className="player-words">
        <p
          className={joinClasses('g-bubble', text.length >= LONG_TEXT && 'is-long')}
          aria-live="polite"
          data-testid="yol-bubble"
        >
          {text}
          {flow.said?.picture}
        </p>
        <HeadInfo part="verdict" isNarrow />
      </div>
    </div>
  )
}

/** Narration is in Turkish only, and so is its switch. */
function AutoReadSwitch({ narration }: Pick<LessonFlow, 'narration'>) {
  const { t } = useTranslation()
  const { autoRead, setAutoRead } = useYolProgress()
  if (useUiLanguage() !== 'tr') return null
  const Voice = autoRead ? IkonOkur : IkonOkumaz
  const choose = (isOn: boolean) => {
    setAutoRead(isOn)
    if (!isOn) narration.stop()
  }
  return (
    <label className="g-switch player-read">
      <input
        type="checkbox"
        checked={autoRead}
        onChange={(event) => choose(event.target.checked)}
      />
      <Voice title={t('yol.autoRead')} />
    </label>
  )
}

interface PlayerHeadProps {
  flow: LessonFlow
  /** Where a class's step leads back to. */
  backTo: string | undefined
  /** The step's card, where the step itself doesn't place it. */
  children: ReactNode
}

export function PlayerHead({ flow, backTo, children }: PlayerHeadProps) {
  const { t } = useTranslation()
  return (
    <header className="player-head">
      <ButtonLink
        isIcon
        className="player-close"
        href={backTo ?? '#yol'}
        aria-label={t(backTo ? 'live.run.back' : 'yol.toPath')}
      >
        <IkonKapat />
      </ButtonLink>
      <Mascot flow={flow} />
      <HeadInfo part="info" />
      <div className="player-tools">
        <HeadInfo part="tools" />
        {children}
        <AutoReadSwitch narration={flow.narration} />
      </div>
    </header>
  )
}
