import { STORY_DIAL_VALUES, type StoryDial } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Cut } from '@tuvo/ui/drawing/cut'
import { discPath, Sign, Strip } from '@tuvo/ui/drawing/games'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { ToyButton } from '../../kit'
import type { StorySettings } from './rules'

/** A bead on a stick, low or high. */
function HeightSign({ isHigh }: { isHigh: boolean }) {
  return (
    <svg className="g-sign" viewBox="-50 -50 100 100" aria-hidden="true">
      <Strip d="M0 -36V34M-26 34H26" width={8} height={4} />
      <Cut d={discPath(0, isHigh ? -26 : 16, 17)} paint="var(--g-sky)" hasShadow={false} />
    </svg>
  )
}

const pictures: Record<StoryDial, [ReactNode, ReactNode]> = {
  speed: [<Sign key="0" name="speed" value={1} />, <Sign key="1" name="speed" value={3} />],
  height: [<HeightSign key="0" isHigh={false} />, <HeightSign key="1" isHigh />],
  length: [<Sign key="0" name="block" value="long" />, <Sign key="1" name="block" value="short" />],
  loud: [<Sign key="0" name="loudness" value={1} />, <Sign key="1" name="loudness" value={3} />],
  dir: [<Sign key="0" name="arrow" value="down" />, <Sign key="1" name="arrow" value="up" />],
}

/** The knob between two values: it asks, or points at the chosen one. */
function Knob({ turn }: { turn: number }) {
  return (
    <svg className="story-knob" viewBox="-50 -50 100 100" aria-hidden="true">
      <Cut d={discPath(0, 0, 44)} height={9} />
      <circle r={33} fill="var(--g-sheet)" />
      {turn === 0 ? (
        <path
          d="M-10 -9C-10 -24 12 -24 12 -9C12 1 0 0 0 9M0 21V21.1"
          fill="none"
          stroke="#1b1640"
          strokeWidth={7}
          strokeLinecap="round"
        />
      ) : (
        <g className="story-hand" style={{ transform: `rotate(${turn * 90}deg)` }}>
          <path
            d="M0 -42C8 -30 17 -12 17 2A17 17 0 1 1 -17 2C-17 -12 -8 -30 0 -42Z"
            fill="#1b1640"
          />
          <circle cy={2} r={5} fill="var(--g-birch)" />
        </g>
      )}
    </svg>
  )
}

interface StoryDialsProps {
  dials: readonly StoryDial[]
  settings: StorySettings
  disabled: boolean
  onSet: (dial: StoryDial, value: string) => void
}

/** Knobs that each stand between two values. */
export function StoryDials({ dials, settings, disabled, onSet }: StoryDialsProps) {
  const { t } = useTranslation()
  const next = dials.find((dial) => !settings[dial])
  return (
    <div className="story-dials">
      {dials.map((dial) => {
        const values: readonly string[] = STORY_DIAL_VALUES[dial]
        const chosen = values.indexOf(settings[dial] ?? '')
        return (
          <div
            key={dial}
            className={joinClasses('story-dial', dial === next && !disabled && 'is-next')}
            role="group"
            aria-label={t(`e3c.story.dial.${dial}`)}
          >
            {STORY_DIAL_VALUES[dial].map((value, index) => (
              <ToyButton
                key={value}
                aria-pressed={index === chosen}
                disabled={disabled}
                testId={`yol-story-${dial}-${value}`}
                onPress={() => onSet(dial, value)}
              >
                {pictures[dial][index]}
                <span>{t(`e3c.story.value.${value}`)}</span>
              </ToyButton>
            ))}
            <Knob turn={chosen < 0 ? 0 : chosen * 2 - 1} />
          </div>
        )
      })}
    </div>
  )
}
