#!/usr/bin/python3
"""Cuts the fonts down to what the texts use, and adds what they lack: npm run fonts

Names the letters that no font has.
"""

import sys
from pathlib import Path

try:
    import brotli  # noqa: F401 (fontTools reads and writes woff2 with it)
    from fontTools import subset
    from fontTools.ttLib import TTFont
except ImportError as missing:
    raise SystemExit(
        f'{missing}: "npm run fonts" needs the Python packages fonttools and brotli, '
        'which Debian calls python3-fonttools and python3-brotli.'
    ) from None

sys.dont_write_bytecode = True
import fredoka  # noqa: E402
import signs  # noqa: E402

here = Path(__file__).resolve().parent
root = here.parent.parent
published = root / 'public/fonts'
# Symbols of the lesson packs are shown as icons; they need no letters.
text_files = [
    *root.glob('src/i18n/texts/*.json'),
    *root.glob('packages/theory/src/tables/*.ts'),
    root / 'src/licenses.generated.ts',
]


def letters_of(font):
    return {chr(code) for code in TTFont(font).getBestCmap()}


def cut(source, target, letters):
    options = subset.Options(flavor='woff2', layout_features=['kern', 'mark', 'mkmk', 'ccmp'])
    font = subset.load_font(source, options)
    subsetter = subset.Subsetter(options)
    subsetter.populate(text=''.join(letters))
    subsetter.subset(font)
    subset.save_font(font, target, options)


used = {letter for file in text_files for letter in file.read_text('utf-8') if letter > ' '}
fredoka.build(published / 'fredoka-latin.woff2', published / 'fredoka-turkish.woff2')
signs.build(published / 'signs.woff2')
drawn = letters_of(published / 'signs.woff2')
for weight in (400, 700):
    known = letters_of(published / f'andika-latin-{weight}.woff2')
    extended = here / f'sources/andika-latin-ext-{weight}.woff2'
    cut(extended, published / f'andika-turkish-{weight}.woff2', used - known - drawn)
    known |= letters_of(published / f'andika-turkish-{weight}.woff2') | drawn
    if used - known:
        raise SystemExit(f'No font has: {" ".join(sorted(used - known))}')
