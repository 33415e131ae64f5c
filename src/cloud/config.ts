/** Where the backend is, and the public key sent with every request. */
export interface CloudConfig {
  url: string
  anonKey: string
}

const SHORTEST_KEY = 8
const localHosts = ['localhost', '127.0.0.1', '[::1]']

function isAllowedAddress(text: string): boolean {
  try {
    const { protocol, hostname } = new URL(text)
    return protocol === 'https:' || (protocol === 'http:' && localHosts.includes(hostname))
  } catch {
    return false
  }
}

/** A usable configuration, or null: then the app works without a backend. */
export function parseCloudConfig(url = '', anonKey = ''): CloudConfig | null {
  const config = { url: url.trim().replace(/\/+$/, ''), anonKey: anonKey.trim() }
  return isAllowedAddress(config.url) && config.anonKey.length >= SHORTEST_KEY ? config : null
}
