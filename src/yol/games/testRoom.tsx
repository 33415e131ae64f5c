import type { CSSProperties, ReactNode } from 'react'

const room = { width: 500, '--room-w': '500px', '--room-h': '500px' } as CSSProperties

/** A room for games that are measured by a finger. */
export const TestRoom = ({ children }: { children: ReactNode }) => (
  <div style={room}>{children}</div>
)
