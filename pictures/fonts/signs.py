"""The signs that parameter texts are written with, drawn for a font whose capitals are 1456 units high."""
from math import cos, pi, sin

from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen

STEM = 170
NOTE_WIDTH = 950


def polygon(pen, *points):
    pen.moveTo(points[0])
    for point in points[1:]:
        pen.lineTo(point)
    pen.closePath()


def ellipse(pen, centre, radius_x, radius_y, tilt=0.0, hole=False):
    corners = []
    for i in range(8):
        angle = (i if hole else -i) * pi / 4
        x, y = radius_x * cos(angle) / cos(pi / 8), radius_y * sin(angle) / cos(pi / 8)
        corners.append((centre[0] + x * cos(tilt) - y * sin(tilt), centre[1] + x * sin(tilt) + y * cos(tilt)))
    pen.qCurveTo(*corners, None)
    pen.closePath()


def note(pen, hollow=False, stem=True, flags=0):
    head = (330, 220)
    ellipse(pen, head, 310, 215, tilt=0.35)
    if hollow:
        ellipse(pen, head, 200, 95, tilt=0.6, hole=True)
    right = 630
    if stem:
        polygon(pen, (right - STEM, 260), (right - STEM, 1600), (right, 1600), (right, 260))
    for flag in range(flags):
        top = 1600 - 350 * flag
        polygon(pen, (right - STEM, top), (right, top), (right + 290, top - 260), (right + 290, top - 470),
                (right - STEM, top - 190))


def arrow(pen):
    polygon(pen, (70, 630), (70, 810), (560, 810), (560, 630))
    polygon(pen, (480, 360), (480, 1080), (960, 720))


def add_glyph(font, name, width, draw):
    pen = TTGlyphPen(None)
    draw(pen)
    glyph = pen.glyph()
    font.setGlyphOrder([*font.getGlyphOrder(), name])
    font["glyf"].glyphs[name] = glyph
    font["glyf"].glyphOrder = font.getGlyphOrder()
    glyph.recalcBounds(font["glyf"])
    font["hmtx"][name] = (round(width), glyph.xMin)


def draw_signs(font):
    characters = font.getBestCmap()
    glyphs = font.getGlyphSet()

    def width(character):
        return glyphs[characters[ord(character)]].width

    def copy(character, scale, shift=0):
        return lambda pen: glyphs[characters[ord(character)]].draw(TransformPen(pen, (scale, 0, 0, 1, shift, 0)))

    # Behind its note, a list of note lengths goes on with " 120", "' 80" or, for the shortest, "  60". These widths
    # put the figures in a column; only "'160" and "'320", which have no space, stand further right.
    figure, space = width("0"), width(" ")
    add_glyph(font, "note1", NOTE_WIDTH, lambda pen: note(pen, hollow=True, stem=False))
    add_glyph(font, "note2", NOTE_WIDTH, lambda pen: note(pen, hollow=True))
    add_glyph(font, "note4", NOTE_WIDTH, note)
    add_glyph(font, "note8", NOTE_WIDTH, lambda pen: note(pen, flags=1))
    add_glyph(font, "note16", NOTE_WIDTH, lambda pen: note(pen, flags=2))
    add_glyph(font, "note32", NOTE_WIDTH + figure - space, lambda pen: note(pen, flags=3))
    add_glyph(font, "triplet", figure, copy("³", 1))
    add_glyph(font, "arrow", 1030, arrow)
    add_glyph(font, "endless", 0.72 * width("∞"), copy("∞", 0.72))

    signs = {
        0x00C5: "note1",
        0x00C7: "note2",
        0x00C9: "note4",
        0x00D1: "note8",
        0x00D6: "note16",
        0x00DC: "note32",
        0x00E1: "triplet",
        0x00BA: "arrow",
        0xFB01: characters[ord("°")],
        0xFB02: characters[ord("…")],
        0x2020: "endless",
        ord("@"): "endless",
    }
    for table in font["cmap"].tables:
        table.cmap.update(signs)
