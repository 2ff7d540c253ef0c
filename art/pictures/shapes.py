"""Shapes, and pictures in which they become small plates of enamelled metal, lit from above."""
import numpy as np
import png

SIZE, FINE = 256, 2
INK, PAPER, AMBER, GOLD, RED, BLUE, GREEN, VIOLET, STEEL = ((20, 24, 30), (250, 242, 226), (255, 179, 26), (255, 205, 74), (226, 66, 44), (40, 140, 200),
                                                           (86, 178, 66), (150, 92, 206), (150, 164, 178))
METALS = ((140, 74, 44), (166, 92, 58), (120, 122, 120), (150, 160, 168), (188, 124, 66), (206, 150, 90), (186, 200, 212), (224, 234, 242), (238, 190, 74), (255, 214, 84))


class Picture:
    """Shapes are functions of x and y, from -1 to 1 with y upwards, and say where they are."""

    def __init__(self, size=SIZE):
        self.pixels = np.zeros((size * FINE, size * FINE, 4))
        y, x = np.mgrid[0:size * FINE, 0:size * FINE]
        self.x, self.y = (x + 0.5) / (size * FINE) * 2 - 1, 1 - (y + 0.5) / (size * FINE) * 2

    def flat(self, colour, shape):
        self.pixels[shape(self.x, self.y)] = (*colour, 255)

    def plate(self, colour, shape, edge=0.055, thick=0.05):
        """A dark rim, a thick lower edge, and a face that is lighter at the top."""
        def grown(x, y): return np.any([shape(x + edge * np.cos(a), y + edge * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 16, False)], 0)
        self.flat(INK, lambda x, y: grown(x, y) | grown(x, y + thick))
        self.flat([c * 0.55 for c in colour], lambda x, y: shape(x, y + thick))
        inside = shape(self.x, self.y)
        light = np.clip(1.0 + 0.34 * self.y, 0.6, 1.4)[..., None]
        face = np.asarray(colour) * np.minimum(light, 1) + (255 - np.asarray(colour)) * np.maximum(light - 1, 0)
        self.pixels[inside] = np.concatenate([face, np.full((*face.shape[:2], 1), 255)], 2)[inside]

    def save(self, path): return png.write(path, self.pixels, FINE)


# Shapes

def disc(at_x, at_y, radius): return lambda x, y: (x - at_x) ** 2 + (y - at_y) ** 2 < radius ** 2
def ring(at_x, at_y, outer, inner): return lambda x, y: disc(at_x, at_y, outer)(x, y) & ~disc(at_x, at_y, inner)(x, y)
def box(left, bottom, right, top): return lambda x, y: (x > left) & (x < right) & (y > bottom) & (y < top)
def both(*shapes): return lambda x, y: np.any([shape(x, y) for shape in shapes], 0)
def without(shape, hole): return lambda x, y: shape(x, y) & ~hole(x, y)
def moved(shape, by_x, by_y, scale=1): return lambda x, y: shape((x - by_x) / scale, (y - by_y) / scale)


def line(ax, ay, bx, by, width):
    def near(x, y):
        along = np.clip(((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2), 0, 1)
        return (x - ax - along * (bx - ax)) ** 2 + (y - ay - along * (by - ay)) ** 2 < width ** 2 / 4
    return near


def polygon(*points):
    def inside(x, y):
        found = np.zeros(x.shape, bool)
        for (ax, ay), (bx, by) in zip(points, points[1:] + points[:1]):
            found ^= ((ay > y) != (by > y)) & (x < (bx - ax) * (y - ay) / ((by - ay) or 1e-9) + ax)
        return found
    return inside


def around(count, outer, inner, turn=np.pi / 2):
    """The corners of a star."""
    return polygon(*[(r * np.cos(turn + i * np.pi / count), r * np.sin(turn + i * np.pi / count)) for i in range(2 * count) for r in [inner if i % 2 else outer]])


def gear(teeth, outer, inner):
    def inside(x, y):
        wave = np.cos(np.arctan2(x, y) * teeth)
        return np.hypot(x, y) < inner + (outer - inner) * np.clip(wave * 2.2 + 0.5, 0, 1)
    return inside


DIGITS = {
    '1': both(line(0, -0.8, 0, 0.8, 0.34), line(0, 0.78, -0.34, 0.48, 0.30)),
    '2': both(without(ring(0, 0.38, 0.52, 0.2), lambda x, y: (y < 0.38) & (x < 0.1)), line(0.3, 0.12, -0.34, -0.66, 0.32), line(-0.36, -0.66, 0.42, -0.66, 0.32)),
    '3': both(without(ring(0, 0.4, 0.5, 0.19), box(-1, 0, -0.08, 0.5)), without(ring(0, -0.36, 0.54, 0.22), box(-1, -0.42, -0.08, 0.2))),
    '4': both(line(0.2, -0.8, 0.2, 0.8, 0.32), line(0.16, 0.74, -0.46, -0.24, 0.3), line(-0.46, -0.26, 0.5, -0.26, 0.3)),
    '5': both(line(-0.3, 0.7, 0.4, 0.7, 0.3), line(-0.3, 0.7, -0.3, 0.1, 0.3), without(ring(-0.02, -0.28, 0.56, 0.25), box(-1, -0.34, -0.18, 0.3))),
    '6': both(ring(0, -0.3, 0.54, 0.21), line(-0.38, -0.22, 0.16, 0.74, 0.32)),
    '7': both(line(-0.4, 0.68, 0.42, 0.68, 0.32), line(0.38, 0.66, -0.1, -0.8, 0.32)),
}


def digit(number, x=0.0, y=0.0, scale=0.4): return moved(DIGITS[str(number)], x, y, scale)


# A car from the side; the nose is on the right.
CAR = both(polygon((-0.95, -0.25), (-0.95, 0.1), (-0.55, 0.16), (-0.3, 0.5), (0.3, 0.5), (0.52, 0.16), (0.95, 0.04), (0.95, -0.25)), disc(-0.52, -0.27, 0.24), disc(0.52, -0.27, 0.24))
BURST = around(9, 1.0, 0.58)
CUP = both(without(polygon((-0.46, 0.62), (0.46, 0.62), (0.34, 0.02), (0.12, -0.16), (-0.12, -0.16), (-0.34, 0.02)), lambda x, y: y > 5), box(-0.09, -0.5, 0.09, -0.1), box(-0.36, -0.68, 0.36, -0.46))
HANDLES = both(ring(-0.46, 0.34, 0.25, 0.13), ring(0.46, 0.34, 0.25, 0.13))
FLAG = both(line(-0.5, -0.85, -0.5, 0.85, 0.14), polygon((-0.5, 0.8), (0.1, 0.66), (0.7, 0.8), (0.7, 0.05), (0.1, -0.08), (-0.5, 0.05)))
PIN = both(polygon((-0.2, -1), (-0.34, -0.5), (-0.36, -0.2), (-0.16, 0.36), (-0.16, 0.5), (0.16, 0.5), (0.16, 0.36), (0.36, -0.2), (0.34, -0.5), (0.2, -1)), disc(0, 0.66, 0.22))
PODIUM = ((-0.72, -0.24, 0.02), (-0.24, 0.24, 0.26), (0.24, 0.72, -0.14))
