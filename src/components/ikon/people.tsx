import { makeIkon } from './Ikon'

export const IkonEv = makeIkon(
  'Ev',
  <path d="M3.8 11.6L12 4.2l8.2 7.4M6 10v8.6A1.4 1.4 0 0 0 7.4 20h9.2a1.4 1.4 0 0 0 1.4-1.4V10M9.9 20v-4.4a2.1 2.1 0 0 1 4.2 0V20" />,
)

export const IkonOdev = makeIkon(
  'Odev',
  <>
    <rect x="5" y="3.2" width="14" height="17.6" rx="2.8" />
    <path d="M8.8 8.2h6.4M8.8 12h6.4M8.8 15.8h3.4" />
  </>,
)

export const IkonZil = makeIkon(
  'Zil',
  <path d="M6.2 16.6V11a5.8 5.8 0 0 1 11.6 0v5.6l1.6 1.6H4.6zM10.2 21h3.6M12 3v2" />,
)

export const IkonOgretmen = makeIkon(
  'Ogretmen',
  <>
    <circle cx="6.4" cy="9" r="2.6" />
    <path d="M2.4 19.6v-1.2a4 4 0 0 1 8 0v1.2M11.4 4.2h9.4v8.8h-7M17 13v3.2M14.4 19.8l2.6-3.6 2.6 3.6" />
  </>,
)

export const IkonVeli = makeIkon(
  'Veli',
  <>
    <circle cx="8.6" cy="6.8" r="3.2" />
    <path d="M2.8 20v-2.2a5.8 5.8 0 0 1 10.4-3.5" />
    <circle cx="17" cy="13.2" r="2.3" />
    <path d="M12.8 20a4.2 4.2 0 0 1 8.4 0" />
  </>,
)

export const IkonOgrenci = makeIkon(
  'Ogrenci',
  <>
    <circle cx="12" cy="8" r="4.2" />
    <path d="M4.2 20.4a7.8 7.8 0 0 1 15.6 0" />
  </>,
)

export const IkonKonusma = makeIkon(
  'Konusma',
  <path d="M5.2 4.4h13.6A2.2 2.2 0 0 1 21 6.6v7.8a2.2 2.2 0 0 1-2.2 2.2h-6.6L7.4 20.6v-4H5.2A2.2 2.2 0 0 1 3 14.4V6.6a2.2 2.2 0 0 1 2.2-2.2z" />,
)

/** Somebody reads aloud. */
export const IkonOkur = makeIkon(
  'Okur',
  <path d="M4.6 3.6h7.6a2 2 0 0 1 2 2v6.2a2 2 0 0 1-2 2H9.4l-3.6 3.4v-3.4H4.6a2 2 0 0 1-2-2V5.6a2 2 0 0 1 2-2zM17.2 6.6a5 5 0 0 1 0 6.6M20 4.2a9 9 0 0 1 0 11.4" />,
)

export const IkonOkumaz = makeIkon(
  'Okumaz',
  <path d="M4.6 3.6h7.6a2 2 0 0 1 2 2v6.2a2 2 0 0 1-2 2H9.4l-3.6 3.4v-3.4H4.6a2 2 0 0 1-2-2V5.6a2 2 0 0 1 2-2zM17.4 7.6l4 4M21.4 7.6l-4 4" />,
)

export const IkonUyari = makeIkon(
  'Uyari',
  <path d="M10.5 4.9L2.9 17.9a1.7 1.7 0 0 0 1.5 2.6h15.2a1.7 1.7 0 0 0 1.5-2.6L13.5 4.9a1.74 1.74 0 0 0-3 0zM12 9.8v4M12 17.2v.1" />,
)

export const IkonSoru = makeIkon(
  'Soru',
  <path d="M8.2 8.8a3.9 3.9 0 1 1 5.8 3.4c-1.4.8-2 1.6-2 3.2M12 19.4v.1" />,
)

export const IkonAra = makeIkon(
  'Ara',
  <>
    <circle cx="10.6" cy="10.6" r="6.6" />
    <path d="M15.5 15.5l5 5" />
  </>,
)

export const IkonGoz = makeIkon(
  'Goz',
  <>
    <path d="M2.6 12S6 5.6 12 5.6 21.4 12 21.4 12 18 18.4 12 18.4 2.6 12 2.6 12z" />
    <circle cx="12" cy="12" r="2.9" />
  </>,
)

export const IkonTanis = makeIkon(
  'Tanis',
  <>
    <path d="M2.6 12S6 5.6 12 5.6 21.4 12 21.4 12 18 18.4 12 18.4 2.6 12 2.6 12z" />
    <circle cx="12" cy="12" r="2.9" />
  </>,
)
