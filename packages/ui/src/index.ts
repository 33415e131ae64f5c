export { Button, ButtonLink, buttonClass } from './Button'
export { type Choice, ChoiceGroup } from './ChoiceGroup'
export { joinClasses } from './joinClasses'
export { Stone, type StoneState } from './Stone'
export {
  degreeColorClass,
  soundStoneClass,
  stoneClass,
  stoneColorVar,
  stoneSlot,
} from './stoneClasses'
