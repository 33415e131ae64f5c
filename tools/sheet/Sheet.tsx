import { Drawings } from './Drawings'
import { Kit } from './Kit'
import { Stones } from './Stones'

export function Sheet() {
  return (
    <>
      <Stones />
      <Kit />
      <Drawings />
    </>
  )
}
