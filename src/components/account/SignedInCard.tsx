import { Button, ButtonLink } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { type CloudSession, useCloudSync } from '../../cloud'
import type { TextMessage } from '../../i18n'
import './signed-in.css'

function whoIsSignedIn({ role, student }: CloudSession): TextMessage {
  if (role === 'teacher' || role === 'parent') return { key: `cloud.signedIn.${role}` }
  if (role !== 'student' || !student) return { key: 'cloud.claim.title' }
  const { className, studentCode } = student
  return { key: 'cloud.signedIn.student', values: { className, code: studentCode } }
}

/** Where most people go once they are signed in. */
const nextScreens = {
  student: { href: '#ders', key: 'live.title' },
  teacher: { href: '#ogretmen', key: 'teacher.title' },
  parent: { href: '#veli', key: 'cloud.signedIn.toParent' },
} as const

/** Says who is signed in, with the way on and the way out. */
export function SignedInCard({ session }: { session: CloudSession }) {
  const { t } = useTranslation()
  const signOut = useCloudSync((state) => state.signOut)
  const who = whoIsSignedIn(session)
  const next = session.role && nextScreens[session.role]
  return (
    <section className="signed-in">
      <p data-testid="signed-in">{t(who.key, who.values)}</p>
      {next && (
        <ButtonLink isPrimary href={next.href}>
          {t(next.key)}
        </ButtonLink>
      )}
      <Button onClick={signOut} data-testid="sign-out">
        {t('cloud.signOut')}
      </Button>
    </section>
  )
}
