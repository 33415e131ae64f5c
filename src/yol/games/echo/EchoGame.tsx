import { buttonClass, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { GameStone } from '../../kit/GameStone'
import { HeadSlot } from '../../kit/HeadInfo'
import { MiniPad } from '../../kit/MiniPad'
import { TapToHearNote } from '../../kit/TapToHearNote'
import type { GameEnv } from '../../kit/types'
import '../games.css'
import type { TextKey } from '../../../i18n'
import type { EchoConfig } from './rules'
import { type EchoPhase, useEchoGame } from './useEchoGame'

const statusKeys: Partial<Record<EchoPhase, TextKey>> = {
  listen: 'ek.game.echoListen',
  play: 'ek.game.echoYourTurn',
}

export default function EchoGame({ env, config }: { env: GameEnv; config: EchoConfig }) {
  const { t } = useTranslation()
  const { target, round, position, phase, lit, needsTap, tap, replay } = useEchoGame(env, config)
  const hasWonRound = phase === 'between' && position === target.length
  const statusKey = hasWonRound ? 'ek.game.echoGood' : statusKeys[phase]
  const isRevealed = env.help >= 3 && phase === 'play'
  const glows = needsTap || (env.help >= 1 && phase === 'play')

  return (
    <div
      className="rv-yol-area rv-yg-echo"
      data-testid="yol-echo"
      data-phase={phase}
      data-round={round + 1}
      data-pos={position}
      data-seq={target.join(',')}
    >
      <div className="step-model">
        <HeadSlot slot="levels">
          <div className="rv-yg-head">
            <span className="rv-yol-count" data-testid="yol-echo-round">
              {t('ek.game.echoRound', { n: round + 1, total: config.rounds })}
            </span>
            <span className="rv-yg-dots g-pegs g-pegs--small" aria-hidden="true">
              {target.map((_, i) => (
                <i key={i} className={joinClasses(i < position && 'is-on is-done')} />
              ))}
            </span>
          </div>
        </HeadSlot>
        <HeadSlot slot="hint">
          <p
            className="rv-yg-status"
            role="status"
            aria-live="polite"
            data-testid="yol-echo-status"
          >
            {statusKey && t(statusKey)}
          </p>
        </HeadSlot>
        {isRevealed && (
          <div className="rv-yol-strip" aria-hidden="true" data-testid="yol-echo-reveal">
            {target.map((degree, i) => (
              <GameStone key={i} degree={degree} state={i === position ? 'sel' : 'idle'} />
            ))}
          </div>
        )}
        <button
          type="button"
          className={buttonClass(
            { size: 'large', isPrimary: phase === 'idle' },
            'rv-yol-big',
            glows && 'rv-yol-glow',
          )}
          disabled={phase === 'listen' || phase === 'between' || env.isDone}
          data-testid="yol-echo-replay"
          onClick={replay}
        >
          <IkonOynat />
          {t(phase === 'idle' ? 'ek.game.spotPlay' : 'ek.game.echoAgain')}
        </button>
      </div>
      {needsTap && <TapToHearNote />}
      <MiniPad
        rows={env.rows}
        lit={lit}
        glow={isRevealed ? target[position] : undefined}
        strong={env.help >= 3}
        onTap={tap}
      />
    </div>
  )
}
