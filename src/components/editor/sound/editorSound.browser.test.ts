import { createPiece } from '@tuvo/kiremo'
import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import { SoundPlayer } from '../../../audio'
import { useEditorStore } from '../../../store/editor'
import { makeEditorSound } from './editorSound'

const store = useEditorStore.getState
const player = new SoundPlayer()
const sound = makeEditorSound(player)
const heldVoices = () => player.instruments!.touches.getActiveVoiceCount()

afterEach(() => player.stop())

test('a second press of a held pad leaves no voice behind', () => {
  sound.padDown(60)
  sound.padDown(60)
  expect(heldVoices()).toBe(1)
  sound.padUp(60)
  expect(heldVoices()).toBe(0)
})

test('one way of playing replaces the other, and only the loop records', async () => {
  store().resetPiece(createPiece())
  store().setRecordMode(true)
  const play = (mode: 'loop' | 'sequence') => {
    sound.toggle(mode)
    sound.padDown(60)
    sound.padUp(60)
    return [store().isPlaying, store().playMode, store().piece.sections.A!.melody.length]
  }
  expect(play('sequence')).toEqual([true, 'sequence', 0])
  expect(play('loop')).toEqual([true, 'loop', 1])
  sound.toggle('loop')
  expect(store().isPlaying).toBe(false)
})

describe('what the pads record', () => {
  const melody = () => store().piece.sections.A!.melody
  const drum = (...pads: number[]) => {
    for (const p of pads) sound.padDown(p)
    for (const p of pads) sound.padUp(p)
  }
  const manyPads = Array.from({ length: 60 }, (_, index) => 30 + index)

  beforeEach(() => {
    // A loop of 0.4 seconds
    const tempo = { bpm: 75, per: '1/4' } as const
    store().resetPiece(createPiece({ time: { cycleSteps: 2, grouping: [2], tempo } }))
    store().placeNote(60, 0, 2)
    store().setRecordMode(true)
    sound.toggle('loop')
  })

  test('is taken back at once, however much it is, and then what was there before', () => {
    const song = melody()
    drum(...manyPads)
    const drummed = melody()
    expect(drummed.length).toBeGreaterThanOrEqual(60)
    store().undo()
    expect(melody()).toEqual(song)
    store().redo()
    expect(melody()).toEqual(drummed)
    store().undo()
    store().undo()
    expect(melody()).toEqual([])
  })

  test('is taken back up to the last break', async () => {
    drum(64, 65)
    const beforeBreak = melody()
    await new Promise((resolve) => setTimeout(resolve, 500))
    drum(67, 69)
    store().undo()
    expect(melody()).toEqual(beforeBreak)
    drum(71)
    store().undo()
    expect(melody()).toEqual(beforeBreak)
  })

  test('leaves the song alone once it was taken back, also when the pad is let go only then', () => {
    const song = melody()
    sound.padDown(60)
    expect(melody()).not.toEqual(song)
    store().undo()
    sound.padUp(60)
    expect(melody()).toEqual(song)
  })
})

test("while the whole piece plays, the board shows the section that sounds, and then the child's again", async () => {
  const { sections } = createPiece()
  const tempo = { bpm: 300, per: '1/4' } as const
  store().resetPiece({
    ...createPiece({ time: { tempo } }),
    sections: { A: sections.A, B: sections.A, C: sections.A },
    order: ['B', 'C'],
  })
  const shown = new Set<string>()
  const stopWatching = useEditorStore.subscribe(({ piece }) => shown.add(piece.current))
  sound.toggle('sequence')
  await expect.poll(() => store().isPlaying).toBe(false)
  stopWatching()
  expect([...shown]).toEqual(['A', 'B', 'C'])
  expect(store().piece.current).toBe('A')

  sound.toggle('sequence')
  await expect.poll(() => store().piece.current).toBe('B')
  sound.toggle('sequence')
  expect(store().piece.current).toBe('A')

  // Once the child has chosen a section itself, the board stays there, also after the end.
  sound.toggle('sequence')
  await expect.poll(() => store().piece.current).toBe('B')
  store().selectSection('C')
  await expect.poll(() => store().currentPlaySection).toBe('C')
  sound.toggle('sequence')
  expect(store().piece.current).toBe('C')
  store().selectSection('A')

  // What the child chooses after the end stays, also when the page is left.
  store().selectSection('C')
  player.stop()
  expect(store().piece.current).toBe('C')
})
