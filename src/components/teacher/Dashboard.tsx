import { Button } from '@tuvo/ui'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtClass } from '../../classroom/classes'
import { TEACHER_TABS, type TeacherTab, useDesk } from '../../classroom/desk'
import { useIsLive, useLiveTeacher } from '../../classroom/liveTeacher'
import { IkonOgretmen } from '../ikon'
import { HeadToy } from '../shell/HeadToy'
import { PageNav } from '../shell/PageNav'
import { Tabs } from '../shell/Tabs'
import { BoardView } from './board/BoardView'
import { ClassesSection } from './classes/ClassesSection'
import { HomeworkSection } from './homework/HomeworkSection'
import { LiveSection } from './live/LiveSection'
import { OnlineDot } from './OnlineDot'
import { PiecesSection } from './PiecesSection'
import { PackSection } from './pack/PackSection'
import { SetsSection } from './sets/SetsSection'
import { useClassList } from './useClassList'

interface SectionProps {
  source: ClassSource
  classes: readonly TaughtClass[]
  reload(): Promise<void>
}

const sections: Record<TeacherTab, (props: SectionProps) => React.ReactNode> = {
  classes: ClassesSection,
  sets: SetsSection,
  pack: PackSection,
  live: LiveSection,
  pieces: PiecesSection,
  homework: HomeworkSection,
}

function TabName({ tab }: { tab: TeacherTab }) {
  const { t } = useTranslation()
  const isLive = useIsLive()
  if (tab === 'homework') return t('odev.tab')
  return (
    <span className="desk-tab">
      {tab === 'live' && isLive && <OnlineDot isOn />}
      {t(`teacher.tabs.${tab}`)}
    </span>
  )
}

export function Dashboard({ source }: { source: ClassSource }) {
  const { t } = useTranslation()
  const { tab, setTab, board, setBoard, unservedClassIds } = useDesk()
  const { classes, hasFailed, reload } = useClassList(source)
  const unserved = classes?.filter(({ id }) => unservedClassIds.includes(id))
  const resume = useLiveTeacher((state) => state.resume)
  useEffect(() => {
    if (source.mode === 'local') void resume()
  }, [source, resume])
  if (board) return <BoardView />

  const Section = sections[tab]
  return (
    <main className="rv-page desk" data-testid="teacher-page">
      <PageNav
        title={t('teacher.title')}
        sub={t('teacher.sub')}
        right={
          <>
            <Button size="small" className="desk-board" onClick={() => setBoard(true)}>
              <IkonOgretmen />
              <span>{t('teacher.board.enter')}</span>
            </Button>
            <HeadToy card="teacher" />
          </>
        }
      />
      <p className="desk-mode" role="status">
        {t(`teacher.mode.${source.mode}`)}
      </p>
      {hasFailed && (
        <p className="rv-notice" role="alert">
          {t('cloud.error.server')}
        </p>
      )}
      {unserved?.map(({ id, name }) => (
        <p key={id} className="rv-notice" role="alert">
          {t('odev.assign.unsent', { name })}
        </p>
      ))}
      <Tabs
        label={t('teacher.tabsLabel')}
        tabs={TEACHER_TABS.map((value) => ({
          value,
          label: <TabName tab={value} />,
          testId: `teacher-tab-${value}`,
        }))}
        value={tab}
        onChoose={setTab}
      >
        {classes && <Section source={source} classes={classes} reload={reload} />}
      </Tabs>
    </main>
  )
}
