import { parseRoute, type RouteName } from './address'
import { useCloudSync } from './cloud'
import { SUPPORTED_LANGUAGES } from './i18n'
import { reloadIfServed, reopenIfReplaced } from './offline'
import { currentHash, subscribeHash } from './platform'

/** Parents find their way through these. What is for others there is marked as not to be translated. */
const parentsScreens: string[] = ['giris', 'veli'] satisfies RouteName[]

const isOfApp = (tag: string) => SUPPORTED_LANGUAGES.some((language) => tag.startsWith(language))
const isForParents = () => parentsScreens.includes(parseRoute(currentHash()).route)

/** Children and teachers have nothing to translate there, but perhaps a lesson that goes on. */
function mayBeInLesson(): boolean {
  const role = useCloudSync.getState().session?.role
  return role === 'student' || role === 'teacher'
}

/** Until a slow server has answered, the next child may have begun to type its code: that stays. */
async function reloadUnlessTyped(): Promise<void> {
  let hasTyped = false
  window.addEventListener('input', () => (hasTyped = true), { once: true })
  if ((await reopenIfReplaced()) === 'same' && !hasTyped) window.location.reload()
}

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
  const follow = () => {
    if (isOffered && !isForParents()) void reloadIfServed()
    if (!isOffered && isForParents() && !mayBeInLesson()) void reloadUnlessTyped()
  }
  subscribeHash(follow)
  // Whoever signs a child out there may be its parent.
  useCloudSync.subscribe(({ session }, before) => {
    if (before.session && !session) follow()
  })
}
