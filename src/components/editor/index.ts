export { Grid } from './grid/Grid'
export type { GridReview } from './grid/GridRow'
export { PieceBoard, scrollTogether } from './PieceBoard'
export { useBorrowedEditor } from './useBorrowedEditor'
