import { Grid } from './grid/Grid'

export default function EditorPage() {
  return (
    <main className="rv-editor">
      <Grid />
    </main>
  )
}
