/** Resolves when the browser has drawn once more: the first picture must not wait for what nobody sees. */
export const afterNextPicture = () =>
  // What was changed just now may miss the next frame, but not the one after it.
  new Promise<void>((resolve) =>
    requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resolve))),
  )
