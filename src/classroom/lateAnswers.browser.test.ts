import type { ActivityDraft, LiveMessage } from '@tuvo/lessons'
import { expect, it } from 'vitest'
import { CloudError, type CloudSession, useCloudSync } from '../cloud'
import type { ConnectionListener, LiveHandler, LiveTransport } from '../cloud/live/transport'
import { useLiveStudent } from './liveStudent'

const student = useLiveStudent.getState
const game: ActivityDraft = {
  kind: 'home_game',
  payload: { rounds: 1, level: 'kutu', scaleId: 'major' },
}

function lesson() {
  const arrived: unknown[] = []
  const stuck: ((error: Error) => void)[] = []
  const network = { swallows: true, tell: (() => {}) as ConnectionListener }
  const transport = () =>
    ({
      kind: 'realtime',
      start: async (handler: LiveHandler, listener: ConnectionListener) => {
        handler({ t: 'activity', activity: { ...game, id: 'a1', sentAt: 1 } })
        network.tell = listener
      },
      send: (message: LiveMessage) => {
        if (message.t !== 'result') return Promise.resolve()
        if (network.swallows) return new Promise((_, reject) => stuck.push(reject))
        arrived.push(message.percents)
        return Promise.resolve()
      },
      stop: () => {},
    }) as unknown as LiveTransport
  return { arrived, stuck, network, transport }
}

it('an answer that is still under way when the child enters anew arrives', async () => {
  const { arrived, stuck, network, transport } = lesson()
  await student().join(transport(), 's-07', '3A')
  void student().submit('a1', [100])
  await student().join(transport(), 's-07', '3A')
  stuck[0]!(new CloudError('offline'))
  await new Promise((r) => setTimeout(r, 50))
  network.swallows = false
  network.tell(true)
  await new Promise((r) => setTimeout(r, 50))
  expect(arrived).toEqual([[100]])
  student().leave()
})

it('an older answer that fails late does not replace the newer one', async () => {
  const { arrived, stuck, network, transport } = lesson()
  await student().join(transport(), 's-07', '3A')
  void student().submit('a1', [0])
  network.swallows = false
  await student().submit('a1', [100])
  stuck[0]!(new CloudError('offline'))
  await new Promise((r) => setTimeout(r, 50))
  network.tell(true)
  await new Promise((r) => setTimeout(r, 50))
  expect(arrived).toEqual([[100]])
  student().leave()
})

it('the next child never sends it', async () => {
  const { arrived, stuck, network, transport } = lesson()
  await student().join(transport(), 's-07', '3A')
  void student().submit('a1', [100])
  useCloudSync.setState({ session: { userId: 'next' } as CloudSession })
  await student().join(transport(), 's-08', '3A')
  stuck[0]!(new CloudError('offline'))
  await new Promise((r) => setTimeout(r, 50))
  network.swallows = false
  network.tell(true)
  await new Promise((r) => setTimeout(r, 50))
  expect(arrived).toEqual([])
  student().leave()
})
