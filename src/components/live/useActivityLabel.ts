import { type ActivityDraft, activityLabel } from '@tuvo/lessons'
import { useTranslation } from 'react-i18next'
import { type TextKey, useUiLanguage } from '../../i18n'

/** How lists name an activity: its kind, then its name and the step of the week. */
export function useActivityLabel() {
  const { t } = useTranslation()
  const language = useUiLanguage()
  return (activity: ActivityDraft): string => {
    const { kindKey, name, step } = activityLabel(activity, language)
    const parts = [t(kindKey as TextKey), name, step && t('live.inbox.stepOf', step)]
    return parts.filter(Boolean).join(' · ')
  }
}
