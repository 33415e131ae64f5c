let isReady: Promise<void> | undefined

async function bringDraft(): Promise<void> {
  // Loaded only here, as the first screens show no pieces.
  const [{ importLegacyStorage }, { useEditorStore }] = await Promise.all([
    import('./legacy'),
    import('./store/editor'),
  ])
  // The old editor's draft must be there before the editor looks for one.
  await importLegacyStorage().catch((error) => console.warn('Eski veri içe alınamadı:', error))
  await useEditorStore.getState().initDraft()
}

/** Brings the piece that the child last worked on, once; whatever shows pieces waits for it. */
export function draftReady(): Promise<void> {
  isReady ??= bringDraft().catch((error) => {
    // The next call tries again.
    isReady = undefined
    throw error
  })
  return isReady
}
