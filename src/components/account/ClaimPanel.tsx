import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { cloudClient, useAction, useCloudSync } from '../../cloud'
import { useUiLanguage } from '../../i18n'
import { MessageLine } from '../shell/MessageLine'
import { CodeField } from '../shell/TextField'
import { useFields } from './useFields'

/** Makes an account without a role a parent's or a teacher's. */
export function ClaimPanel() {
  const { t } = useTranslation()
  const locale = useUiLanguage()
  const adopt = useCloudSync((state) => state.adoptSession)
  const { fields, field } = useFields({ link: '', invite: '' })
  const { message, busy, run } = useAction()
  const link = fields.link.trim()
  const invite = fields.invite.trim()
  return (
    <section aria-labelledby="claim-title">
      <h2 id="claim-title" className="sr-only">
        {t('cloud.claim.title')}
      </h2>
      <div className="g-forms">
        <form
          className="g-form"
          onSubmit={(event) => {
            event.preventDefault()
            void run(async () => adopt(await cloudClient.joinAsParent(locale, link || null)))
          }}
        >
          <CodeField label={t('cloud.account.linkCode')} maxLength={8} {...field('link')} />
          <Button type="submit" disabled={busy}>
            {t('cloud.claim.parent')}
          </Button>
        </form>
        <form
          className="g-form"
          onSubmit={(event) => {
            event.preventDefault()
            void run(async () => adopt(await cloudClient.acceptInvite(invite, locale)))
          }}
        >
          <CodeField label={t('cloud.account.invite')} {...field('invite')} />
          <Button type="submit" disabled={busy || invite === ''}>
            {t('cloud.claim.teacher')}
          </Button>
        </form>
      </div>
      <MessageLine message={message} />
    </section>
  )
}
