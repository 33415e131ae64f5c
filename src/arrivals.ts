import { readQuery } from './platform'

// Music from Korvo is announced in the address; the exchange is loaded only then.
const handoff = () => import('./handoff')

export async function importHandoffFromQuery(): Promise<void> {
  if (readQuery('import')) await (await handoff()).importHandoffFromQuery()
}

export async function receiveBridgeHandoff(): Promise<void> {
  if (readQuery('bridge')) await (await handoff()).receiveBridgeHandoff()
}
