import type { PoseName } from '@tuvo/ui/drawing/zunu'
import type { ComponentType, CSSProperties } from 'react'
import { IkonKivilcim, IkonNota, type IkonProps, IkonSoru } from '../ikon'

const STILL_PICTURE = `${import.meta.env.BASE_URL}zunu-3d.webp`

/** His other pictures: one a mood and a pose. Every other mood shows him standing. */
const pictures = new Set([
  'happy',
  'cheer',
  'playing',
  'talking',
  'thinking',
  'sleepy',
  'walking',
  'waving',
  'pointing',
  'listening',
  'sitting',
])

function pictureOf(name: string): string {
  return pictures.has(name) ? `${import.meta.env.BASE_URL}zunu3d/${name}.svg` : STILL_PICTURE
}

const kept: HTMLImageElement[] = []

/**
 * Loads all his pictures and holds on to them, as the browser may drop those that no element shows.
 */
export function keepPictures(): void {
  if (kept.length > 0) return
  for (const name of pictures) {
    const picture = new Image()
    picture.src = pictureOf(name)
    kept.push(picture)
  }
}

/**
 * The last picture that has loaded. It is shown if another one fails to load, so that he never
 * disappears.
 */
let arrived = STILL_PICTURE

interface Mark {
  Icon: ComponentType<IkonProps>
  className: string
}

const MASCOT_MARKS = new Map<string, Mark>([
  ['playing', { Icon: IkonNota, className: 'note' }],
  ['cheer', { Icon: IkonKivilcim, className: 'spark' }],
  ['thinking', { Icon: IkonSoru, className: 'think' }],
])

interface Zunu3DProps {
  /** His width in pixels; on his stand the stand sets it. */
  size?: number
  /** How he feels: it moves him and chooses his face. */
  mood?: string
  /** What he does, if not what belongs to his mood. */
  pose?: PoseName
  /** His accessible name; without one he is decoration. */
  title?: string
}

/** Zunu's picture in a mood. */
export function Zunu3D({ size = 160, mood = 'idle', pose, title }: Zunu3DProps) {
  const mark = MASCOT_MARKS.get(mood)
  return (
    <span
      className="rv-m3d"
      data-mood={mood}
      style={{ '--zunu-width': `${size}px` } as CSSProperties}
    >
      <img
        className="rv-m3d-img"
        src={pictureOf(pose ?? mood)}
        width={850}
        height={900}
        alt={title ?? ''}
        aria-hidden={title ? undefined : true}
        draggable={false}
        onLoad={({ currentTarget }) => {
          arrived = currentTarget.src
        }}
        onError={({ currentTarget }) => {
          if (currentTarget.src !== arrived) currentTarget.src = arrived
        }}
      />
      {mark && (
        <span className={`rv-m3d-mark ${mark.className}`} aria-hidden="true">
          <mark.Icon />
        </span>
      )}
    </span>
  )
}
