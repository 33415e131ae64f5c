/**
 * Types the build-and-serve wrapper, whose promise carries whatever the work returns.
 */
export function withBuiltApp<Result>(work: (address: string) => Promise<Result>): Promise<Result>
