const isFull = (error: unknown) =>
  error instanceof DOMException && error.name === 'QuotaExceededError'

/**
 * Writes. On a full device it gives up kept files that can be fetched again, and tries once more.
 */
export async function withRoom<Result>(write: () => Promise<Result>): Promise<Result> {
  try {
    return await write()
  } catch (error) {
    const hasRoom = isFull(error) && (await (await import('../offline/room')).makeRoom())
    if (!hasRoom) throw error
    return withRoom(write)
  }
}
