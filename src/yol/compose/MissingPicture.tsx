import type { GridCheck } from '@tuvo/lessons'
import type { CSSProperties } from 'react'
import { type MissingRule, pictureOf } from './rules'
import './missing-picture.css'

interface MissingPictureProps {
  missing: MissingRule
  check: GridCheck
}

/** What a piece still misses, for whoever can't read it. */
export function MissingPicture({ missing, check }: MissingPictureProps) {
  return (
    <span className="missing-picture" data-missing={missing} aria-hidden="true">
      {pictureOf(missing, check).map((stone, index) => (
        <i
          key={index}
          className={stone?.d ? `g-renk g-d${stone.d}` : stone && 'is-any'}
          style={{ '--d': stone?.d || 3, '--len': stone?.len ?? 1 } as CSSProperties}
        />
      ))}
    </span>
  )
}
