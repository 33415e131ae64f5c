import { joinClasses } from '@tuvo/ui'
import { Cut } from '@tuvo/ui/drawing/cut'
import { GameStone } from '../../kit'

interface StampToolProps {
  motif: readonly number[]
  name: string
  isDown: boolean
}

/** The motif as a rubber stamp with its handle. */
export function StampTool({ motif, name, isDown }: StampToolProps) {
  return (
    <div className={joinClasses('stamp-tool', isDown && 'is-down')} role="img" aria-label={name}>
      <svg viewBox="-28 0 56 54" aria-hidden="true">
        <Cut d="M-12 52Q-5 42 -6 28H6Q5 42 12 52Z" height={4} hasShadow={false} />
        <Cut d="M0 4C24 4 25 29 0 30C-25 29 -24 4 0 4Z" paint="var(--g-leaf)" hasShadow={false} />
      </svg>
      <span className="stamp-block">
        {motif.map((degree, index) => (
          <GameStone key={index} degree={degree} />
        ))}
      </span>
    </div>
  )
}
