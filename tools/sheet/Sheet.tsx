import { Drawings } from './Drawings'
import { Games } from './Games'
import { Kit } from './Kit'
import { Stones } from './Stones'
import { Worlds } from './Worlds'

export function Sheet() {
  return (
    <>
      <Stones />
      <Kit />
      <Drawings />
      <Games />
      <Worlds />
    </>
  )
}
