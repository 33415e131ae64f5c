import { beforeEach, expect, test } from 'vitest'
import { getSetting, putSetting } from '../db'
import { useDesk } from './desk'

const desk = useDesk.getState

beforeEach(() => useDesk.setState({ packStatus: 'idle' }))

test('only the week that was chosen last is shown, and it is remembered', async () => {
  await putSetting('teacherWeek', '5')
  await Promise.all([desk().init(), desk().init()])
  expect(desk()).toMatchObject({ week: 1, packStatus: 'ready', pack: { week: 1 } })

  await Promise.all([desk().chooseWeek(5), desk().chooseWeek(3.7)])
  expect(desk()).toMatchObject({ week: 3, packStatus: 'ready', pack: { week: 3 } })
  expect(await getSetting('teacherWeek')).toBe(3)
  await desk().chooseWeek(17)
  expect(desk().week).toBe(16)

  const last = desk().pack!.steps.length - 1
  desk().setStep(99)
  expect(desk().stepIndex).toBe(last)
  desk().setStep(-1)
  expect(desk().stepIndex).toBe(0)
})
