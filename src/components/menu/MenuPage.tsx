import { stoneClass } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../ikon'
import { MENU_CARDS, type MenuCard, type SceneStone } from './cards'
import './menu.css'
import { Zunu3D } from '../shell/Zunu3D'
import { scenes } from './scenes'

function placeOf({ x, y, turn = 0 }: SceneStone): CSSProperties {
  return { '--x': `${x}px`, '--y': `${y}px`, '--turn': `${turn}deg` } as CSSProperties
}

function Toy({ id, href, deco }: MenuCard) {
  const { t } = useTranslation()
  const isPath = id === 'path'
  return (
    <a className={`toy toy--${id}`} href={href} data-testid={`menu-card-${id}`}>
      <span className="toy-scene" aria-hidden="true">
        <svg viewBox={`0 0 ${isPath ? 400 : 200} 100`} aria-hidden="true">
          {scenes[id]}
        </svg>
        <span className="toy-stones">
          {deco.map((stone: SceneStone, index) => (
            <i
              key={index}
              className={stoneClass(stone.degree, { plaka: false, ek: 'g-stone--xs' })}
              style={placeOf(stone)}
            />
          ))}
        </span>
      </span>
      <strong>{t(`menu.${id}.name`)}</strong>
      <span className="toy-desc">{t(`menu.${id}.desc`)}</span>
      {isPath && (
        <span className="toy-go">
          <IkonOynat />
        </span>
      )}
    </a>
  )
}

/** The toy box: a toy for each main screen. */
export default function MenuPage() {
  const { t } = useTranslation()
  return (
    <main className="rv-page menu" data-testid="menu-page">
      <h1>{t('app.title')}</h1>
      <div className="menu-hello">
        <Stand>
          <Zunu3D size={128} mood="cheer" pose="waving" title={t('mascot.label')} />
        </Stand>
        <p className="g-bubble">{t('menu.greeting')}</p>
      </div>
      <nav className="g-tray toybox" aria-label={t('menu.cardsLabel')}>
        {MENU_CARDS.map((card) => (
          <Toy key={card.id} {...card} />
        ))}
      </nav>
      <p className="menu-foot">
        <a href="#lisanslar" data-testid="menu-licenses-link">
          {t('menu.licenses')}
        </a>
      </p>
    </main>
  )
}
