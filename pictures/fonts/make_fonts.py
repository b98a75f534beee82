#!/usr/bin/python3
"""Makes the program's own fonts out of Roboto and Roboto Condensed.

    make_fonts.py ROBOTO_FOLDER OUTPUT_FOLDER

Every widget asks for these families by name and by pixel size, so each file holds one face whose em is chosen
such that it looks right at that size.
"""
import sys
from pathlib import Path
from typing import NamedTuple

from fontTools import subset
from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

from signs import draw_signs


class Face(NamedTuple):
    family: str
    source: str
    pixel_size: int  # what the program asks for
    em: float  # what it gets: the pixels of the source's em at that size
    one_width: bool = False


FACES = [
    Face("CORDA KV font 7 Reg", "RobotoCondensed-Regular", 7, 9),
    Face("CORDA KV font 7 Bold", "RobotoCondensed-Medium", 7, 9),
    Face("CORDA KV font 7 Mono", "RobotoCondensed-Regular", 7, 9, one_width=True),
    Face("CORDA KV font 8", "RobotoCondensed-Medium", 8, 9.5),
    Face("CORDA KV font 10", "Roboto-Medium", 10, 10),
    Face("CORDA KV font Rogan 8", "RobotoCondensed-Regular", 8, 9.5),
]

# Fields are 10 px high. Whole pixels keep the baseline on a device pixel at every scale.
ASCENT, DESCENT = 8, 2
TRACKING = 0.1  # px between letters, which are small and light on dark

LATIN = [*range(0x20, 0x7F), *range(0xA0, 0x180), *range(0x2010, 0x2027), 0x2039, 0x203A, 0x20AC, 0x2212, 0x221E]

COPYRIGHT, FAMILY, STYLE, IDENTIFIER, FULL_NAME, VERSION, POSTSCRIPT_NAME = range(7)
DESCRIPTION, LICENCE, LICENCE_ADDRESS = 10, 13, 14


def keep_latin(font):
    """Leaves out the ligatures too: "fi" and "fl" would take the code points of two signs."""
    options = subset.Options(layout_features=["kern"], hinting=False, name_IDs="*", notdef_outline=True)
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=LATIN)
    subsetter.subset(font)


def give_one_width(font):
    """Narrow characters stand in the middle of their cell, wide ones are condensed to fit it."""
    cell = font["hmtx"][font.getBestCmap()[ord("0")]][0]
    glyphs = font.getGlyphSet()
    outlines = {}
    for name in font.getGlyphOrder():
        width = glyphs[name].width
        scale = min(1, cell / width) if width else 1
        recording = DecomposingRecordingPen(glyphs)
        glyphs[name].draw(recording)
        pen = TTGlyphPen(None)
        recording.replay(TransformPen(pen, (scale, 0, 0, 1, (cell - width * scale) / 2, 0)))
        outlines[name] = pen.glyph()
    for name, outline in outlines.items():
        font["glyf"][name] = outline
        outline.recalcBounds(font["glyf"])
        font["hmtx"][name] = (cell, getattr(outline, "xMin", 0))
    font["post"].isFixedPitch = 1
    del font["GPOS"]


def set_measures(font, face):
    pixel = round(font["head"].unitsPerEm / face.em)
    font["head"].unitsPerEm = pixel * face.pixel_size
    for name, (advance, bearing) in font["hmtx"].metrics.items():
        font["hmtx"][name] = (advance + round(TRACKING * pixel), bearing)

    lines, os2 = font["hhea"], font["OS/2"]
    lines.ascent = os2.sTypoAscender = os2.usWinAscent = ASCENT * pixel
    lines.descent = os2.sTypoDescender = -DESCENT * pixel
    os2.usWinDescent = DESCENT * pixel
    lines.lineGap = os2.sTypoLineGap = 0


def set_names(font, face):
    """The licence asks to keep its notices and to say what was changed; the old names must go."""
    names = font["name"]
    original = names.getDebugName(FULL_NAME)
    names.names = [n for n in names.names if n.nameID in (COPYRIGHT, VERSION, LICENCE, LICENCE_ADDRESS)]
    for name_id, text in {
        FAMILY: face.family,
        STYLE: "Regular",
        IDENTIFIER: face.family,
        FULL_NAME: face.family,
        POSTSCRIPT_NAME: face.family.replace(" ", ""),
        DESCRIPTION: f"Changed from {original}: other names, measures and widths, fewer characters, own signs.",
    }.items():
        names.setName(text, name_id, 3, 1, 0x409)

    # One family is one face, whatever weight its name speaks of: nothing may be thickened on top.
    font["OS/2"].usWeightClass = 400
    font["OS/2"].fsSelection = 1 << 6
    font["head"].macStyle = 0


def make(face, source_folder, output_folder):
    source = next(source_folder.rglob(face.source + ".ttf"))
    font = TTFont(source, recalcTimestamp=False)
    keep_latin(font)
    draw_signs(font)
    if face.one_width:
        give_one_width(font)
    set_measures(font, face)
    set_names(font, face)
    font.save(output_folder / (face.family.replace(" ", "_") + ".ttf"))


if __name__ == "__main__":
    for each in FACES:
        make(each, Path(sys.argv[1]), Path(sys.argv[2]))
