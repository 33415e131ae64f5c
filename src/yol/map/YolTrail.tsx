import { weekState, type YolProgress } from '@tuvo/lessons/progress'
import { bridgePath, MAP_ROW_HEIGHT, wayPath, weekColorDegree } from './geometry'

interface YolTrailProps {
  /** The weeks of a term, in their order. */
  weeks: number[]
  progress: YolProgress
}

/** The way that joins the weeks: painted as far as the child has come, then drilled holes. */
export function YolTrail({ weeks, progress }: YolTrailProps) {
  const ways = weeks.slice(0, -1)
  const isDone = (week: number) => weekState(progress, week) === 'done'
  const bridge = bridgePath(weeks[3])
  return (
    <svg
      className="trail"
      viewBox={`0 0 100 ${weeks.length * MAP_ROW_HEIGHT}`}
      preserveAspectRatio="none"
      aria-hidden="true"
    >
      <path className="trail-bridge trail-bridge--side" d={bridge} />
      <path className="trail-bridge" d={bridge} />
      <path className="trail-planks" d={bridge} />
      {ways.map((week) =>
        isDone(week) ? (
          <g key={week} className={`g-d${weekColorDegree(week)}`}>
            <path className="trail-side" d={wayPath(week)} />
            <path className="trail-paint" d={wayPath(week)} />
          </g>
        ) : (
          <path key={week} className="trail-holes" d={wayPath(week)} />
        ),
      )}
    </svg>
  )
}
