"""Money in five sizes, from a few notes to a crate that doesn't close: dollars, gears, and both together."""
import numpy as np
import awards
from shapes import AMBER, INK, PAPER, Picture, both as both_of, box, disc, gear, line, moved, polygon, without

NOTE, NOTE_SIGN, COG, WOOD, WOOD_DARK = (255, 203, 69), (168, 106, 20), (82, 219, 242), (190, 128, 74), (120, 76, 42)
HALF, DEEP, RISE = 0.34, 0.13, 0.085  # of a note that lies on a table


def note(p, x, y, size):
    """Lies flat, its long side towards us."""
    half, deep = HALF * size, DEEP * size
    p.plate(NOTE, polygon((x - half, y), (x, y - deep), (x + half, y), (x, y + deep)), edge=0.026, thick=0.05)
    p.flat(NOTE_SIGN, lambda px, py: ((px - x) / 0.11) ** 2 + ((py - y) / 0.045) ** 2 < size ** 2)


def pile(p, x, y, count, size=1.0):
    for k in range(count): note(p, x, y + k * RISE, size)
    if count > 3:  # a paper band round it
        top = y + (count - 1) * RISE
        p.flat(PAPER, polygon(*[(x - left * size, height - down * size) for left, height, down in ((0.2, y, 0.06), (0.1, y, 0.1), (0.1, top, 0.1), (0.2, top, 0.06))]))


def cog(p, x, y, size=0.25):
    p.plate(COG, moved(without(gear(8, 1.0, 0.76), disc(0, 0, 0.34)), x, y, size), edge=0.03, thick=0.04)


def crate(p, top=-0.18):
    p.plate(WOOD, box(-0.86, -0.8, 0.86, top), thick=0.05)
    for y in np.linspace(-0.8, top, 4)[1:3]: p.flat(WOOD_DARK, box(-0.86, y - 0.012, 0.86, y + 0.012))
    for x in (-0.72, 0.72): p.plate([c * 0.85 for c in WOOD], box(x - 0.09, -0.8, x + 0.09, top), edge=0.02, thick=0.01)
    p.plate(AMBER, disc(0, (top - 0.8) / 2, 0.17), edge=0.03, thick=0.02)
    p.flat(INK, line(-0.07, (top - 0.8) / 2, 0.07, (top - 0.8) / 2, 0.05))


PILES = ([(0, -0.1, 2, 2.3)], [(0, -0.24, 6, 1.9)], [(0.4, 0.02, 5, 1.3), (-0.36, -0.4, 7, 1.3)], [(0, 0.16, 7), (-0.46, -0.16, 6), (0.46, -0.16, 8), (0, -0.5, 5)],
         [(-0.42, 0.1, 6), (0.42, 0.1, 5), (0, 0.04, 9), (-0.48, -0.1, 5), (0.48, -0.1, 6), (0, -0.2, 6)])
COGS = ([(0, 0, 0.5)], [(-0.34, -0.2, 0.38), (0.36, -0.24, 0.36), (0.02, 0.3, 0.38)],
        [(-0.5, -0.4, 0.32), (0.5, -0.4, 0.32), (0, -0.42, 0.34), (-0.26, 0.08, 0.32), (0.28, 0.06, 0.32), (0, 0.5, 0.3)],
        [(-0.62, -0.5, 0.28), (-0.2, -0.52, 0.28), (0.22, -0.52, 0.28), (0.64, -0.5, 0.28), (-0.42, -0.1, 0.28), (0, -0.1, 0.3), (0.42, -0.1, 0.28), (-0.2, 0.3, 0.28), (0.22, 0.3, 0.28), (0, 0.66, 0.26)],
        [(-0.6, 0, 0.27), (0.6, 0, 0.27), (-0.2, 0.04, 0.28), (0.22, 0.04, 0.28), (-0.4, 0.36, 0.27), (0.02, 0.4, 0.29), (0.42, 0.36, 0.27), (-0.18, 0.68, 0.25), (0.22, 0.68, 0.25)])


def dollars(size):
    p = Picture()
    for x, y, *rest in PILES[size - 1]: pile(p, x, y + (0.08 if size == 5 else 0), *rest)
    if size == 5: crate(p)
    return p


def gears(size):
    p = Picture()
    for x, y, scale in reversed(COGS[size - 1]): cog(p, x, y, scale)
    if size == 5: crate(p)
    return p


def both(size):
    """Gears lean on the notes."""
    p = Picture()
    for x, y, *rest in PILES[size - 1]: pile(p, x * 0.9, y + (0.08 if size == 5 else 0.1), *rest)
    if size == 5: crate(p)
    for k in range(size): cog(p, (k - (size - 1) / 2) * 0.36, -0.58 - 0.05 * (k % 2), 0.34 - 0.02 * size)
    return p


def dealer():
    """Knows somebody who knows somebody, and winks."""
    p, skin, shirt = Picture(), (236, 178, 132), (40, 120, 170)
    p.plate(shirt, both_of(polygon((-0.8, -0.95), (-0.56, -0.46), (0.56, -0.46), (0.8, -0.95)), disc(0, -0.5, 0.3)))
    p.plate(skin, lambda x, y: (x / 0.46) ** 2 + ((y - 0.06) / 0.54) ** 2 < 1)
    for side in (-1, 1): p.plate(skin, disc(side * 0.47, 0.04, 0.1), edge=0.03, thick=0.01)
    p.plate(AMBER, both_of(lambda x, y: ((x / 0.52) ** 2 + ((y - 0.3) / 0.46) ** 2 < 1) & (y > 0.32), lambda x, y: (abs(y - 0.32) < 0.07) & (x > -0.5) & (x < 0.78)))
    p.plate(INK, moved(without(gear(8, 1, 0.74), disc(0, 0, 0.34)), 0, 0.54, 0.13), edge=0.0, thick=0.0)
    p.flat(INK, disc(-0.17, 0.1, 0.062))
    p.flat(INK, line(0.1, 0.1, 0.27, 0.12, 0.045))
    p.plate((214, 150, 106), disc(0.02, -0.04, 0.1), edge=0.02, thick=0.01)
    p.flat((92, 56, 34), both_of(line(-0.26, -0.17, 0.02, -0.13, 0.12), line(0.02, -0.13, 0.3, -0.17, 0.12)))
    p.flat(INK, line(-0.1, -0.3, 0.14, -0.27, 0.035))
    return p


def rays():
    """Light behind a thing that is worth it."""
    p = Picture()
    far = np.hypot(p.x, p.y)
    beam = np.clip(np.cos(np.arctan2(p.y, p.x) * 12) * 3 + 0.5, 0, 1) * np.clip(1 - far, 0, 1)
    p.pixels[...] = np.concatenate([np.broadcast_to(np.asarray(AMBER, float), (*far.shape, 3)), (beam * 150)[..., None]], 2)
    return p


ALL = {f'Money/{name}{size}': lambda draw=draw, size=size: draw(size)
       for name, draw in (('Dollars', dollars), ('Gears', gears), ('Both', both)) for size in range(1, 6)} | {'Money/Dealer': dealer, 'Money/Rays': rays}


def make(name, resources): return awards.make(name, resources, ALL)
