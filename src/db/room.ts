const isFull = (error: unknown) =>
  error instanceof DOMException && error.name === 'QuotaExceededError'

/** Writes, on a full device as often as there is still something to give up for it. */
export async function withRoom<Result>(write: () => Promise<Result>): Promise<Result> {
  try {
    return await write()
  } catch (error) {
    const hasRoom = isFull(error) && (await (await import('../offline/room')).makeRoom())
    if (!hasRoom) throw error
    return withRoom(write)
  }
}
