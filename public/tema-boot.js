// Gives the page its day, night or adult look before anything is painted.
// The same rules stand in src/tema; src/tema/tema.browser.test.ts holds both to one table.
;(() => {
  let stored = null
  try {
    stored = localStorage.getItem('ravelo.tema')
  } catch {}
  let isSystemDark = false
  try {
    isSystemDark = matchMedia('(prefers-color-scheme: dark)').matches
  } catch {}
  const isNight = stored === 'gece' || (stored !== 'gunduz' && isSystemDark)
  const route = location.hash.replace(/^#/, '').replace(/\?.*$/s, '')
  const isAdult = ['giris', 'veli', 'ogretmen'].includes(route)

  const root = document.documentElement
  const classes = [...root.classList].filter((name) => name !== 'tema' && !name.startsWith('tema-'))
  classes.push('tema', isNight ? 'tema-gece' : 'tema-gunduz')
  if (isAdult) classes.push('tema--yetiskin')
  root.className = classes.join(' ')
  root.dataset.theme = isNight ? 'dark' : 'light'
  const bars = document.querySelector('meta[name="theme-color"]')
  if (bars) bars.content = isNight ? '#0c1030' : '#f3f2fa'
})()
