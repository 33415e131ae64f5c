import { DEFAULT_VOLUME } from '@tuvo/dsp'
import { levelRows, noteNameFor } from '@tuvo/theory'
import { Button, stoneClass } from '@tuvo/ui'
import { useEffect, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { downloadWav } from '../../audio'
import { downloadMidi } from '../library/exportPiece'
import { buildDemoPiece } from './demoPiece'
import { DemoPlayer } from './demoPlayer'
import './audio-test.css'

/** For developers: the whole sound engine on one fixed piece. */
export default function AudioTestPage() {
  const { t } = useTranslation()
  const [tempo, setTempo] = useState(96)
  const [volume, setVolume] = useState(DEFAULT_VOLUME)
  const [hasClick, setHasClick] = useState(true)
  const [isPlaying, setIsPlaying] = useState(false)
  const [step, setStep] = useState(0)
  const piece = useMemo(() => buildDemoPiece(tempo), [tempo])
  const [player] = useState(() => new DemoPlayer({ piece, hasClick, volume }))

  useEffect(() => player.change({ piece, hasClick, volume }), [player, piece, hasClick, volume])
  useEffect(() => () => player.leave(), [player])

  const pads = levelRows(piece.level, piece.scaleId, piece.tonic).reverse()
  const toggle = () => {
    if (isPlaying) player.stop()
    setIsPlaying(!isPlaying && player.play(setStep, () => setIsPlaying(false)))
  }

  return (
    <main className="rv-page audio-test" data-testid="audio-test-page">
      <h1 className="rv-nav-title">{t('audioTest.title')}</h1>
      <div className="audio-test-row">
        <Button isPrimary data-testid="audio-test-play" onClick={toggle}>
          {t(isPlaying ? 'audioTest.stop' : 'audioTest.play')}
        </Button>
        <span data-testid="audio-test-step">{`${t('audioTest.step')}: ${step + 1}`}</span>
      </div>
      <div className="g-card audio-test-settings">
        <label className="g-field">
          {`${t('audioTest.tempo')}: ${tempo}`}
          <input
            className="g-range"
            type="range"
            min={50}
            max={160}
            value={tempo}
            onChange={(event) => setTempo(event.target.valueAsNumber)}
          />
        </label>
        <label className="g-field">
          {`${t('audioTest.volume')}: ${Math.round(volume * 100)}%`}
          <input
            className="g-range"
            type="range"
            min={0}
            max={1}
            step={0.05}
            value={volume}
            onChange={(event) => setVolume(event.target.valueAsNumber)}
          />
        </label>
        <label className="g-switch">
          <input
            type="checkbox"
            checked={hasClick}
            onChange={(event) => setHasClick(event.target.checked)}
          />
          {t('audioTest.click')}
        </label>
      </div>
      <fieldset className="g-tray g-pads" aria-label={t('audioTest.pads')}>
        {pads.map(({ degree, p }) => (
          <button
            key={p}
            type="button"
            className={stoneClass(degree, { ek: 'g-pad' })}
            data-testid={`audio-pad-${degree}`}
            onPointerDown={() => player.holdPad(p)}
            onPointerUp={() => player.releasePad(p)}
            onPointerLeave={() => player.releasePad(p)}
          >
            {`${degree} · ${noteNameFor(p, piece.scaleId, 'solfege', 'tr')}`}
          </button>
        ))}
      </fieldset>
      <div className="audio-test-row">
        <Button onClick={() => downloadWav(piece)}>{t('audioTest.exportWav')}</Button>
        <Button onClick={() => downloadMidi(piece)}>{t('audioTest.exportMidi')}</Button>
      </div>
    </main>
  )
}
