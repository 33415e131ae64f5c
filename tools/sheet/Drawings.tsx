import * as toys from '@tuvo/ui/drawing/toys'
import { RaveloWordmark } from '@tuvo/ui/drawing/wordmark'
import { MOOD_POSES, type Mood, POSES, type Pose, ZUNU_FRAME, Zunu } from '@tuvo/ui/drawing/zunu'
import { ikonlar } from '../../src/components/ikon'
import { Part } from './Part'

const { Land, Stream, Terrace, ToyPiece, weekToys, ...landToys } = toys

function Figure({ pose, face }: { pose: Pose; face: Mood }) {
  return (
    <svg viewBox={ZUNU_FRAME} width={150} aria-hidden="true">
      <Zunu pose={pose} face={face} />
    </svg>
  )
}

export function Drawings() {
  return (
    <>
      <Part title="Moods">
        {Object.entries(MOOD_POSES).map(([mood, pose]) => (
          <figure key={mood}>
            <Figure pose={pose} face={mood as Mood} />
            <figcaption>{mood}</figcaption>
          </figure>
        ))}
      </Part>
      <Part title="Poses">
        {Object.entries(POSES).map(([name, pose]) => (
          <figure key={name}>
            <Figure pose={pose} face="idle" />
            <figcaption>{name}</figcaption>
          </figure>
        ))}
      </Part>
      <Part title="A toy for each week">
        {weekToys.map((Toy, index) => (
          <figure key={index}>
            <svg viewBox="-74 -100 148 114" width={150} aria-hidden="true">
              <Toy />
            </svg>
            <figcaption>{index + 1}</figcaption>
          </figure>
        ))}
      </Part>
      <Part title="Toys">
        {Object.entries(landToys).map(([name, Toy]) => (
          <svg key={name} viewBox="-74 -100 148 114" width={130} aria-hidden="true">
            <Toy />
          </svg>
        ))}
      </Part>
      <Part title="Land" className="sheet-land">
        <Land height={100}>
          <Stream d="M-4 62Q22 50 44 57T104 46V62Q72 74 46 69T-4 78Z" />
          <Terrace d="M-4 -8H60Q52 22 30 26T-4 46Z" />
        </Land>
        <ToyPiece toy={toys.Fir} x="14%" y="36%" />
        <ToyPiece toy={toys.Boat} x="70%" y="64%" />
      </Part>
      <Part title="Wordmark">
        <RaveloWordmark label="RAVELO" />
      </Part>
      <Part title="Icons">
        {Object.entries(ikonlar).map(([key, Icon]) => (
          <figure key={key}>
            <Icon size={28} />
            <figcaption>{key}</figcaption>
          </figure>
        ))}
      </Part>
    </>
  )
}
