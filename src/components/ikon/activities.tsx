import { makeIkon } from './Ikon'

export const IkonDuy = makeIkon(
  'Duy',
  <>
    <path d="M6.6 9.4a5.6 5.6 0 1 1 10.6 2.6c-1.1 2-3 2.7-3 5.1a3.4 3.4 0 0 1-6.5 1.3" />
    <path d="M9.8 9.9a2.4 2.4 0 1 1 4.3 1.5c-.8 1-1.7 1.4-1.9 2.7" />
  </>,
)

export const IkonKulak = makeIkon(
  'Kulak',
  <>
    <path d="M9.8 9a5.1 5.1 0 1 1 9.7 2.4c-1 1.9-2.8 2.5-2.8 4.7a3.1 3.1 0 0 1-5.9 1.2M12.8 9.6a2.1 2.1 0 1 1 3.7 1.4c-.7.8-1.4 1.2-1.6 2.2" />
    <path d="M6.4 5.4a8 8 0 0 0 0 8.2M3.4 4a12 12 0 0 0 0 11" />
  </>,
)

export const IkonDinle = makeIkon(
  'Dinle',
  <>
    <path d="M4 15.4v-3a8 8 0 0 1 16 0v3" />
    <rect x="3.4" y="13.6" width="4.4" height="6.8" rx="2" />
    <rect x="16.2" y="13.6" width="4.4" height="6.8" rx="2" />
  </>,
)

export const IkonCal = makeIkon(
  'Cal',
  <>
    <circle cx="6.8" cy="17.6" r="2.6" />
    <circle cx="17" cy="15.6" r="2.6" />
    <path d="M9.4 17.6V6.6l10.2-2.2v11.2M9.4 10.4l10.2-2.2" />
  </>,
)

export const IkonNota = makeIkon(
  'Nota',
  <>
    <circle cx="9" cy="17.4" r="3" />
    <path d="M12 17.4V3.8c.9 3.4 5.6 3.2 5.6 7.4" />
  </>,
)

export const IkonYaz = makeIkon(
  'Yaz',
  <path d="M4 20l1.1-4.6L16.3 4.2a2.2 2.2 0 0 1 3.1 0l.4.4a2.2 2.2 0 0 1 0 3.1L8.6 18.9zM14.2 6.3l3.5 3.5" />,
)

export const IkonYazi = makeIkon(
  'Yazi',
  <>
    <path d="M3 6.6h9.6M3 12h8.4M3 17.4h6.4" />
    <circle cx="15.2" cy="17.2" r="2.3" />
    <path d="M17.5 17.2V6.8c.6 2 3.5 2 3.5 4.6" />
  </>,
)

export const IkonCiz = makeIkon(
  'Ciz',
  <path d="M20.2 3.8c-5.2 1.6-8.9 5-10.6 9l2.6 2.6c4-1.7 6.8-5.8 8-11.6zM8.4 14.6c-2.5.1-3 2-3 3.5 0 1.1-.8 2-2 2.1 3.4 1.5 8 .5 7.4-3.4" />,
)

export const IkonPad = makeIkon(
  'Pad',
  <>
    <rect x="2.4" y="7.6" width="5.2" height="8.8" rx="1.9" />
    <rect x="9.4" y="7.6" width="5.2" height="8.8" rx="1.9" />
    <rect x="16.4" y="7.6" width="5.2" height="8.8" rx="1.9" />
  </>,
)

export const IkonRitim = makeIkon(
  'Ritim',
  <>
    <ellipse cx="12" cy="12.4" rx="8" ry="2.8" />
    <path d="M4 12.4v5c0 1.6 3.6 2.9 8 2.9s8-1.3 8-2.9v-5M9.4 9.3L4.6 3.8M14.6 9.3l4.8-5.5" />
  </>,
)

export const IkonKur = makeIkon(
  'Kur',
  <>
    <rect x="3.2" y="12.8" width="8" height="8" rx="2.2" />
    <rect x="12.8" y="12.8" width="8" height="8" rx="2.2" />
    <rect x="8" y="3.2" width="8" height="8" rx="2.2" />
  </>,
)

export const IkonEsle = makeIkon(
  'Esle',
  <path d="M4.5 8h14.6M15.4 4.2L19.2 8l-3.8 3.8M19.5 16H4.9M8.6 12.2L4.8 16l3.8 3.8" />,
)

export const IkonSahne = makeIkon(
  'Sahne',
  <>
    <path d="M9.6 3.2h4.8l.9 3.6H8.7zM8.9 6.8L4.7 17.4M15.1 6.8l4.2 10.6" />
    <ellipse cx="12" cy="18.2" rx="8.6" ry="2.6" />
  </>,
)

export const IkonGoster = makeIkon(
  'Goster',
  <path d="M12 3.6l2.6 5.3 5.8.8-4.2 4.1 1 5.8-5.2-2.7-5.2 2.7 1-5.8L3.6 9.7l5.8-.8z" />,
)
