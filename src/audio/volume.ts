export const START_VOLUME = 0.25

// The editor's slider sets it. It has a file of its own, so that other screens needn't load the
// editor.
let volume = START_VOLUME

/** The volume of the whole app. Whoever has muted the editor still hears lessons and games. */
export const currentVolume = () => volume || START_VOLUME

export function changeVolume(next: number): void {
  volume = next
}
