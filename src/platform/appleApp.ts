/** Only Safari on phones and tablets tells this: whether the app runs from the home screen there. */
export function runsAsAppleApp(): boolean | undefined {
  return (navigator as Navigator & { standalone?: boolean }).standalone
}
