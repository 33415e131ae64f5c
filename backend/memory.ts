/**
 * What one request takes of the memory: the part of its body that has arrived, then its answer
 * until the client has taken it.
 */
export interface Share {
  /** Whoever sent the request. */
  readonly from: string
  bytes: number
  /** Ends the request. */
  drop(): void
}

const MOST_BYTES = 200_000_000

/**
 * Limits the memory of all requests together: thousands that are sent halfway would use it up. When
 * it is full, the sender who holds the most loses the oldest request. A class needs little at a
 * time, so it never notices that somebody else wants everything.
 */
export class Memory {
  /** The oldest first. */
  private readonly shares = new Set<Share>()
  private bytes = 0

  open(from: string, drop: () => void): Share {
    const share = { from, bytes: 0, drop }
    this.shares.add(share)
    return share
  }

  close(share: Share): void {
    if (this.shares.delete(share)) this.bytes -= share.bytes
  }

  take(share: Share, bytes: number): void {
    if (!this.shares.has(share)) return
    share.bytes += bytes
    this.bytes += bytes
    while (this.bytes > MOST_BYTES) this.dropOldest(this.greediest())
  }

  private greediest(): string | undefined {
    const held = new Map<string, number>()
    for (const { from, bytes } of this.shares) held.set(from, (held.get(from) ?? 0) + bytes)
    return [...held].sort(([, one], [, other]) => other - one)[0]?.[0]
  }

  private dropOldest(sender: string | undefined): void {
    const share = [...this.shares].find(({ from, bytes }) => from === sender && bytes > 0)
    if (!share) return
    this.close(share)
    share.drop()
  }
}
