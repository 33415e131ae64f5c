import { createPiece, firstPiece, readZip, utf8Decode } from '@tuvo/kiremo'
import { expect, test, vi } from 'vitest'
import { downloadFile } from '../../platform'
import { EXPORT_FORMATS, exportPiece } from './exportPiece'

vi.mock('../../platform', async (original) => ({
  ...(await original<typeof import('../../platform')>()),
  downloadFile: vi.fn(),
}))

const piece = { ...firstPiece(), title: 'Bahar Şarkısı', authorCode: 'OGR-07' }

async function lastFile(): Promise<Uint8Array> {
  const [blob] = vi.mocked(downloadFile).mock.lastCall!
  return new Uint8Array(await blob.arrayBuffer())
}

test('every format gets its name', async () => {
  const names = []
  for (const format of EXPORT_FORMATS) names.push(await exportPiece(piece, format))
  const stem = 'OGR-07_Bahar-Şarkısı'
  expect(names).toEqual(['.kiremo.json', '.mid', '.wav', '.svg', '.zip'].map((end) => stem + end))
})

test('the package holds them all, and says what each one loses', async () => {
  await exportPiece(piece, 'zip')
  const bundle = readZip(await lastFile())
  if (!bundle.ok) throw new Error(bundle.error)
  const names = bundle.value.map(({ name }) => name.replace(/^OGR-07_Bahar-Şarkısı/, ''))
  expect(names).toEqual(['.kiremo.json', '.mid', '.wav', '.svg', 'kayip-notu.txt'])
  const note = utf8Decode(bundle.value[4]!.data).split('\n')
  expect(note.slice(0, 4)).toEqual([
    'Tuvo Ravelo · Dışa aktarma kayıp notu',
    'Parça: Bahar Şarkısı',
    'Öğrenci kodu: OGR-07',
    '',
  ])
  expect(note.filter((line) => line.startsWith('MIDI (.mid):'))).toHaveLength(2)
})

test('a piece without a staff is packed without one, and has no SVG', async () => {
  const noStaff = { ...createPiece({ level: 'kutu' }), sections: piece.sections }
  await exportPiece(noStaff, 'zip')
  const bundle = readZip(await lastFile())
  expect(bundle.ok && bundle.value).toHaveLength(4)
  await expect(exportPiece(noStaff, 'svg')).rejects.toThrow('Dizek bu parçada kapalı')
})
