"""The signs in the texts that neither of the fonts has, drawn for both."""

from math import cos, pi, sin

from fontTools.fontBuilder import FontBuilder
from fontTools.ttLib.tables._g_l_y_f import Glyph

from fredoka import glyph_from
from outlines import line, polygon, stroke

# Seconds since 1904, as fonts count them
DATE = 3_786_825_600
THICKNESS = 92
THIN = 64


def bow(centre, radius, start, end, parts=10):
    angles = [start + (end - start) * index / parts for index in range(parts + 1)]
    return [(centre[0] + radius * cos(a * pi), centre[1] + radius * sin(a * pi)) for a in angles]


def arrow():
    head = stroke([(500, 550), (710, 350), (500, 150)], THICKNESS)
    return line((90, 350), (710, 350), THICKNESS).joined(head)


def play():
    corners = [(150, 620), (620, 350), (150, 80)]
    return polygon(corners).joined(stroke([*corners, corners[0]], THICKNESS))


def sharp():
    uprights = line((230, 20), (230, 690), THIN).joined(line((400, 60), (400, 730), THIN))
    bars = line((110, 210), (520, 300), THICKNESS).joined(line((110, 440), (520, 530), THICKNESS))
    return uprights.joined(bars)


def flat():
    belly = [(130, 380), (200, 440), (290, 440), (345, 370), (320, 260), (240, 140), (130, 40)]
    return line((130, 740), (130, 40), THIN).joined(stroke(belly, THIN + 10))


def microphone():
    head = line((360, 610), (360, 440), 250)
    holder = stroke(bow((360, 440), 205, 1, 2), THIN)
    foot = line((360, 235), (360, 70), THIN).joined(line((230, 50), (490, 50), THIN))
    return head.joined(holder).joined(foot)


SIGNS = {
    'arrow': ('→', 800, arrow),
    'play': ('▶', 740, play),
    'sharp': ('♯', 630, sharp),
    'flat': ('♭', 440, flat),
    'check': ('✓', 780, lambda: stroke([(90, 330), (300, 120), (690, 600)], THICKNESS)),
    'cross': (
        '✕',
        720,
        lambda: line((120, 590), (600, 110), THICKNESS).joined(
            line((120, 110), (600, 590), THICKNESS)
        ),
    ),
    'microphone': ('🎤', 720, microphone),
}


def build(target):
    names = ['.notdef', *SIGNS]
    font = FontBuilder(1000)
    font.setupGlyphOrder(names)
    font.setupCharacterMap({ord(sign): name for name, (sign, _, _) in SIGNS.items()})
    font.setupGlyf({'.notdef': Glyph()})
    glyf = font.font['glyf']
    for name, (_, _, draw) in SIGNS.items():
        glyf.glyphs[name] = glyph_from(draw(), glyf)
    glyf.glyphOrder = names
    advances = {name: (width, glyf.glyphs[name].xMin) for name, (_, width, _) in SIGNS.items()}
    font.setupHorizontalMetrics({'.notdef': (500, 0), **advances})
    font.setupHorizontalHeader(ascent=950, descent=-250)
    font.setupNameTable({'familyName': 'Ravelo Signs', 'styleName': 'Regular'})
    font.setupOS2(sTypoAscender=950, sTypoDescender=-250, usWinAscent=950, usWinDescent=250)
    font.setupPost()
    # The same file every time, so that only a changed drawing changes it
    font.updateHead(created=DATE, modified=DATE)
    font.font.recalcTimestamp = False
    font.font.flavor = 'woff2'
    font.save(target)
