import { isKorvoClipsText, MAX_ARCHIVE_BYTES } from '@tuvo/kiremo'
import { type CatalogScale, localizedName, scalesForLevel } from '@tuvo/theory'
import { buttonClass } from '@tuvo/ui'
import { type ChangeEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { stageKorvoClips } from '../../handoff'
import { useUiLanguage } from '../../i18n'
import { importPieceFile, type MidiChoice } from '../../library/importFile'
import { useEditorStore } from '../../store/editor'
import { importErrorMessage, importOutcomeMessage, type LibraryMessage } from './messages'

const ACCEPTED = '.json,.mid,.midi,.zip,application/json,audio/midi,application/zip'
const MIDDLE_C = 60
const PITCH_CLASSES = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11] as const

const midiScales = (): CatalogScale[] =>
  scalesForLevel('yazar', 'intl').filter(({ system }) => system === 'edo12')

/** Begins with the scale of the open piece, where MIDI has it. */
function firstChoice(): MidiChoice {
  const { pitchSystem, scaleId, tonic } = useEditorStore.getState().piece
  const hasKeys = pitchSystem === 'edo12'
  const isOffered = hasKeys && midiScales().some(({ id }) => id === scaleId)
  return {
    scaleId: isOffered ? scaleId : 'major',
    tonic: MIDDLE_C + (hasKeys ? ((tonic % 12) + 12) % 12 : 0),
  }
}

interface MidiChoiceFieldsProps {
  choice: MidiChoice
  onChoose(choice: MidiChoice): void
}

function MidiChoiceFields({ choice, onChoose }: MidiChoiceFieldsProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const scale = (event: ChangeEvent<HTMLSelectElement>) =>
    onChoose({ ...choice, scaleId: event.target.value })
  const tonic = (event: ChangeEvent<HTMLSelectElement>) =>
    onChoose({ ...choice, tonic: MIDDLE_C + Number(event.target.value) })
  return (
    <details className="library-midi">
      <summary className={buttonClass({ isQuiet: true, size: 'small' })}>
        {t('library.import.midi.legend')}
      </summary>
      <div className="library-midi-fields">
        <label className="g-field">
          {t('library.import.midi.scale')}
          <select value={choice.scaleId} onChange={scale}>
            {midiScales().map((row) => (
              <option key={row.id} value={row.id}>
                {localizedName(row, language)}
              </option>
            ))}
          </select>
        </label>
        <label className="g-field">
          {t('library.import.midi.tonic')}
          <select value={choice.tonic - MIDDLE_C} onChange={tonic}>
            {PITCH_CLASSES.map((pitchClass) => (
              <option key={pitchClass} value={pitchClass}>
                {t(`library.import.midi.pc.${pitchClass}`)}
              </option>
            ))}
          </select>
        </label>
      </div>
      <p className="g-hint">{t('library.import.midi.hint')}</p>
    </details>
  )
}

interface ImportFileProps {
  tell(message: LibraryMessage): void
  onImported(): void
}

/** Brings a file into the library: a piece, a MIDI melody, a bundle, or clips from Korvo. */
export function ImportFile({ tell, onImported }: ImportFileProps) {
  const { t } = useTranslation()
  const [choice, setChoice] = useState(firstChoice)

  const take = async (file: File) => {
    // Refused before it is read: a film chosen by mistake would fill the memory.
    if (file.size > MAX_ARCHIVE_BYTES)
      return tell({ kind: 'error', key: 'library.import.error.tooLarge' })
    const buffer = await file.arrayBuffer().catch(() => null)
    if (!buffer) return tell({ kind: 'error', key: 'library.import.error.json' })
    const bytes = new Uint8Array(buffer)
    const text = new TextDecoder().decode(bytes)
    if (isKorvoClipsText(text)) {
      const { ok } = stageKorvoClips(text)
      return tell({
        kind: ok ? 'ok' : 'error',
        key: `library.korvo.${ok ? 'received' : 'invalid'}`,
      })
    }
    const outcome = await importPieceFile(bytes, file.name, choice)
    tell(outcome.ok ? importOutcomeMessage(outcome) : importErrorMessage(outcome.error))
    onImported()
  }
  const chooseFile = (event: ChangeEvent<HTMLInputElement>) => {
    const file = event.target.files?.[0]
    // Empties the field: else the browser wouldn't report the same file when it is chosen again.
    event.target.value = ''
    if (file) void take(file)
  }
  return (
    <>
      <label className={buttonClass({ size: 'small' }, 'library-file')}>
        {t('library.import.button')}
        <input type="file" className="sr-only" accept={ACCEPTED} onChange={chooseFile} />
      </label>
      <MidiChoiceFields choice={choice} onChoose={setChoice} />
    </>
  )
}
