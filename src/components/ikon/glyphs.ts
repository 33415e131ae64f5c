import type { IkonKey } from './ikonlar'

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

const emojiIcons = new Map(
  Object.entries(glyphsByIcon).flatMap(([key, glyphs]) =>
    glyphs.split(' ').map((glyph) => [glyph, key as IkonKey]),
  ),
)

/** Leaves out what only chooses how an emoji is drawn or joined. */
function plainGlyph(glyph: string): string {
  return glyph.replace(/\u{fe0e}|\u{fe0f}|\u{200d}/gu, '')
}

/** The icon for an older glyph, where it says something. */
export function iconForGlyph(glyph: string | null | undefined): IkonKey | undefined {
  return emojiIcons.get(plainGlyph(glyph ?? ''))
}
