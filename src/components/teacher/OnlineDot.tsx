import { joinClasses } from '@tuvo/ui'

export function OnlineDot({ isOn }: { isOn: boolean }) {
  return <span className={joinClasses('rv-online-dot', isOn && 'is-on')} aria-hidden="true" />
}
