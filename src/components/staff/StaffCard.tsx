import { effectiveStaffMode, type StaffMode, staffAvailability } from '@tuvo/notation'
import { Button, ChoiceGroup } from '@tuvo/ui'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { downloadFile } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { usePrintPath } from '../shell/usePrintPath'
import { useEngraving } from './useEngraving'
import { useStaffPicture } from './useStaffPicture'
import './staff.css'

const MODES: readonly StaffMode[] = ['aligned', 'engraved']

/** What stands over the staff on paper only. */
function PrintHead() {
  const { t } = useTranslation()
  const { title, authorCode } = useEditorStore((state) => state.piece)
  return (
    <div className="staff-print-head" data-testid="staff-print-head">
      <strong>{title}</strong>
      {authorCode && <span>{`${t('staff.print.studentCode')}: ${authorCode}`}</span>}
      <span>{`${t('staff.print.date')}: ${new Date().toLocaleDateString()}`}</span>
    </div>
  )
}

function ModeSwitch({ mode }: { mode: StaffMode }) {
  const { t } = useTranslation()
  return (
    <ChoiceGroup
      choices={MODES.map((value) => ({
        value,
        label: t(`staff.mode.${value}`),
        testId: `staff-mode-${value}`,
      }))}
      value={mode}
      onChoose={useEditorStore.getState().setStaffMode}
      label={t('staff.modeLabel')}
      size="small"
      layout="close"
    />
  )
}

export default function StaffCard() {
  const { t } = useTranslation()
  const { level, pitchSystem } = useEditorStore((state) => state.piece)
  const chosenMode = useEditorStore((state) => state.staffMode)
  const availability = staffAvailability(level, pitchSystem)
  const mode = effectiveStaffMode(availability, chosenMode)

  const card = useRef<HTMLElement>(null)
  const frame = useRef<HTMLDivElement>(null)
  const host = useRef<HTMLDivElement>(null)
  const playhead = useRef<HTMLDivElement>(null)
  const { engraving, hasFailed } = useEngraving()
  const { model, picture } = useStaffPicture(mode, engraving, frame, host, playhead)
  usePrintPath(card)

  const downloadSvg = async () => {
    if (!engraving || !picture.current) return
    const text = await engraving.exportStaffSvg(picture.current)
    downloadFile(new Blob([text], { type: 'image/svg+xml' }), 'ravelo-dizek.svg')
  }

  return (
    <section
      ref={card}
      className="staff-card g-sheet"
      aria-label={t('staff.title')}
      data-testid="staff-card"
      data-faint={availability.faint}
      data-mode={mode}
    >
      <PrintHead />
      <header className="staff-head">
        <h2>{t('staff.title')}</h2>
        <span className="staff-tag" data-testid="staff-tag">
          {t(availability.faint ? 'staff.tagFaint' : 'staff.tagOpen')}
        </span>
        {availability.engraved && <ModeSwitch mode={mode} />}
      </header>
      <div className="staff-actions">
        <Button
          isQuiet
          size="small"
          disabled={!engraving}
          data-testid="staff-svg-btn"
          onClick={() => {
            downloadSvg().catch((error) => console.warn('Dizek indirilemedi:', error))
          }}
        >
          {t('staff.downloadSvg')}
        </Button>
        <Button isQuiet size="small" data-testid="staff-print-btn" onClick={() => window.print()}>
          {t('staff.print.button')}
        </Button>
      </div>
      {hasFailed && (
        <p className="rv-notice rv-notice--retry" role="alert" data-testid="staff-error">
          {t('staff.error')}
        </p>
      )}
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: who can't swipe scrolls it by keys */}
      <div ref={frame} className="staff-frame" tabIndex={0}>
        <div className="staff-stage">
          <div
            ref={host}
            className="staff-host"
            role="img"
            aria-label={t('staff.aria')}
            data-testid="staff-host"
          />
          <div ref={playhead} className="staff-playhead" data-testid="staff-playhead" hidden />
        </div>
      </div>
      <ul className="staff-losses" aria-label={t('staff.lossTitle')} data-testid="staff-losses">
        {model.losses.map(({ code, key }) => (
          <li key={code} data-loss={code}>
            {t(key)}
          </li>
        ))}
      </ul>
    </section>
  )
}
