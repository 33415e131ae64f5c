import { Cut } from '@tuvo/ui/drawing/cut'

export function Roof() {
  return (
    <svg viewBox="-123 -52 246 52" aria-hidden="true">
      <Cut d="M-119 -4L-84 -48H84L119 -4Z" paint="var(--g-sky)" height={3} hasShadow={false} />
      <circle cy={-25} r={11} fill="var(--g-window)" stroke="var(--g-birch)" strokeWidth={4} />
    </svg>
  )
}
