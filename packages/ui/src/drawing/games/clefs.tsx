import { Stroke } from './shapes'

const INK = 'currentColor'

/** Its spiral winds round the line of G, which lies at y 0. Lines are 22 apart. */
export function TrebleClef() {
  return (
    <>
      <Stroke
        d="M-6 10C-16 2 -12 -15 4 -15C18 -15 24 -2 20 8C17 18 8 23 -2 22C-18 21 -27 8 -25 -7C-22 -28 0 -40 8 -58C14 -73 11 -88 5 -88C-3 -88 -7 -74 -5 -62L8 36C9 48 -1 52 -7 46"
        width={4.6}
        color={INK}
      />
      <circle cx={-6} cy={42} r={4.6} fill={INK} />
    </>
  )
}

/** Its head sits on the line of F, which lies at y 0, between its two dots. */
export function BassClef() {
  return (
    <>
      <Stroke
        d="M-16 0C-17 -14 -6 -21 5 -21C18 -21 25 -11 25 1C25 24 8 42 -14 54"
        width={4.6}
        color={INK}
      />
      <circle cx={-13} cy={0} r={5.4} fill={INK} />
      <circle cx={36} cy={-11} r={3.2} fill={INK} />
      <circle cx={36} cy={11} r={3.2} fill={INK} />
    </>
  )
}
