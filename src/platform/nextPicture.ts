/** Resolves when the browser has drawn once more: the first picture must not wait for what nobody sees. */
export const afterNextPicture = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
