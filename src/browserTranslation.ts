import { parseRoute, type RouteName } from './address'
import { SUPPORTED_LANGUAGES } from './i18n'
import { reloadIfServed } from './offline'
import { currentHash, subscribeHash } from './platform'

/** Parents find their way through these. What is for others there is marked as not to be translated. */
const parentsScreens: string[] = ['giris', 'veli'] satisfies RouteName[]

const isOfApp = (tag: string) => SUPPORTED_LANGUAGES.some((language) => tag.startsWith(language))
const isForParents = () => parentsScreens.includes(parseRoute(currentHash()).route)

/**
 * Lets the browser translate the screens of parents, if its user also reads other languages than the
 * app's. It asks the page only once, when it has loaded, and then translates whatever comes: so the
 * page loads anew on the way to these screens and back.
 */
export function offerTranslation(): void {
  if (navigator.languages.every(isOfApp)) return
  const isOffered = isForParents()
  if (isOffered) {
    document.documentElement.removeAttribute('translate')
    document.querySelector('meta[name="google"]')?.remove()
  }
  subscribeHash(() => {
    if (isForParents() !== isOffered) void reloadIfServed()
  })
}
