import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { OnlineDot } from '../OnlineDot'

/** Who of the class is there. */
export function Roster({ roster }: { roster: readonly string[] }) {
  const { t } = useTranslation()
  const { online, transport, refreshOnline } = useLiveTeacher()
  const guests = [...online].filter((code) => !roster.includes(code))
  return (
    <section className="roster">
      <header>
        <h2>
          {t('teacher.live.roster', {
            online: online.size,
            total: Math.max(roster.length, online.size),
          })}
        </h2>
        <Button size="small" disabled={!transport} onClick={refreshOnline}>
          {t('teacher.live.refresh')}
        </Button>
      </header>
      <ul>
        {[...roster, ...guests].map((code) => (
          <li key={code} data-online={online.has(code)}>
            <OnlineDot isOn={online.has(code)} />
            <b>{code}</b>
            <span>{t(`teacher.live.${online.has(code) ? 'online' : 'offline'}`)}</span>
          </li>
        ))}
      </ul>
    </section>
  )
}
