import { useEffect } from 'react'
import { useDesk } from '../../../classroom/desk'
import { useAskAgain } from '../../shell/useAskAgain'

/** The desk with the pack of its week, which comes as soon as there is a network. */
export function useDeskPack() {
  const desk = useDesk()
  const { packStatus, init, loadAgain } = desk
  useEffect(() => {
    void init()
  }, [init])
  useAskAgain(packStatus === 'network', loadAgain)
  return desk
}
