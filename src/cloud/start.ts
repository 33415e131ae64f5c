import { cloudClient } from './client'
import { useCloudSync } from './sync'

async function followProgress(): Promise<void> {
  try {
    const { startProgressSync } = await import('./progress')
    startProgressSync()
  } catch {
    window.addEventListener('online', () => void followProgress(), { once: true })
  }
}

/** Brings back whoever was signed in, and keeps the pieces and the path in step with the backend. */
export async function startCloud(): Promise<void> {
  await useCloudSync.getState().init()
  if (cloudClient.enabled) await followProgress()
}
