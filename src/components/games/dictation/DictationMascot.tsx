import type { DictationScore } from '@tuvo/kiremo'
import { joinClasses } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { useTranslation } from 'react-i18next'
import type { TextKey } from '../../../i18n'
import { IkonKulak, IkonOnay, IkonYaz } from '../../ikon'
import { Zunu3D } from '../../shell/Zunu3D'
import { dictationInfo } from './dictationInfo'
import type { Dictation } from './useDictation'
import type { Move } from './useNextMove'

const isGood = ({ percent }: DictationScore) => percent >= 80

/** Hear, write, check: the way for children who don't read yet. */
const signs = [
  { sign: 'listen', Icon: IkonKulak },
  { sign: 'write', Icon: IkonYaz },
  { sign: 'check', Icon: IkonOnay },
]

interface DictationMascotProps {
  dictation: Dictation
  move: Move | null
  /** In place of what goes on in the dictation. */
  says: TextKey | undefined
}

function Picture({ dictation, move }: Omit<DictationMascotProps, 'says'>) {
  const { t } = useTranslation()
  const title = t('mascot.label')
  const score = dictation.open?.score
  if (score) return <Zunu3D mood={isGood(score) ? 'cheer' : 'thinking'} title={title} />
  const isPointing = move === 'write' || move === 'check'
  return <Zunu3D pose={isPointing ? 'pointing' : 'listening'} title={title} />
}

/** Zunu listens with the child and shows what comes next. */
export function DictationMascot({ dictation, move, says }: DictationMascotProps) {
  const { t } = useTranslation()
  const score = dictation.open?.score
  return (
    <div className="dictation-mascot">
      <Stand>
        <Picture dictation={dictation} move={move} />
      </Stand>
      <div className="g-bubble">
        {score ? (
          t(isGood(score) ? 'yol.great' : 'games.homeReturn.wrong')
        ) : (
          <>
            <span className="dictation-signs" aria-hidden="true">
              {signs.map(({ sign, Icon }) => (
                <i key={sign} className={joinClasses(sign === move && 'is-now')}>
                  <Icon />
                </i>
              ))}
            </span>
            <p role="status">{says ? t(says) : dictationInfo(dictation, t)}</p>
          </>
        )}
      </div>
    </div>
  )
}
