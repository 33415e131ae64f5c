import type { ReactNode } from 'react'
import { Zunu3D } from '../shell/Zunu3D'
import './shelf.css'

/** Zunu keeps the place of the first piece, and says how it gets there. */
export function EmptyShelf({ children }: { children: ReactNode }) {
  return (
    <div className="library-empty">
      <div className="empty-shelf">
        <Zunu3D size={132} mood="waving" />
      </div>
      {children}
    </div>
  )
}
