/*
 * Draws a small SVG picture for each theme on a field of 64 by 40 units. Day and night are
 * backgrounds that share one house, while the picture for `sistem` is drawn separately and has no
 * house.
 */
import type { ReactNode } from 'react'
import type { ThemeChoice } from '../../tema'

const day = (
  <>
    <path fill="#e4e2f0" d="M0 0h64v40H0z" />
    <path fill="#fdfdff" d="M8 0h18L10 40H0V20zM31 0h7L22 40h-7z" />
  </>
)

const night = (
  <>
    <path fill="#0c1030" d="M0 0h64v40H0z" />
    <path fill="#ffc74a" opacity=".4" d="M17 0h4l13 40H4z" />
    <circle fill="#ffc74a" cx="19" cy="3" r="4" />
  </>
)

const house = (
  <>
    <path fill="#fff" stroke="#d9ac70" d="M39 26h14v9H39z" />
    <path fill="#d62828" d="M36 26l10-9 10 9z" />
    <path fill="#bf9059" d="M44 29h4v6h-4z" />
  </>
)

/**
 * SVG paints in order, so a background must come before the house. In `sistem` a light shape
 * covers the left of a dark field, its edge slanting from x = 40 at the top to x = 16 at the
 * bottom.
 */
const pictures: Record<ThemeChoice, ReactNode> = {
  gunduz: (
    <>
      {day}
      {house}
    </>
  ),
  gece: (
    <>
      {night}
      {house}
    </>
  ),
  sistem: (
    <>
      <path fill="#0c1030" d="M0 0h64v40H0z" />
      <circle fill="#ffc74a" cx="50" cy="12" r="5" />
      <path fill="#e4e2f0" d="M0 0h40L16 40H0z" />
      <path fill="#fdfdff" d="M8 0h16L8 32l-4 8H0V18z" />
    </>
  ),
}

/** The table as it looks by day, by night, or half and half. */
export function ThemePicture({ choice }: { choice: ThemeChoice }) {
  // Hidden from screen readers, since ThemeCard writes the theme's name beside it.
  return (
    <svg viewBox="0 0 64 40" aria-hidden="true">
      {pictures[choice]}
    </svg>
  )
}
