"""The Turkish letters that the packaged Fredoka lacks, composed from its own outlines.

They keep its weight axis: every letter is built at the lightest and at the boldest weight, and the
difference between the two becomes the letter's variation.
"""

from math import cos, radians, sin

from fontTools import subset
from fontTools.ttLib import TTFont
from fontTools.ttLib.tables._g_l_y_f import Glyph, GlyphCoordinates
from fontTools.ttLib.tables.ttProgram import Program
from fontTools.ttLib.tables.TupleVariation import TupleVariation
from fontTools.varLib import instancer

from outlines import Outline, arc, closed

WEIGHTS = (300, 700)
UNUSED_TABLES = ('HVAR', 'GPOS', 'GSUB', 'GDEF', 'prep', 'gasp')


def outline_of(font, name):
    points, ends, flags = font['glyf'][name].getCoordinates(font['glyf'])
    return Outline([tuple(point) for point in points], list(ends), [flag & 1 for flag in flags])


def with_cedilla(font, base, donor):
    """Takes the cedilla of ç for ş."""
    letter, given, plain = (outline_of(font, name) for name in (base, donor, donor[0]))
    cedilla = given.contours()[-1]
    return letter.joined(
        cedilla.moved(letter.middle - plain.middle, letter.bottom - plain.bottom)
    )


def breve(middle, bottom, radius, thickness):
    """A bow that is open at its top, with round ends."""
    start, end = 203, 337
    centre = (middle, bottom + radius)
    spine = radius - thickness / 2

    def tip(angle):
        return centre[0] + spine * cos(radians(angle)), centre[1] + spine * sin(radians(angle))

    return closed(
        arc(centre, radius, end, start, 6),
        arc(tip(start), thickness / 2, start, start - 180, 4),
        arc(centre, radius - thickness, start, end, 6),
        arc(tip(end), thickness / 2, end + 180, end, 4),
    )


def with_breve(font, base, dotted, radius):
    letter = outline_of(font, base)
    macron = outline_of(font, 'macron')
    thickness = macron.top - macron.bottom
    dots = outline_of(font, 'uni0308')
    bottom = outline_of(font, dotted).top - dots.top + dots.bottom - 8
    return letter.joined(breve(letter.middle, bottom, radius + thickness * 0.35, thickness * 1.05))


def with_dot(font):
    letter = outline_of(font, 'I')
    dot = max(outline_of(font, 'i').contours(), key=lambda contour: contour.bottom)
    bottom = max(contour.bottom for contour in outline_of(font, 'Idieresis').contours())
    return letter.joined(dot.moved(letter.middle - dot.middle, bottom - dot.bottom))


LETTERS = {
    'scedilla': ('ş', 's', lambda font: with_cedilla(font, 's', 'ccedilla')),
    'Scedilla': ('Ş', 'S', lambda font: with_cedilla(font, 'S', 'Ccedilla')),
    'gbreve': ('ğ', 'g', lambda font: with_breve(font, 'g', 'udieresis', 105)),
    'Gbreve': ('Ğ', 'G', lambda font: with_breve(font, 'G', 'Udieresis', 118)),
    'Idotaccent': ('İ', 'I', with_dot),
}


def glyph_from(outline, glyf):
    glyph = Glyph()
    glyph.numberOfContours = len(outline.ends)
    glyph.endPtsOfContours = outline.ends
    glyph.coordinates = GlyphCoordinates([(round(x), round(y)) for x, y in outline.points])
    glyph.flags = bytearray(outline.on_curve)
    glyph.program = Program()
    glyph.program.fromBytecode(b'')
    glyph.recalcBounds(glyf)
    return glyph


def difference(light, bold, wider):
    """How the points move from the lightest to the boldest weight, then the advance's own points."""
    moves = [
        (round(x2) - round(x1), round(y2) - round(y1))
        for (x1, y1), (x2, y2) in zip(light.points, bold.points)
    ]
    return moves + [(0, 0), (wider, 0), (0, 0), (0, 0)]


def build(source, target):
    light, bold = (
        instancer.instantiateVariableFont(
            TTFont(source),
            {'wght': weight},
            overlap=instancer.OverlapMode.KEEP_AND_DONT_SET_FLAGS,
        )
        for weight in WEIGHTS
    )
    bases = [ord(base) for _, base, _ in LETTERS.values()]

    font = TTFont(source, recalcTimestamp=False)
    options = subset.Options(layout_features=[], notdef_outline=True, name_IDs=['*'])
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=bases)
    subsetter.subset(font)
    for table in UNUSED_TABLES:
        if table in font:
            del font[table]

    order = font.getGlyphOrder() + list(LETTERS)
    font.setGlyphOrder(order)
    glyf, characters = font['glyf'], [table.cmap for table in font['cmap'].tables]
    for name, (letter, base, compose) in LETTERS.items():
        thin, thick = compose(light), compose(bold)
        advance, wide_advance = (weight['hmtx'][base][0] for weight in (light, bold))
        glyf.glyphs[name] = glyph_from(thin, glyf)
        font['hmtx'][name] = (advance, glyf.glyphs[name].xMin)
        font['gvar'].variations[name] = [
            TupleVariation(
                {'wght': (0.0, 1.0, 1.0)}, difference(thin, thick, wide_advance - advance)
            )
        ]
        for table in characters:
            table[ord(letter)] = name
    glyf.glyphOrder = order
    for table in characters:
        for base in bases:
            table.pop(base, None)
    font.flavor = 'woff2'
    font.save(target)
