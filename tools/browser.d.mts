/**
 * Types the plain JavaScript browser search: findBrowser may answer undefined, requireBrowser
 * throws instead.
 */
export function findBrowser(): string | undefined
export function requireBrowser(): string
export function missingPackages(packages?: string[]): string[]
