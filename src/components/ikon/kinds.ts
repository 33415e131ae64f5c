import type { IkonKey } from './ikonlar'

/** The kinds of steps, tools and games that each icon stands for. */
const kindsByIcon: Partial<Record<IkonKey, string>> = {
  duy: 'listen',
  pad: 'pad grid duet rain maze',
  yazi: 'dizek dictation dictation_set translate sightread',
  ritim: 'body rhythm conduct beat tempo clap limp countin hold',
  ogretmen: 'class',
  odev: 'read',
  dinle: 'example story medley',
  ev: 'home_game nest ending anchor',
  kulak: 'echo mirror mode freeze canon newcolor weather moodsort',
  kur: 'jigsaw dice ladder layers form tower pattern group program train bridge lineup sandwich',
  ara: 'spot proof hunt hide',
  ciz: 'draw paint swell glide elevator climb arrows trace map',
  esle: 'pairs twin swap',
  sahne: 'stage',
  soru: 'gap',
  kivilcim: 'applause',
  yaz: 'stamp',
}

/** Older lesson material marks its steps with emoji and symbols, here without their joiners. */
const glyphsByIcon: Partial<Record<IkonKey, string>> = {
  oynat: '▶',
  dur: '■',
  geri: '◀ ← 🔙',
  ileri: '→',
  onay: '✓ ✅',
  kapat: '✕',
  tekrar: '↻',
  tekrarDinle: '↺',
  geriAl: '↩',
  ileriAl: '↪',
  sesAcik: '🔊 🔉',
  kaydet: '💾',
  mikrofon: '🎤',
  kilit: '🔒',
  uyari: '⚠',
  ara: '🔍 🕵',
  tekrarla: '🔁',
  esle: '↔ 🃏',
  yildiz: '★ ⭐',
  goster: '☆',
  kivilcim: '✦ 🎉',
  alev: '🔥',
  madalya: '🏅',
  sayac: '⏱',
  filiz: '🌱',
  odev: '📝 📖',
  konusma: '💬',
  soru: '❓',
  ev: '🏠',
  ogretmen: '🧑🏫 🏫',
  veli: '👨👩👧 👩 👨',
  ogrenci: '🧑 👧',
  duy: '👂',
  dinle: '🎧 🎵',
  nota: '🎶 ♪ ♫ ♩',
  pad: '🎹 🟥 👆 🔴 🌧 🤝',
  yazi: '✍ 🎼 🔢',
  yaz: '✏',
  ciz: '🎨 🖌 🏔 ⛰ 📈 📉',
  ritim: '🥁 👏 🙌 🦶',
  kur: '🧩 🪜 🚂 🚃 🗼 🎲',
  sahne: '🎭 🎬',
  yukari: '▲ ↑',
  asagi: '▼ ↓',
  elmas: '◆',
  daire: '●',
}

function keysByEntry(table: Partial<Record<IkonKey, string>>): ReadonlyMap<string, IkonKey> {
  return new Map(
    Object.entries(table).flatMap(([key, entries]) =>
      entries.split(' ').map((entry) => [entry, key as IkonKey]),
    ),
  )
}

/** Leaves out what only chooses how an emoji is drawn or joined. */
function plainGlyph(glyph: string): string {
  return glyph.replace(/\u{fe0e}|\u{fe0f}|\u{200d}/gu, '')
}

export const SAHNE_IKON = keysByEntry(kindsByIcon)
const emojiIcons = keysByEntry(glyphsByIcon)

/** The icon for an older glyph; where it says nothing, the one for the kind of step or game. */
export function iconKeyFor(glyph: string | null | undefined, kind: string): IkonKey {
  return emojiIcons.get(plainGlyph(glyph ?? '')) ?? SAHNE_IKON.get(kind) ?? 'nota'
}
