"""Makes the two display typefaces from their letters."""
import math
import unicodedata
from dataclasses import dataclass, replace

import pyclipper
from fontTools.feaLib.builder import addOpenTypeFeaturesFromString
from fontTools.fontBuilder import FontBuilder
from fontTools.pens.ttGlyphPen import TTGlyphPen

from letters import DEPTH, DRAW
from pen import Pen


@dataclass
class Face:
    """All lengths in thousandths of the type size."""
    name: str
    stem: float          # thickness of uprights
    bar: float           # of level strokes
    width: float         # of an H
    space: float         # between two uprights
    slant: float         # degrees
    cut: float           # size of the cut corners
    round: float         # of the round ones
    height: float = 708  # of capitals: whole pixels at the sizes 24, 48 and 72
    small: float = 540   # of small letters


FACES = [
    Face("Display", stem=156, bar=122, width=414, space=74, slant=10, cut=110, round=158),
    Face("Caption", stem=128, bar=102, width=384, space=98, slant=0, cut=92, round=136),
]
UNITS = 2                                       # font units for each thousandth
STEP = 20
LEVELS = range(-200, 940, STEP)                 # where the white between letters is measured
TIGHT = ".,…'’+−-–×/#"                          # marks that move close to the letters beside them
JOINED = {"Ĳ": "IJ", "ĳ": "ij", "ŉ": "’n", "Ŀ": "L·", "ŀ": "l·", "ď": "d’", "ť": "t’", "ľ": "l’", "Ľ": "L’"}
COMMAS = "ĢĶķĻļŅņŖŗ"                            # Unicode calls their comma a cedilla


class FacePen(Pen):
    """The corners of the game's plates: top right and bottom left are cut, the others round."""

    def __init__(self, face):
        super().__init__(face.stem, face.bar)
        self.face = face

    def corner(self, sx, sy, y, cut, *round):
        waist = sy < 0 and min(abs(y), abs(y - DEPTH)) > self.bar * 1.1     # the lower left of an upper bowl
        return (cut, cut, True) if sx * sy > 0 and not waist else (*round, False)

    def outer(self, sx, sy, y):
        return self.corner(sx, sy, y, self.face.cut, self.face.round, self.face.round)

    def inner(self, sx, sy, y):
        return self.corner(sx, sy, y, self.face.cut * 0.40, self.face.round * 0.34, self.face.round * 0.45)


@dataclass
class Glyph:
    outlines: list
    start: float = 0     # where the letter's place begins and ends
    end: float = 0
    base: str = ""       # the letter whose kerning it shares
    slack: tuple = (0, 0)  # room at either side only for the sake of even digits

    def __post_init__(self):
        """How far it reaches to the left and right at each level, or None."""
        self.spans = [None] * len(LEVELS)
        for path in self.outlines:
            for (x0, y0), (x1, y1) in zip(path, path[1:] + path[:1]):
                if y0 > y1: x0, y0, x1, y1 = x1, y1, x0, y0
                for i, y in enumerate(LEVELS):
                    if y0 <= y + STEP / 2 < y1:
                        x = x0 + (x1 - x0) * (y + STEP / 2 - y0) / (y1 - y0)
                        low, high = self.spans[i] or (x, x)
                        self.spans[i] = min(x, low), max(x, high)

    def at(self, y):
        return self.spans[int(y - LEVELS[0]) // STEP]

    def moved(self, dx, dy=0):
        return [[(x + dx, y + dy) for x, y in path] for path in self.outlines]


def united(outlines):
    """One outline around everything that overlaps, holes turning the other way."""
    if not outlines: return []
    clipper = pyclipper.Pyclipper()
    clipper.AddPaths([[(round(x * 64), round(y * 64)) for x, y in path] for path in outlines], pyclipper.PT_SUBJECT, True)
    paths = clipper.Execute(pyclipper.CT_UNION, pyclipper.PFT_NONZERO, pyclipper.PFT_NONZERO)
    return [[(x / 64, y / 64) for x, y in path] for path in pyclipper.CleanPolygons(paths, 40)]


def spaced(name, glyph, face):
    """Open sides move closer to their neighbours: the white between letters counts, not the distance."""
    left, right = min(s[0] for s in glyph.spans if s), max(s[1] for s in glyph.spans if s)
    if unicodedata.combining(name): return glyph
    if name.isdigit():
        rest = face.width * 0.98 + face.space * 0.86 - right + left
        return replace(glyph, start=left - rest / 2, end=right + rest / 2, base=name, slack=(rest / 2 - face.space * 0.4,) * 2)
    levels = [s for s, y in zip(glyph.spans, LEVELS) if 0 <= y < (face.small if name.islower() else face.height)]
    def side(edge, i):
        white = sum(min(90, abs(s[i] - edge)) if s else 90 for s in levels) / len(levels)
        return max(face.space / 2 - 0.42 * white, face.space * (0.12 if name.isalnum() else 0.7 if name in ":;" else 0.45))
    return replace(glyph, start=left - side(left, 0), end=right + side(right, 1), base=name)


def composed(char, glyphs, face):
    """A letter with its mark, or two letters in one."""
    if char in JOINED:
        one, two = (glyphs[c] for c in JOINED[char])
        shift = one.end - two.start - (face.space * 0.8 if JOINED[char][1] in "’·" else 0)
        if char == "Ľ": shift -= face.width * 0.36
        return Glyph(one.outlines + two.moved(shift), one.start, two.end + shift, char)
    letter, mark = unicodedata.normalize("NFD", char)
    if char in COMMAS: mark = "\u0326"
    if char == "ģ": mark = "\u0312"
    below = mark in "\u0326\u0327\u0328"
    base = glyphs[{"i": "ı", "j": "ȷ"}.get(letter, letter) if not below else letter]
    top = face.height if letter.isupper() or letter in "hl" else face.small
    left, right = base.at(face.bar / 2 if below else top - face.bar / 2)
    x = right - face.stem * 0.5 if mark == "\u0328" else (left + right) / 2
    if below: return Glyph(base.outlines + glyphs[mark].moved(x), base.start, base.end, base.base)
    half = max(s[1] for s in glyphs[mark].spans if s) + face.space * 0.2    # wide marks on narrow letters need room
    return Glyph(base.outlines + glyphs[mark].moved(x, top + 38), min(base.start, x - half), max(base.end, x + half), base.base)


def kerning(glyphs, face):
    """Pairs whose white differs from that between two uprights."""
    def reach(glyph):                           # what juts out counts a little above and below too
        left = [s[0] - glyph.start - glyph.slack[0] if s else 999 for s in glyph.spans]
        right = [glyph.end - s[1] - glyph.slack[1] if s else 999 for s in glyph.spans]
        return [[min(side[max(i - 2, 0):i + 3]) for i in range(len(side))] for side in (left, right)]
    sides = {name: reach(glyph) for name, glyph in glyphs.items() if glyph.base == name}
    for one in sides:
        for two in sides:
            marks = [c for c in (one, two) if not c.isalnum()]
            if len(marks) == 2 or any(c not in TIGHT for c in marks) or one.islower() and two.isupper(): continue
            if (one + two).isdigit() and "1" not in (one, two): continue
            height = face.small if one.islower() or two.islower() else face.height
            gaps = [a + b for a, b in zip(sides[one][1], sides[two][0])]
            white = [min(gap, face.space + 100) for gap, y in zip(gaps, LEVELS) if 0 <= y < height]
            value = (face.space * 1.22 - sum(white) / len(white)) * 0.7
            value = max(value, face.space * 0.72 - min(gaps)) if value < 0 else min(value, 12)
            value -= glyphs[one].slack[1] + glyphs[two].slack[0]
            if abs(value) >= 6: yield one, two, round(value * UNITS)


def build(face, folder):
    glyphs = {}
    for name, draw in DRAW.items():
        pen = FacePen(face)
        draw(pen, face.height, face.small, face.stem, face.bar, face.width)
        glyphs[name] = spaced(name, Glyph(pen.outlines), face)
    for char in map(chr, range(0xC0, 0x180)):
        if char not in glyphs: glyphs[char] = composed(char, glyphs, face)
    glyphs = {name: glyph for name, glyph in glyphs.items() if not unicodedata.combining(name)}

    lean = math.tan(math.radians(face.slant))
    names = {name: f"u{ord(name):04X}" for name in glyphs}
    drawn, widths = {}, {}
    def add(name, glyph):
        pen = TTGlyphPen(None)
        for path in united(glyph.outlines):
            points = [(round((x - glyph.start + (y - face.height / 2) * lean) * UNITS), round(y * UNITS)) for x, y in reversed(path)]
            pen.moveTo(points[0])
            for point in points[1:]: pen.lineTo(point)
            pen.closePath()
        drawn[name] = pen.glyph()
        drawn[name].recalcBounds(None)
        widths[name] = round((glyph.end - glyph.start) * UNITS), getattr(drawn[name], "xMin", 0)
    add(".notdef", Glyph([[(0, 0), (face.width, 0), (face.width, face.height), (0, face.height)]], -30, face.width + 30))
    add("space", Glyph([], 0, face.width * 0.42))
    for name, glyph in glyphs.items(): add(names[name], glyph)

    font = FontBuilder(1000 * UNITS, isTTF=True)
    font.setupGlyphOrder(list(drawn))
    font.setupCharacterMap({32: "space", 160: "space"} | {ord(name): key for name, key in names.items()})
    font.setupGlyf(drawn)
    font.setupHorizontalMetrics(widths)
    font.setupHorizontalHeader(ascent=960 * UNITS, descent=-240 * UNITS)
    font.setupNameTable({"familyName": "Game " + face.name, "styleName": "Regular"})
    font.setupOS2(sTypoAscender=960 * UNITS, sTypoDescender=-240 * UNITS, usWinAscent=960 * UNITS, usWinDescent=240 * UNITS,
                  sCapHeight=round(face.height * UNITS), sxHeight=round(face.small * UNITS))
    font.setupPost(italicAngle=-face.slant)
    pairs = list(kerning(glyphs, face))
    group = lambda base: "[" + " ".join(names[name] for name, glyph in glyphs.items() if glyph.base == base) + "]"
    groups = {base: group(base) for base in {name for pair in pairs for name in pair[:2]}}
    rules = "".join(f"pos {groups[one]} {groups[two]} {value};\n" for one, two, value in pairs)
    rules += f"pos space {names['1']} {-round(glyphs['1'].slack[0] * UNITS)};\n"
    addOpenTypeFeaturesFromString(font.font, f"feature kern {{\n{rules}}} kern;")
    font.font.recalcTimestamp = False           # the same letters give the same file
    font.updateHead(created=3_850_000_000, modified=3_850_000_000)
    font.save(f"{folder}/{face.name}.ttf")
    return f"{len(drawn)} letters, {len(pairs)} pairs"


ALL = {face.name: face for face in FACES}


def make(name, folder):
    folder.mkdir(parents=True, exist_ok=True)
    return build(ALL[name], folder)
