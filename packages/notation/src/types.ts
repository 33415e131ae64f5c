/** How the editor shows the piece. */
export type EditorView = 'grid' | 'staff' | 'pad'
/** Notes stand over their stones, or are set as in print. */
export type StaffMode = 'aligned' | 'engraved'
