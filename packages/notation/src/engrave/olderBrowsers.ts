// The engraving library copies its flat settings with a function that browsers before 2022 lack.
if (typeof structuredClone === 'undefined')
  Object.assign(globalThis, { structuredClone: (settings: object) => ({ ...settings }) })

export {}
