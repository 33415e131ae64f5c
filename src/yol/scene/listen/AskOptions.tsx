import { useTranslation } from 'react-i18next'
import { Answer, HiddenAnswer } from '../../../components/games/answers/Answer'
import { useUiLanguage } from '../../../i18n'
import type { Scene } from '../useStepScene'
import { askPicture } from './askPictures'
import { askOptionKeys } from './asks'
import type { AskState } from './useAsk'

interface AskOptionsProps {
  scene: Scene
  ask: AskState
  isPlaying: boolean
}

/**
 * The answers to the question about a tune, as picture toys in a tray. Until the tune was heard they
 * lie face down.
 */
export function AskOptions({ scene, ask, isPlaying }: AskOptionsProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { task, isDone } = scene
  const { chosen } = ask
  if (!task?.ask || (isDone && !chosen?.isRight)) return null
  const question = task.ask
  const options =
    question === 'choice'
      ? (task.options ?? []).map((option) => ({ text: option[language], turkish: option.tr }))
      : askOptionKeys[question].map((key) => ({ text: t(key), turkish: undefined }))

  if (!ask.isRevealed)
    return (
      <div className="g-tray answers" aria-hidden="true">
        {options.map(({ text }) => (
          <HiddenAnswer key={text} />
        ))}
      </div>
    )

  const stateOf = (index: number) => {
    // While the tune sounds, nothing is answered, and nothing looks as if it could be.
    if (!chosen) return isPlaying ? 'dimmed' : undefined
    if (chosen.index !== index) return 'dimmed'
    return chosen.isRight ? 'correct' : 'retry'
  }
  return (
    <div
      className="g-tray answers"
      role="group"
      aria-label={t(question === 'home' ? 'games.homeReturn.prompt' : 'yol.say.listen')}
      data-testid="yol-ask"
    >
      {options.map(({ text, turkish }, index) => (
        <Answer
          key={text}
          picture={askPicture(question, index, turkish)}
          text={text}
          state={stateOf(index)}
          disabled={isPlaying || isDone || chosen !== undefined}
          onChoose={() => ask.answer(index)}
          testId={`yol-ask-${index}`}
        />
      ))}
    </div>
  )
}
