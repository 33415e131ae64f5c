import { levelRows } from '@tuvo/theory'
import { Audience } from '@tuvo/ui/drawing/games'
import type { StaffNoteView } from '../../src/yol/kit/staff/StaffNote4f'
import { StaffView4f } from '../../src/yol/kit/staff/StaffView4f'
import { buildStaffMap } from '../../src/yol/kit/staff/staffMap'
import { Part } from './Part'

const scales = [
  { scale: 'major', tonic: 60 },
  { scale: 'harmonic-minor', tonic: 68 },
  { scale: 'major', tonic: 46 },
]

const states = ['ok', 'ok', 'now', 'no', 'idle', 'idle', 'idle', 'idle'] as const

function Staff({ scale, tonic }: (typeof scales)[number]) {
  const map = buildStaffMap(levelRows('ravelo', scale, tonic), scale)
  const notes = map.degrees.map(
    (degree, index): StaffNoteView => ({
      step: index === 5 ? null : (map.stepOf(degree) ?? null),
      long: index % 3 === 1,
      state: states[index],
      accidental: map.spell(degree)?.accidental,
    }),
  )
  return <StaffView4f map={map} notes={notes} active={5} hints label="Dizek" testId="staff" />
}

export function Games() {
  return (
    <>
      <Part title="Staff">
        {scales.map((each) => (
          <Staff key={each.tonic} {...each} />
        ))}
      </Part>
      <Part title="Audience">
        {[0, 7, 12].map((lit) => (
          <div key={lit} style={{ width: 264 }}>
            <Audience total={12} lit={lit} />
          </div>
        ))}
      </Part>
    </>
  )
}
