interface PassingMessageProps {
  /** What happened, and when: the same may happen twice. */
  message: { status: string; text: string; at: number } | undefined
}

/** Says under a button how it went, over what lies there, and goes by itself. */
export function PassingMessage({ message }: PassingMessageProps) {
  return (
    <p className="piece-passing" role="status">
      {message && (
        <span key={message.at} className="piece-message" data-status={message.status}>
          {message.text}
        </span>
      )}
    </p>
  )
}
