import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAction, useCloudSync } from '../../cloud'
import { MessageLine } from '../shell/MessageLine'
import { Tabs } from '../shell/Tabs'
import { AccountForm } from './AccountForm'
import { noAccountFields } from './accountSignIn'
import { ChildCodeForm } from './ChildCodeForm'
import { ClassCardForm } from './ClassCardForm'
import { TuvoLoginButton } from './TuvoLoginButton'
import { useFields } from './useFields'

const tabNames = ['student', 'teacher', 'parent'] as const
type TabName = (typeof tabNames)[number]

const noCodes = { child: '', joinCode: '', studentCode: '', card: '' }

/** Children are told again what to type. */
const refusedCodes = new Set<string | undefined>(['cloud.error.invalid', 'cloud.error.bad_request'])

/** The ways to sign in. What was typed stays when another tab is looked at. */
export function SignedOutForms() {
  const { t } = useTranslation()
  const adopt = useCloudSync((state) => state.adoptSession)
  const [tab, setTab] = useState<TabName>('student')
  const codes = useFields(noCodes)
  const [childCodeProblem, setChildCodeProblem] = useState<string>()
  const account = useFields(noAccountFields)
  const action = useAction()

  /** What children read stays as it is. */
  const translate = tab === 'student' ? 'no' : undefined
  const hasWrongCodes = tab === 'student' && refusedCodes.has(action.message?.key)

  function choose(next: TabName) {
    setTab(next)
    action.setMessage(undefined)
  }

  return (
    <>
      <Tabs
        label={t('cloud.tabs.label')}
        tabs={tabNames.map((value) => ({ value, label: t(`cloud.tabs.${value}`) }))}
        value={tab}
        onChoose={choose}
      >
        {/* A new element for each tab, as a translated label doesn't change along. */}
        <div key={tab} className="g-forms" translate={translate}>
          {tab === 'student' ? (
            <>
              <ChildCodeForm
                field={codes.field('child')}
                problem={childCodeProblem}
                onProblem={setChildCodeProblem}
                action={action}
                adopt={adopt}
              />
              <ClassCardForm form={codes} action={action} adopt={adopt} />
            </>
          ) : (
            <>
              <TuvoLoginButton />
              <AccountForm kind={tab} form={account} action={action} adopt={adopt} />
            </>
          )}
        </div>
      </Tabs>
      <div translate={translate}>
        <MessageLine
          message={action.message}
          advice={hasWrongCodes ? 'cloud.student.hint' : undefined}
        />
      </div>
    </>
  )
}
