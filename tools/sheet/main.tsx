// Every stone, button, card, icon, toy and mood side by side, by day and by night: /sheet.html on
// the development server. It is no part of the built app.
import '@tuvo/ui/styles.css'
import './sheet.css'
import { createRoot } from 'react-dom/client'
import { Sheet } from './Sheet'

const themes = ['tema-gunduz', 'tema-gece']

createRoot(document.getElementById('sheet')!).render(
  themes.map((theme) => (
    <div key={theme} className={`sheet tema ${theme}`}>
      <Sheet />
    </div>
  )),
)
