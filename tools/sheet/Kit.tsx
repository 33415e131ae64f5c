import { Button, ChoiceGroup } from '@tuvo/ui'
import { useState } from 'react'
import {
  IkonGeriAl,
  IkonKapat,
  IkonOnay,
  IkonOynat,
  IkonSesAcik,
  IkonTekrar,
  IkonUyari,
} from '../../src/components/ikon'
import { Part } from './Part'

const views = [
  { value: 'grid', label: 'Grid' },
  { value: 'staff', label: 'Dizek' },
  { value: 'pad', label: 'Pad' },
]

function Buttons() {
  const [view, setView] = useState('grid')
  return (
    <>
      <Button size="large" isPrimary>
        <IkonOynat />
        Başla
      </Button>
      <Button size="large" isIcon aria-label="Dinle">
        <IkonSesAcik />
      </Button>
      <Button isPrimary>Ezgiyi çal</Button>
      <Button>Önce dinle</Button>
      <Button isQuiet>Bu adımı atla</Button>
      <Button disabled>Sonraki</Button>
      <Button className="is-pressed">Önceki</Button>
      <Button isIcon aria-label="Kapat">
        <IkonKapat />
      </Button>
      <ChoiceGroup
        choices={views}
        value={view}
        onChoose={setView}
        label="Görünüm"
        size="small"
        layout="close"
      />
      <Button size="small" isIcon aria-label="Geri al">
        <IkonGeriAl />
      </Button>
    </>
  )
}

function Fields() {
  return (
    <>
      <label className="g-switch">
        <input type="checkbox" defaultChecked />
        Otomatik oku
      </label>
      <label className="g-switch">
        <input type="checkbox" />
        Desenler
      </label>
      <label className="g-field">
        Tempo: 80
        <input className="g-range" type="range" defaultValue={40} />
      </label>
      <label className="g-field">
        Dizi
        <select>
          <option>Majör</option>
        </select>
      </label>
      <label className="g-field">
        Parça adı
        <input placeholder="Parçana bir ad ver" />
      </label>
    </>
  )
}

const pegs = ['is-done', 'is-done', 'is-done', 'is-now', '', '', '', '']

export function Kit() {
  return (
    <>
      <Part title="Buttons">
        <Buttons />
      </Part>
      <Part title="Buttons for adults" className="sheet-row tema--yetiskin">
        <Buttons />
      </Part>
      <Part title="Paper" className="sheet-column">
        <p className="g-bubble">Dinle! Ezgi eve döndü mü?</p>
        <article className="g-card">
          <h3>Haftanın ödevi</h3>
          <p>Ödevi evde yap. Bitirince sonraki hafta açılır.</p>
        </article>
        <p className="rv-notice rv-notice--ok">
          <IkonOnay />
          Doğru!
        </p>
        <p className="rv-notice rv-notice--retry">
          <IkonTekrar />
          Olmadı. Bir daha dinle.
        </p>
        <p className="rv-notice">
          <IkonUyari />2 taş bu basamakta görünmüyor
        </p>
      </Part>
      <Part title="Switch, slider, field" className="sheet-column">
        <Fields />
      </Part>
      <Part title="Holes and pegs">
        <span className="g-pegs">
          {pegs.map((state, index) => (
            <i key={index} className={state} />
          ))}
        </span>
        <span className="g-pegs g-pegs--small">
          {pegs.slice(2, 5).map((state, index) => (
            <i key={index} className={state} />
          ))}
        </span>
      </Part>
      <Part title="Type" className="sheet-type">
        <h1>Çok güzel oldu, ŞİİR ĞÜÖÇI!</h1>
        <h3>Ezgi eve döndü mü? ş ğ ı İ</h3>
        <p>Renkli taşlarla duy, çal, yaz, bestele. Do♯ → Re♭ ✓ ✕ ▶ 🎤</p>
        <p>
          <strong>Do♯ → Re♭ ✓ ✕ ▶ 🎤</strong>
        </p>
      </Part>
    </>
  )
}
