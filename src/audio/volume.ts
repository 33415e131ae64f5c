export const START_VOLUME = 0.25

// The composer's slider sets it. It stands apart, so that a screen can sound without the composer.
let volume = START_VOLUME

export const currentVolume = () => volume

export function changeVolume(next: number): void {
  volume = next
}
