/**
 * Resolves when the browser has drawn the page once more. What nobody sees yet waits for that, so
 * that it doesn't hold up the first picture.
 */
export const afterNextPicture = () =>
  // Waits for two frames, as the latest changes may miss the first one.
  new Promise<void>((resolve) =>
    requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resolve))),
  )
