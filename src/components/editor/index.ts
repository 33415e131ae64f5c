export { Grid } from './grid/Grid'
export type { GridReview } from './grid/GridRow'
export { useBorrowedEditor } from './useBorrowedEditor'
