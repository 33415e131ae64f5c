import { startFirefox } from './firefox'
import { startWebkit } from './webkit'

/** The browsers beside Chromium that schools have, and the packages that they need here. */
export const browsers = [
  { name: 'Firefox', start: startFirefox, packages: ['firefox-esr', 'pulseaudio'] },
  { name: "Safari's engine", start: startWebkit, packages: ['webkit2gtk-driver', 'xvfb'] },
]
