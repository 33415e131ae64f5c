import { makeIkon } from './Ikon'

export const IkonYildiz = makeIkon(
  'Yildiz',
  <path d="M12 3.6l2.6 5.3 5.8.8-4.2 4.1 1 5.8-5.2-2.7-5.2 2.7 1-5.8L3.6 9.7l5.8-.8z" />,
  true,
)

export const IkonKivilcim = makeIkon(
  'Kivilcim',
  <path d="M12 3c.9 5.3 3.7 8.1 9 9-5.3.9-8.1 3.7-9 9-.9-5.3-3.7-8.1-9-9 5.3-.9 8.1-3.7 9-9z" />,
)

export const IkonAlev = makeIkon(
  'Alev',
  <path d="M12 21a6.6 6.6 0 0 0 6.6-6.6c0-4.6-4.2-6-4.4-11.4-3.6 2-5.3 5-4.7 8.3-1.2-.4-1.9-1.4-2.1-2.7a8 8 0 0 0-2 5.8A6.6 6.6 0 0 0 12 21z" />,
)

export const IkonMadalya = makeIkon(
  'Madalya',
  <>
    <circle cx="12" cy="15.2" r="5.6" />
    <path d="M8.6 10.7L5.8 3.2h4.4L12 7.6l1.8-4.4h4.4l-2.8 7.5M12 13.2v4" />
  </>,
)

export const IkonSayac = makeIkon(
  'Sayac',
  <>
    <circle cx="12" cy="13.6" r="7.4" />
    <path d="M12 9.6v4l2.6 1.8M9.6 2.8h4.8M12 2.8v3.2" />
  </>,
)

export const IkonFiliz = makeIkon(
  'Filiz',
  <path d="M12 21v-9.4M12 13.8c0-4-2.9-6.2-8.2-6.2 0 4.5 3 6.7 8.2 6.2zM12 11.6c0-4.3 2.7-6.9 8.2-7.2 0 5-3 7.5-8.2 7.2z" />,
)

export const IkonGunes = makeIkon(
  'Gunes',
  <>
    <circle cx="12" cy="12" r="4" />
    <path d="M12 2.6v2M12 19.4v2M2.6 12h2M19.4 12h2M5.4 5.4l1.4 1.4M17.2 17.2l1.4 1.4M18.6 5.4l-1.4 1.4M6.8 17.2l-1.4 1.4" />
  </>,
)

export const IkonAy = makeIkon(
  'Ay',
  <path d="M20.4 14.6A8.7 8.7 0 1 1 9.6 3.6a7 7 0 0 0 10.8 11z" />,
)

export const IkonDaire = makeIkon('Daire', <circle cx="12" cy="12" r="7.6" />, true)

export const IkonUcgen = makeIkon('Ucgen', <path d="M12 4.6l8 14.2H4z" />, true)

export const IkonKare = makeIkon('Kare', <rect x="5" y="5" width="14" height="14" rx="2.4" />, true)

export const IkonElmas = makeIkon('Elmas', <path d="M12 3.4L20.6 12 12 20.6 3.4 12z" />, true)
