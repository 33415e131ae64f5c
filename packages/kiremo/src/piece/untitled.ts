/** The title of a piece that has none. */
export const UNTITLED = 'Adsız parça'
