interface PassingMessageProps {
  /** The time makes a message new if the same happens twice. */
  message: { status: string; text: string; at: number } | undefined
}

/** Says for a moment how an action went. It lies under its button, over other content. */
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
