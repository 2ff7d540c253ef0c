"""What the companies of this world have on their posters."""
from pathlib import Path

import numpy as np
from shapes import AMBER, BLUE, BURST, CAR, GOLD, GREEN, INK, PAPER, RED, STEEL, Picture, around, both, box, disc, gear, line, moved, polygon, ring, without, digit

SIZE = 512
CREAM, TYRE, WOOD, TEAL, COPPER = (255, 244, 214), (52, 56, 64), (188, 128, 72), (52, 150, 146), (214, 120, 62)


def sign(*plates):
    """Each plate is a colour and a shape, and may say how thick it is; the first one lies at the bottom."""
    p = Picture(SIZE)
    for colour, shape, *thick in plates:
        if thick == [0]: p.flat(colour, shape)
        else: p.plate(colour, shape, edge=0.03, thick=thick[0] if thick else 0.035)
    return p


def wheels(x, y, size): return both(disc(x - 0.52 * size, y - 0.27 * size, 0.22 * size), disc(x + 0.52 * size, y - 0.27 * size, 0.22 * size))


def car(colour, x=0.0, y=0.0, size=0.9):
    """From the side, with a window and rims."""
    glass = polygon((-0.42, 0.16), (-0.24, 0.4), (0.24, 0.4), (0.4, 0.16))
    rims = both(disc(x - 0.52 * size, y - 0.27 * size, 0.1 * size), disc(x + 0.52 * size, y - 0.27 * size, 0.1 * size))
    return [(colour, moved(CAR, x, y, size)), ((150, 206, 220), moved(glass, x, y, size), 0), (TYRE, wheels(x, y, size), 0), (PAPER, rims, 0)]


def dents():
    return sign(*car(RED, -0.02, -0.1, 0.92), (AMBER, moved(BURST, 0.62, 0.2, 0.36)), (PAPER, moved(BURST, 0.62, 0.2, 0.17), 0),
                (INK, both(line(-0.62, -0.06, -0.5, -0.14, 0.03), line(-0.5, -0.14, -0.36, -0.05, 0.03)), 0))


def paint():
    pot = polygon((-0.56, 0.3), (0.5, 0.3), (0.42, -0.78), (-0.48, -0.78))
    drips = both(polygon((-0.6, 0.36), (0.54, 0.36), (0.52, 0.12), (-0.58, 0.12)), *[line(x, 0.1, x, y, 0.15) for x, y in ((-0.46, -0.34), (-0.22, -0.1), (0.04, -0.5), (0.28, -0.02), (0.42, -0.24))])
    brush = line(0.3, 0.5, 0.74, 0.92, 0.12)
    return sign((STEEL, without(ring(-0.03, 0.3, 0.66, 0.58), lambda x, y: y < 0.3), 0.01), (WOOD, brush), (PAPER, pot), (RED, drips, 0.02), ((255, 150, 130), line(-0.44, 0.24, -0.2, 0.24, 0.05), 0))


def second_gear():
    return sign((GOLD, gear(10, 0.92, 0.72)), ((70, 52, 24), disc(0, 0, 0.56), 0), (CREAM, digit(2, 0, 0, 0.46), 0.03))


def umbrella():
    top = without(disc(0, 0.16, 0.8), lambda x, y: y < 0.16)
    bites = both(*[disc(x, 0.12, 0.165) for x in (-0.64, -0.32, 0, 0.32, 0.64)])
    rain = both(*[line(x, y, x - 0.06, y - 0.16, 0.04) for x, y in ((-0.9, 0.6), (-0.82, 0.96), (0.92, 0.5), (0.78, 0.92), (-0.95, 0.2))])
    return sign(((120, 190, 230), rain, 0.01), (WOOD, both(line(0, 0.1, 0, -0.34, 0.06)), 0.01), (BLUE, without(top, bites)), (PAPER, without(without(polygon((-0.17, 0.1), (0.17, 0.1), (0, 0.98)), bites), lambda x, y: ~disc(0, 0.16, 0.78)(x, y)), 0),
                *car(AMBER, 0, -0.5, 0.6))


def soup():
    bowl = without(disc(0, -0.02, 0.8), lambda x, y: y > -0.02)
    steam = both(*[lambda x, y, at=at: (np.abs(x - at - 0.07 * np.sin(9 * y)) < 0.045) & (y > 0.26) & (y < 0.86) for at in (-0.3, 0, 0.3)])
    return sign((CREAM, steam, 0.01), (STEEL, line(0.3, 0.1, 0.86, 0.72, 0.09)), (TEAL, both(bowl, box(-0.3, -0.92, 0.3, -0.74))), (COPPER, lambda x, y: (x / 0.74) ** 2 + ((y + 0.02) / 0.15) ** 2 < 1, 0.02),
                (GOLD, both(*[moved(gear(7, 0.12, 0.085), x, -0.02) for x in (-0.36, 0.08)]), 0), (CREAM, moved(CAR, 0, -0.42, 0.34), 0))


def flat_tyre():
    tyre = without(gear(24, 0.82, 0.77), lambda x, y: y < -0.62)
    def bulge(x, y): return (x / 0.76) ** 2 + ((y + 0.62) / 0.17) ** 2 < 1
    return sign((TYRE, both(tyre, bulge)), (STEEL, disc(0, 0.02, 0.46)), (TYRE, both(*[disc(0.3 * np.cos(a), 0.02 + 0.3 * np.sin(a), 0.07) for a in np.linspace(0, 2 * np.pi, 5, False)], disc(0, 0.02, 0.1)), 0),
                ((240, 190, 140), line(0.36, 0.76, 0.76, 0.36, 0.24)), ((170, 110, 70), both(*[disc(0.36 + 0.4 * k, 0.76 - 0.4 * k, 0.025) for k in (0.35, 0.5, 0.65)]), 0))


def hammer():
    return sign((AMBER, moved(BURST, 0.36, -0.44, 0.5)), (WOOD, line(-0.72, -0.82, 0.12, 0.3, 0.17)), (STEEL, polygon((-0.36, 0.56), (0.2, 0.92), (0.66, 0.2), (0.44, 0.04), (0.2, 0.34), (-0.14, 0.12))),
                ((226, 234, 240), polygon((-0.24, 0.54), (0.16, 0.8), (0.2, 0.74), (-0.2, 0.48)), 0))


def trumpet():
    bell = polygon((-0.1, 0.16), (0.52, 0.58), (0.52, -0.62), (-0.1, -0.2))
    clouds = [both(disc(x, y, r), disc(x + r, y + 0.04, r * 0.8), disc(x + 0.5 * r, y + 0.6 * r, r * 0.75)) for x, y, r in ((0.62, 0.34, 0.13), (0.66, -0.26, 0.15), (0.7, 0.02, 0.1))]
    return sign((PAPER, both(*clouds), 0.02), (GOLD, both(box(-0.92, -0.14, 0, 0.1), bell)), ((120, 78, 22), lambda x, y: ((x - 0.5) / 0.09) ** 2 + ((y + 0.02) / 0.52) ** 2 < 1, 0),
                (STEEL, both(box(-0.78, -0.2, -0.66, 0.16), box(-0.34, -0.2, -0.22, 0.16)), 0.01))


def nuts():
    def nut(x, y, size, turn): return without(moved(polygon(*[(np.cos(turn + k * np.pi / 3), np.sin(turn + k * np.pi / 3)) for k in range(6)]), x, y, size), disc(x, y, size * 0.48))
    return sign((STEEL, nut(-0.36, 0.34, 0.46, 0.2)), (GOLD, nut(0.44, 0.12, 0.4, 0.5)), (COPPER, nut(-0.14, -0.52, 0.38, 0.9)), (PAPER, nut(0.62, -0.64, 0.2, 0.3), 0.02))


def cone():
    def body(low, high): return polygon((-0.5 + 0.42 * low, -0.6 + 1.5 * low), (0.5 - 0.42 * low, -0.6 + 1.5 * low), (0.5 - 0.42 * high, -0.6 + 1.5 * high), (-0.5 + 0.42 * high, -0.6 + 1.5 * high))
    return sign(((240, 110, 40), both(body(0, 1), polygon((-0.78, -0.84), (0.78, -0.84), (0.7, -0.6), (-0.7, -0.6)))), (PAPER, body(0.2, 0.4), 0), (PAPER, body(0.6, 0.76), 0),
                (INK, both(disc(-0.1, 0.14, 0.045), disc(0.1, 0.14, 0.045), without(ring(0, 0.12, 0.13, 0.09), lambda x, y: y > 0.06)), 0))


def magnet():
    horseshoe = both(without(ring(0, 0.3, 0.62, 0.28), lambda x, y: y < 0.3), box(-0.62, -0.1, -0.28, 0.31), box(0.28, -0.1, 0.62, 0.31))
    pulls = both(*[line(x, -0.34, x, -0.22, 0.05) for x in (-0.56, -0.44, -0.32, 0.32, 0.44, 0.56)])
    return sign((RED, horseshoe), (PAPER, both(box(-0.62, -0.14, -0.28, 0.04), box(0.28, -0.14, 0.62, 0.04)), 0.02), (AMBER, pulls, 0.01), *car(GREEN, 0, -0.62, 0.5))


def hook():
    curve = without(ring(0.06, -0.36, 0.46, 0.26), polygon((-0.9, -0.36), (0.06, -0.36), (-0.06, 0.4), (-0.9, 0.4)))
    return sign((STEEL, both(*[ring(0, y, 0.12, 0.06) for y in (0.88, 0.72, 0.56)]), 0.01), (AMBER, both(curve, line(0.06, 0.02, 0.06, 0.36, 0.2), polygon((-0.44, -0.36), (-0.16, -0.36), (-0.34, -0.08)))),
                (INK, disc(0.06, 0.3, 0.05), 0))


ALL = {make.__name__.title().replace('_', ''): make for make in (dents, paint, second_gear, umbrella, soup, flat_tyre, hammer, trumpet, nuts, cone, magnet, hook)}


def make(name, resources: Path):
    line = ALL[name]().save(resources / f'Assets/Ads/Signs/{name}.png')
    (resources / f'Assets/Ads/Signs/{name}.xml').write_text(f'<PictureSprite Texture="Ads/Signs/{name}" />\n')
    return line
