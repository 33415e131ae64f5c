import { toDegreeNote } from '@tuvo/lessons'
import { flows, type GameProps, modeRows, Rounds, useModePitches, useTunePool } from '../../kit'
import { ModeEar } from './ModeEar'
import { ModeTurn } from './ModeTurn'
import { type ModeTune, pickModeTune } from './rules'
import './mode.css'

/** Bright or sad: the child hears the difference, and then makes it. */
export default function ModeGame({ env, config, play, pack, week }: GameProps<'mode'>) {
  const { task, levels, write } = config
  const { majorOf, minorOf, system } = useModePitches(pack.level)
  const pool = useTunePool({
    week,
    fromLesson: levels?.some(({ own }) => own) ?? false,
    order: 'saved',
    rows: env.rows,
  })
  const lessonTunes = pool.filter(({ source }) => source === 'lesson')
  const own = lessonTunes[lessonTunes.length - 1]?.timed
  const single = { tune: play.map(toDegreeNote), apart: undefined }
  const modeEnv = { ...env, system, rows: modeRows(pack.level).major }
  return (
    <Rounds env={modeEnv} flow={flows.motif} rounds={levels ?? [single]}>
      {(env, level) => {
        const tune: ModeTune = levels
          ? pickModeTune(level, own)
          : { notes: single.tune, source: 'given' }
        const octave = level.apart ? 12 : 0
        const pitchOf = (degree: number, isSad: boolean) => {
          const p = (isSad ? minorOf : majorOf)(degree)
          return p === undefined || !isSad ? p : p + octave
        }
        return task === 'ear' ? (
          <ModeEar env={env} tune={tune} pitchOf={pitchOf} />
        ) : (
          <ModeTurn env={env} tune={tune} pitchOf={pitchOf} write={write} />
        )
      }}
    </Rounds>
  )
}
