/*
 * Shows a parent one linked child: its class, its consents, its stored pieces, and the buttons
 * that export or delete everything. Each cloud action started by a click goes through the `run` of
 * the card's one `useAction`, so they share a busy flag and a message line. The consents start
 * from the child row and are then replaced by the answers of the cloud, while the pieces are
 * loaded by the card itself. The placement and the list of children belong to the owner, which
 * hears of changes through the two callbacks.
 */
import { Button } from '@tuvo/ui'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type ChildPlacement,
  type ChildRow,
  CONSENT_IDS,
  type ConsentId,
  type ConsentMap,
  cloudClient,
  type RemotePiece,
  useAction,
} from '../../cloud'
import { downloadFile, focusScreen, useTwoTap } from '../../platform'
import { MessageLine } from '../shell/MessageLine'
import { TwoTapButton } from '../shell/TwoTapButton'
import { useFirstLoad } from '../shell/useFirstLoad'
import { childPieceFileName } from './pieceFileName'

interface ConsentsProps {
  consents: ConsentMap
  busy: boolean
  onChange(id: ConsentId, granted: boolean): void
}

/** The consents of the parents. Each can be given and taken back by itself. */
function Consents({ consents, busy, onChange }: ConsentsProps) {
  const { t } = useTranslation()
  return (
    <section>
      <h4>{t('parentArea.consentsTitle')}</h4>
      <p className="g-hint">{t('parentArea.consentNote')}</p>
      <ul className="child-consents">
        {CONSENT_IDS.map((id, n) => {
          // A consent without an entry in the map counts as not given, so an empty map shows each
          // one as off.
          const granted = consents[id]?.granted ?? false
          // The text gets the position in CONSENT_IDS, counted from 0. Reordering that list
          // changes the number passed for a consent.
          const name = t('parentArea.consentItem', { n })
          const state = t(granted ? 'parentArea.consentOn' : 'parentArea.consentOff')
          return (
            <li key={id}>
              {name}
              <Button
                size="small"
                aria-pressed={granted}
                aria-label={`${name}: ${state}`}
                disabled={busy}
                onClick={() => onChange(id, !granted)}
              >
                <span>{state}</span>
              </Button>
            </li>
          )
        })}
      </ul>
    </section>
  )
}

interface PiecesProps {
  studentCode: string
  /** Undefined until they are loaded. */
  pieces: RemotePiece[] | undefined
}

function Pieces({ studentCode, pieces }: PiecesProps) {
  const { t } = useTranslation()
  // The pieces are already in memory, so saving needs no cloud call and stays possible while the
  // card is busy. Just `record.file` goes into the download, indented by two spaces.
  const save = (piece: RemotePiece) => {
    const text = JSON.stringify(piece.record.file, null, 2)
    const file = new Blob([text], { type: 'application/json' })
    downloadFile(file, childPieceFileName(studentCode, piece))
  }
  return (
    <section>
      <h4>{t('parentArea.piecesTitle')}</h4>
      {pieces?.length === 0 && <p className="g-hint">{t('parentArea.noPieces')}</p>}
      <ul className="g-rows">
        {pieces?.map((piece) => (
          <li key={piece.id}>
            <span>{piece.title}</span>
            <Button
              size="small"
              aria-label={`${t('parentArea.download')}: ${piece.title}`}
              onClick={() => save(piece)}
            >
              {t('parentArea.download')}
            </Button>
          </li>
        ))}
      </ul>
    </section>
  )
}

interface ChildCardProps {
  child: ChildRow
  /** Where the child learns, if the backend tells. */
  placement: ChildPlacement | undefined
  /**
   * Has to resolve after the placement was read again, because the success message waits for it.
   */
  onPlacementChanged(): Promise<void>
  /**
   * Called once the cloud has deleted the child. The owner then has to take the card out of its
   * list.
   */
  onDeleted(): void
}

/** One child, known by its code alone. */
export function ChildCard({ child, placement, onPlacementChanged, onDeleted }: ChildCardProps) {
  const { t } = useTranslation()
  const { id, studentCode } = child
  const action = useAction()
  const { message, busy, run, setMessage } = action
  // Both risky buttons share this state and are told apart by their `tapId`.
  const twoTap = useTwoTap()
  // The row's consents count for the first render only. Later changes come from the answers to
  // `setConsent`, not from a new `child` prop.
  const [consents, setConsents] = useState(child.consents)
  // Undefined means "not known yet" and an empty array means "none". Pieces shows its empty text
  // just for the second.
  const [pieces, setPieces] = useState<RemotePiece[]>()

  const loadPieces = useCallback(async () => setPieces(await cloudClient.listChildPieces(id)), [id])
  // `!pieces` stays true after a failed load, so the load still counts as needed. An empty answer
  // ends it, since `![]` is false.
  useFirstLoad(action, !pieces, loadPieces)

  // The button that had the focus goes with a deleted child.
  useEffect(() => focusScreen, [])

  const release = () =>
    run(async () => {
      // The message is set by hand below and not given to `run`, because a false answer must end
      // here without a word of success.
      if (!(await cloudClient.releaseChild(id))) return
      // The placement is read again first, so the card doesn't say "released" while it still shows
      // the class.
      await onPlacementChanged()
      setMessage({ key: 'odev.parent.released', kind: 'ok' })
    })

  // Nothing changes on screen before the cloud has answered, so a failed call leaves the button as
  // it was. The answer replaces the whole map, not just the one consent.
  const changeConsent = (consentId: ConsentId, granted: boolean) =>
    run(async () => setConsents(await cloudClient.setConsent(id, consentId, granted)))

  const exportAll = () =>
    run(async () => {
      // For the code OGR-01 the archive is saved as `OGR-01-verilerim.zip`.
      const archive = new Blob([await cloudClient.exportChild(id)], { type: 'application/zip' })
      downloadFile(archive, `${studentCode}-verilerim.zip`)
    })

  const deleteAll = () =>
    run(async () => {
      // If this throws, `onDeleted` isn't reached and the card stays. The success message is left
      // to the owner, since this card's own message line goes away with it.
      await cloudClient.deleteChild(id)
      onDeleted()
    })

  return (
    <section className="child-card" aria-labelledby={`child-${id}`}>
      <h3 id={`child-${id}`}>{t('parentArea.childLabel', { code: studentCode })}</h3>
      {placement?.tuvo && (
        <section>
          <h4>{t('odev.parent.classTitle')}</h4>
          <div className="child-class">
            <span>
              {placement.inClass
                ? t('odev.parent.inClass', { name: placement.className ?? '' })
                : t('odev.parent.noClass')}
            </span>
            {placement.inClass && (
              <TwoTapButton
                twoTap={twoTap}
                tapId="release"
                isRisky
                question={t('odev.parent.releaseConfirm')}
                size="small"
                disabled={busy}
                onConfirm={release}
              >
                {t('odev.parent.release')}
              </TwoTapButton>
            )}
          </div>
        </section>
      )}
      <Consents consents={consents} busy={busy} onChange={changeConsent} />
      <Pieces studentCode={studentCode} pieces={pieces} />
      <div className="g-form-actions">
        <Button disabled={busy} onClick={exportAll}>
          {t('parentArea.exportAll')}
        </Button>
        <TwoTapButton
          twoTap={twoTap}
          tapId="delete"
          isRisky
          question={t('parentArea.confirmDelete')}
          isQuiet
          disabled={busy}
          onConfirm={deleteAll}
        >
          {t('parentArea.delete')}
        </TwoTapButton>
      </div>
      <p className="g-hint">{t('parentArea.copiesNote')}</p>
      <MessageLine message={message} isAfloat />
    </section>
  )
}
