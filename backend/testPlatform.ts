import { onTestFinished } from 'vitest'

/** Lets the code of a test believe that it runs on another system. */
export function pretendPlatform(value: string): void {
  const real = Object.getOwnPropertyDescriptor(process, 'platform')!
  Object.defineProperty(process, 'platform', { ...real, value })
  onTestFinished(() => void Object.defineProperty(process, 'platform', real))
}
