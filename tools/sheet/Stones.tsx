import { joinClasses, Stone, type StoneState, soundStoneClass, stoneClass } from '@tuvo/ui'
import { IkonOnay, IkonSesAcik, IkonTekrar } from '../../src/components/ikon'
import { Part } from './Part'

const UPPER_HOME = 8
const degrees = [1, 2, 3, 4, 5, 6, 7, UPPER_HOME]
const states: (StoneState | undefined)[] = [
  undefined,
  'pressed',
  'lit',
  'selected',
  'correct',
  'retry',
  'dimmed',
]
const marks: Partial<Record<StoneState, typeof IkonOnay>> = {
  correct: IkonOnay,
  retry: IkonTekrar,
}

function Numbered({ degree, state }: { degree: number; state?: StoneState }) {
  const isUpper = degree === UPPER_HOME
  const Mark = state && marks[state]
  return (
    <Stone
      degree={degree}
      state={state}
      className={joinClasses(state && 'g-stone--plain', isUpper && 'has-ust')}
    >
      {isUpper ? 1 : degree}
      {isUpper && <span className="g-stone__ust">üst</span>}
      {Mark && (
        <span className="g-stone__mark">
          <Mark />
        </span>
      )}
    </Stone>
  )
}

export function Stones() {
  return (
    <>
      {states.map((state) => (
        <Part key={state ?? 'still'} title={state ? `Stones, ${state}` : 'Stones'}>
          {degrees.map((degree) => (
            <Numbered key={degree} degree={degree} state={state} />
          ))}
        </Part>
      ))}
      <Part title="Rest, sound, small and tile">
        <Stone />
        <span className={soundStoneClass()}>
          <IkonSesAcik />
        </span>
        {degrees.map((degree) => (
          <Stone key={degree} degree={degree} plaka={false} className="g-stone--xs" />
        ))}
        {degrees.map((degree) => (
          <Stone key={degree} degree={degree} className="g-stone--tile">
            {degree}
          </Stone>
        ))}
      </Part>
      <Part title="Pads" className="g-tray g-quiet">
        <div className="g-pads">
          {[1, 2, 3, 4, 5].map((degree) => (
            <button
              key={degree}
              type="button"
              className={joinClasses(
                stoneClass(degree, { ek: 'g-pad' }),
                degree === 2 && 'is-pressed',
                degree === 3 && 'is-glow',
                degree === 4 && 'is-lit',
              )}
            >
              {degree}
            </button>
          ))}
        </div>
      </Part>
    </>
  )
}
