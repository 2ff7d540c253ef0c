"""Cuts the typefaces for the names and texts of all the world out of Noto Sans, from Debian's fonts-noto-core and fonts-noto-cjk."""
import io
from pathlib import Path

from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont

NOTO = Path('/usr/share/fonts')
SIMPLIFIED = 2                      # which of the collection's fonts draws the Han
# Alphabets whose letters join, move or stack: they keep the rules for that.
WRITTEN = ('Arabic Armenian Bengali Devanagari Ethiopic Georgian Gujarati Gurmukhi Hebrew Kannada Khmer Lao Malayalam '
           'Myanmar Sinhala Tamil Telugu Thai').split()
# The everyday letters of each country, as its own old standard lists them.
STANDARDS = {'gb2312': (0xB0, 0xF7), 'big5': (0xA4, 0xC6), 'euc_jp': (0xA1, 0xCF), 'euc_kr': (0xA1, 0xC8)}
WIDE = [*range(0x3000, 0x3100), *range(0xFF01, 0xFFF0)]     # kana and the marks between Han


def common_letters():
    found = set(WIDE)
    for name, (first, last) in STANDARDS.items():
        for lead in range(first, last + 1):
            for trail in range(0x40, 0xFF):
                try: letter = bytes([lead, trail]).decode(name)
                except UnicodeDecodeError: continue
                if ord(letter) >= 0x3000: found.add(ord(letter))
    return found


def cut(font, letters, keeps_rules):
    options = Options(hinting=False, notdef_outline=True, name_IDs=[0, 1, 2, 13, 14], layout_features=['*'] if keeps_rules else [])
    if not keeps_rules: options.drop_tables += ['GSUB', 'GPOS', 'GDEF', 'BASE', 'vhea', 'vmtx', 'VORG']
    subsetter = Subsetter(options)
    subsetter.populate(unicodes=letters)
    subsetter.subset(font)
    return font


def open_source(name):
    if name == 'Han': return TTFont(NOTO / 'opentype/noto/NotoSansCJK-Bold.ttc', fontNumber=SIMPLIFIED, recalcTimestamp=False)
    return TTFont(NOTO / f'truetype/noto/NotoSans{name}-Bold.ttf', recalcTimestamp=False)


def make(name, folder):
    folder.mkdir(parents=True, exist_ok=True)
    font = open_source(name)
    letters = common_letters() if name == 'Han' else {letter for letter in font.getBestCmap() if letter >= 0x530}  # Inter has the others
    cut(font, letters, keeps_rules=name != 'Han')
    data = io.BytesIO()
    font.save(data)
    (folder / f'{name}.ttf').write_bytes(data.getvalue())
    return f'{len(font.getBestCmap())} letters, {len(data.getvalue()) // 1024} KB'


ALL = ['Han', *WRITTEN]
