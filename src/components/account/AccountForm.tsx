import { Button } from '@tuvo/ui'
import type { FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { type CloudSession, cloudClient, isCloudError, type useAction } from '../../cloud'
import { isOwnServer } from '../../cloud/config'
import { appBaseUrl } from '../../cloud/tuvo'
import { useUiLanguage } from '../../i18n'
import { CodeField, TextField } from '../shell/TextField'
import {
  type AccountFields,
  type AccountKind,
  registerAccount,
  signInWithPassword,
} from './accountSignIn'
import type { FormFields } from './useFields'

interface AccountFormProps {
  kind: AccountKind
  form: FormFields<AccountFields>
  action: ReturnType<typeof useAction>
  adopt(session: CloudSession): Promise<void>
}

/**
 * Signs adults in with their e-mail address, or registers them. Whoever fills in a code counts as
 * new.
 */
export function AccountForm({ kind, form, action, adopt }: AccountFormProps) {
  const { t } = useTranslation()
  const locale = useUiLanguage()
  const { fields, field } = form
  const { busy, run, setMessage } = action
  const isNew = (kind === 'teacher' ? fields.invite : fields.link).trim() !== ''

  const signIn = () => run(async () => adopt(await signInWithPassword(kind, fields, locale)))

  const register = () =>
    run(async () => {
      try {
        await adopt(await registerAccount(kind, fields, locale))
      } catch (error) {
        if (!isCloudError(error, 'confirm_email')) throw error
        setMessage({ key: 'cloud.msg.confirmEmail', kind: 'ok' })
      }
    })

  const sendLink = () =>
    run(() => cloudClient.sendMagicLink(fields.email.trim(), `${appBaseUrl()}#giris`), {
      key: isOwnServer() ? 'cloud.msg.magicShown' : 'cloud.msg.magicSent',
      kind: 'ok',
    })

  function submit(event: FormEvent) {
    event.preventDefault()
    void (isNew ? register() : signIn())
  }
  /** The honey button is also the one that the Enter key presses. */
  const button = (isNext: boolean, act: () => void) =>
    isNext ? ({ isPrimary: true, type: 'submit' } as const) : { onClick: act }

  return (
    <form className="g-form" onSubmit={submit}>
      <h2>{t(`cloud.${kind}.title`)}</h2>
      <TextField
        label={t('cloud.account.email')}
        type="email"
        autoComplete="email"
        {...field('email')}
      />
      <TextField
        label={t('cloud.account.password')}
        type="password"
        autoComplete="current-password"
        minLength={10}
        {...field('password')}
      />
      {kind === 'teacher' ? (
        <CodeField label={t('cloud.account.invite')} {...field('invite')} />
      ) : (
        <CodeField label={t('cloud.account.linkCode')} maxLength={8} {...field('link')} />
      )}
      <div className="g-form-actions">
        <Button disabled={busy} {...button(!isNew, signIn)}>
          {t(`cloud.${kind}.signIn`)}
        </Button>
        <Button disabled={busy} {...button(isNew, register)}>
          {t(`cloud.${kind}.register`)}
        </Button>
        {kind === 'teacher' && (
          <Button isQuiet disabled={busy} onClick={sendLink}>
            {t('cloud.teacher.magic')}
          </Button>
        )}
      </div>
    </form>
  )
}
