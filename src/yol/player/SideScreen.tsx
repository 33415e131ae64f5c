import { Button, joinClasses } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { type ReactNode, useEffect, useRef } from 'react'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { useEditorStore } from '../../store/editor'

interface SideScreenProps {
  title: string
  mood: string
  /** What Zunu says. */
  speech: string
  skipText: string
  onSkip(): void
  testId: string
  children: ReactNode
}

/** What a child plays before or after a lesson, and may leave out. */
export function SideScreen(props: SideScreenProps) {
  const { title, mood, speech, skipText, onSkip, testId, children } = props
  const showPatterns = useEditorStore((state) => state.showPatterns)
  const heading = useRef<HTMLHeadingElement>(null)
  useEffect(() => heading.current?.focus(), [])
  return (
    <main
      className={joinClasses('rv-page-shell player recall', showPatterns && 'pat')}
      data-testid={testId}
    >
      <header className="player-head">
        <h1 ref={heading} tabIndex={-1} className="player-close">
          {title}
        </h1>
        <div className="player-say">
          <Stand>
            <Zunu3D size={88} mood={mood} />
          </Stand>
          <p className="g-bubble" aria-live="polite">
            {speech}
          </p>
        </div>
        <div className="player-tools">
          <Button isQuiet size="small" onClick={onSkip}>
            {skipText}
          </Button>
        </div>
      </header>
      {children}
    </main>
  )
}
