/** Where the backend is, and the public key sent with every request. */
export interface CloudConfig {
  url: string
  anonKey: string
}

const SHORTEST_KEY = 8
const localHosts = ['localhost', '127.0.0.1', '[::1]']

/** In place of an address: the backend is where the page came from. */
export const PAGE_ADDRESS = 'page'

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

/** The server of "npm run cloud", which has no mail, serves the page itself. */
export const isOwnServer = () => import.meta.env.VITE_CLOUD_URL === PAGE_ADDRESS

/** What the application was built with. */
export function builtInCloudConfig(): CloudConfig | null {
  const { VITE_CLOUD_URL, VITE_CLOUD_KEY } = import.meta.env
  const url = isOwnServer() ? window.location.origin : VITE_CLOUD_URL
  return parseCloudConfig(url, VITE_CLOUD_KEY)
}
