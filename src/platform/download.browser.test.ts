import { afterEach, expect, it, vi } from 'vitest'
import { downloadFile } from './download'

const save = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
const tune = new Blob(['{}'], { type: 'application/json' })

afterEach(() => {
  vi.unstubAllGlobals()
  save.mockClear()
})

it.each([
  { where: 'in a browser', isShared: false, isSaved: true },
  { where: "on an iPad's home screen", standalone: true, isShared: true, isSaved: false },
  {
    where: 'there, left alone',
    standalone: true,
    refusal: 'AbortError',
    isShared: true,
    isSaved: false,
  },
  {
    where: 'there, refused',
    standalone: true,
    refusal: 'NotAllowedError',
    isShared: true,
    isSaved: true,
  },
])('hands over a file $where', async ({ standalone, refusal, isShared, isSaved }) => {
  const share = vi.fn(async (_: ShareData) => {
    if (refusal) throw new DOMException('', refusal)
  })
  vi.stubGlobal('navigator', { standalone, share, canShare: () => true })
  downloadFile(tune, 'Ezgi.json')
  await Promise.resolve()
  await vi.waitFor(() => expect(save).toHaveBeenCalledTimes(isSaved ? 1 : 0))
  expect(share.mock.calls.map(([{ files }]) => files?.[0].name)).toEqual(
    isShared ? ['Ezgi.json'] : [],
  )
})
