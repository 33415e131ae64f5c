/**
 * A keyboard, a mouse or a finger, with what it does one moment after the other. WebDriver wants it
 * in this form.
 */
export type Device =
  | { type: 'key'; id: string; actions: Moment[] }
  | {
      type: 'pointer'
      id: string
      parameters: { pointerType: 'mouse' | 'touch' }
      actions: Moment[]
    }

export type Moment =
  | { type: 'keyDown' | 'keyUp'; value: string }
  | { type: 'pointerMove'; x: number; y: number; duration?: number }
  | { type: 'pointerDown' | 'pointerUp'; button: 0 }

/** A browser that shows one page. */
export interface Browser {
  open(address: string): Promise<void>
  /** Answers the text that an expression gives in the page. */
  run(expression: string): Promise<string>
  act(devices: Device[]): Promise<void>
  /** Sets the size of the page. */
  resize(width: number, height: number): Promise<void>
  /** A picture of the page, as PNG. */
  picture(): Promise<Buffer>
  close(): Promise<void>
}
