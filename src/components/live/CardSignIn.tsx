import { ButtonLink } from '@tuvo/ui'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useAction, useCloudSync } from '../../cloud'
import { focusScreen } from '../../platform'
import { ClassCardForm } from '../account/ClassCardForm'
import { EndedNote } from '../account/EndedNote'
import { useFields } from '../account/useFields'
import { MessageLine } from '../shell/MessageLine'

/** Where the card of a child leads: its codes are copied here once. */
export function CardSignIn() {
  const { t } = useTranslation()
  const adopt = useCloudSync((state) => state.adoptSession)
  const form = useFields({ joinCode: '', studentCode: '', card: '' })
  const action = useAction()
  useEffect(() => focusScreen, [])
  return (
    <div className="g-card lesson-join">
      <EndedNote />
      <ClassCardForm form={form} action={action} adopt={adopt} isAlone />
      <MessageLine message={action.message} />
      <ButtonLink isQuiet href="#giris?kod=1">
        {t('live.join.haveDigits')}
      </ButtonLink>
    </div>
  )
}
