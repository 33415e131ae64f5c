import { expect, it, vi } from 'vitest'
import { installViewFor, useInstallStore } from './install'

function view() {
  const { installEvent, justInstalled } = useInstallStore.getState()
  return installViewFor(installEvent, justInstalled)
}

it("keeps the browser's offer for the settings, and each offer for one answer", async () => {
  useInstallStore.getState().init()
  expect(view()).toBe('none')

  const prompt = vi.fn().mockResolvedValue(undefined)
  const offer = Object.assign(new Event('beforeinstallprompt', { cancelable: true }), { prompt })
  window.dispatchEvent(offer)
  expect(offer.defaultPrevented).toBe(true)
  expect(view()).toBe('prompt')

  await useInstallStore.getState().promptInstall()
  await useInstallStore.getState().promptInstall()
  expect(prompt).toHaveBeenCalledTimes(1)
  expect(view()).toBe('none')

  window.dispatchEvent(new Event('appinstalled'))
  expect(view()).toBe('installed')
})

it('tells families with an iPad to use the Share menu', () => {
  vi.stubGlobal('navigator', { standalone: false })
  expect(installViewFor(undefined, false)).toBe('ios-manual')
  vi.unstubAllGlobals()
})
