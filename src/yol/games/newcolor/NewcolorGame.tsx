import { DEFAULT_FRESH_COLORS, DEFAULT_OLD_COLORS, expandLevels } from '@tuvo/lessons'
import { flows, type GameProps, Rounds } from '../../kit'
import { HideColor } from './HideColor'
import { NameColor } from './NameColor'
import './newcolor.css'

/** New stones have come: the child tells them from the old ones by ear. */
export default function NewcolorGame({ env, config }: GameProps<'newcolor'>) {
  return (
    <Rounds env={env} flow={flows.round} rounds={expandLevels(config)}>
      {(env, level) => {
        const { old = DEFAULT_OLD_COLORS, fresh = DEFAULT_FRESH_COLORS } = level
        const task = { level, old, fresh }
        return level.task === 'hide' ? (
          <HideColor env={env} task={task} />
        ) : (
          <NameColor env={env} task={task} />
        )
      }}
    </Rounds>
  )
}
