import { makeIkon } from './Ikon'

export const IkonOynat = makeIkon(
  'Oynat',
  <path d="M7.5 5.1v13.8a1 1 0 0 0 1.5.86l11.4-6.9a1 1 0 0 0 0-1.72L9 4.24a1 1 0 0 0-1.5.86z" />,
)

export const IkonDuraklat = makeIkon(
  'Duraklat',
  <>
    <rect x="5.5" y="4.5" width="4.5" height="15" rx="1.8" />
    <rect x="14" y="4.5" width="4.5" height="15" rx="1.8" />
  </>,
)

export const IkonDur = makeIkon('Dur', <rect x="5" y="5" width="14" height="14" rx="3.4" />)

export const IkonTekrarDinle = makeIkon(
  'TekrarDinle',
  <>
    <path d="M4 12.4a8 8 0 1 0 2.6-6.3L4 8.6M4 4v4.6h4.6" />
    <path d="M10.6 9.6v5l4.2-2.5z" fill="currentColor" />
  </>,
)

export const IkonTekrar = makeIkon(
  'Tekrar',
  <path d="M20 12.4a8 8 0 1 1-2.6-6.3L20 8.6M20 4v4.6h-4.6" />,
)

export const IkonTekrarla = makeIkon(
  'Tekrarla',
  <path d="M4.2 11.4V10a3.6 3.6 0 0 1 3.6-3.6h11.6M16 3l3.6 3.4L16 9.8M19.8 12.6V14a3.6 3.6 0 0 1-3.6 3.6H4.6M8 21l-3.6-3.4L8 14.2" />,
)

export const IkonOnay = makeIkon('Onay', <path d="M4.8 12.8l4.7 4.7L19.4 7" />)

export const IkonKapat = makeIkon('Kapat', <path d="M6 6l12 12M18 6L6 18" />)

export const IkonGeriAl = makeIkon(
  'GeriAl',
  <path d="M9 14L4 9l5-5M4.2 9H14a5.6 5.6 0 0 1 0 11.2h-3.4" />,
)

export const IkonIleriAl = makeIkon(
  'IleriAl',
  <path d="M15 14l5-5-5-5M19.8 9H10a5.6 5.6 0 0 0 0 11.2h3.4" />,
)

export const IkonKaydet = makeIkon(
  'Kaydet',
  <path d="M5.6 4h10.2L20 8.2v10.2a1.6 1.6 0 0 1-1.6 1.6H5.6A1.6 1.6 0 0 1 4 18.4V5.6A1.6 1.6 0 0 1 5.6 4zM8 4.2v4.6h6.6V4.2M7.6 19.8v-6h8.8v6" />,
)

export const IkonSil = makeIkon(
  'Sil',
  <path d="M4.6 6.6h14.8M9.4 6.4V4.2h5.2v2.2M6.6 6.8l.9 12a1.6 1.6 0 0 0 1.6 1.4h5.8a1.6 1.6 0 0 0 1.6-1.4l.9-12M10.2 10.6v5.6M13.8 10.6v5.6" />,
)

export const IkonAraclar = makeIkon(
  'Araclar',
  <>
    <path d="M3.6 7.4h9M19.6 7.4h.8M3.6 16.6h.8M11.4 16.6h9" />
    <circle cx="16" cy="7.4" r="3" />
    <circle cx="8" cy="16.6" r="3" />
  </>,
)

export const IkonKilit = makeIkon(
  'Kilit',
  <>
    <rect x="5" y="10.6" width="14" height="9.9" rx="2.8" />
    <path d="M8 10.6V8a4 4 0 0 1 8 0v2.6M12 14.6v2" />
  </>,
)

export const IkonSesAcik = makeIkon(
  'SesAcik',
  <path d="M4 9.6v4.8h3.4l4.9 4V5.6l-4.9 4zM15.6 9.2a4 4 0 0 1 0 5.6M18.4 6.4a8 8 0 0 1 0 11.2" />,
)

export const IkonSesKapali = makeIkon(
  'SesKapali',
  <path d="M4 9.6v4.8h3.4l4.9 4V5.6l-4.9 4zM16 9.7l4.6 4.6M20.6 9.7L16 14.3" />,
)

export const IkonMikrofon = makeIkon(
  'Mikrofon',
  <>
    <rect x="8.8" y="3" width="6.4" height="11" rx="3.2" />
    <path d="M5.4 11.4a6.6 6.6 0 0 0 13.2 0M12 18v3M8.6 21h6.8" />
  </>,
)

export const IkonGeri = makeIkon('Geri', <path d="M19.5 12h-15M10.5 5.8L4.4 12l6.1 6.2" />)

export const IkonIleri = makeIkon('Ileri', <path d="M4.5 12h15M13.5 5.8l6.1 6.2-6.1 6.2" />)

export const IkonYukari = makeIkon('Yukari', <path d="M12 19.5v-15M5.8 10.5L12 4.4l6.2 6.1" />)

export const IkonAsagi = makeIkon('Asagi', <path d="M12 4.5v15M5.8 13.5l6.2 6.1 6.2-6.1" />)
