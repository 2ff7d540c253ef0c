"""Decals for cars: pictures of three rows, each as one sees it. The left side; the car from above, nose to the right, with its front
and rear folded out; the right side. Where a decal is clear, the paint shows."""
from pathlib import Path

import numpy as np
import png
from shapes import polygon

WIDTH, HEIGHT, FINE = 768, 576, 3  # each row is 192 high; FINE: how much larger they are drawn before they are made smooth
WHITE, BLACK, AMBER, RED, ORANGE, BLUE = (240, 234, 222), (30, 30, 34), (250, 178, 26), (214, 58, 40), (244, 110, 26), (40, 120, 160)


class Picture:
    """Shapes are functions of x (0 at the rear of the car, 4 at its nose) and y (0 to 1, upwards or to the car's left)."""

    def __init__(self):
        self.pixels = np.zeros((HEIGHT * FINE, WIDTH * FINE, 4))

    def draw(self, row, colour, shape):
        """row: 0 left, 1 top, 2 right.  The left side is seen with the nose to the left."""
        high = HEIGHT * FINE // 3
        y, x = np.mgrid[0:high, 0:WIDTH * FINE]
        x, y = (x + 0.5) / high, 1 - (y + 0.5) / high
        if row == 0: x = 4 - x
        self.pixels[row * high:(row + 1) * high][shape(x, y)] = (*colour, 255)

    def sides(self, colour, shape):
        for row in (0, 2): self.draw(row, colour, shape)

    def all(self, colour, shape):
        for row in range(3): self.draw(row, colour, shape)

    def save(self, path): return png.write(path, self.pixels, FINE)


def band(y, low, high): return (y > low) & (y < high)
def disc(x, y, at_x, at_y, radius): return (x - at_x) ** 2 + (y - at_y) ** 2 < radius ** 2


def racing_stripes(p):
    p.draw(1, WHITE, lambda x, y: band(y, 0.36, 0.46) | band(y, 0.54, 0.64))
    p.sides(WHITE, lambda x, y: band(y, 0.18, 0.24) | band(y, 0.27, 0.29))


def lucky_seven(p):
    seven = polygon((0.66, 0.70), (1.10, 0.70), (1.10, 0.62), (0.92, 0.28), (0.80, 0.28), (0.97, 0.60), (0.66, 0.60))
    p.sides(WHITE, lambda x, y: disc(x, y, 1.95, 0.46, 0.30))
    p.draw(0, BLACK, lambda x, y: seven(2.85 - x, y * 0.9 + 0.06) & disc(x, y, 1.95, 0.46, 0.30))
    p.draw(2, BLACK, lambda x, y: seven(x - 1.05, y * 0.9 + 0.06) & disc(x, y, 1.95, 0.46, 0.30))
    p.draw(1, WHITE, lambda x, y: disc(x, y, 2.85, 0.5, 0.26))
    p.draw(1, BLACK, lambda x, y: seven(1.4 - y, x - 2.36))


def checkers(p):
    def squares(size): return lambda x, y: (np.floor(x / size) + np.floor(y / size)) % 2 == 0
    p.sides(WHITE, lambda x, y: band(y, 0.10, 0.40))
    p.sides(BLACK, lambda x, y: band(y, 0.10, 0.40) & squares(0.10)(x, y))
    p.draw(1, WHITE, lambda x, y: band(x, 1.55, 2.45))
    p.draw(1, BLACK, lambda x, y: band(x, 1.55, 2.45) & squares(0.15)(x - 0.05, y))


def polka_dots(p):
    def dots(x, y):
        row = np.floor(y / 0.25)
        return (((x + 0.145 * (row % 2)) % 0.29 - 0.145) ** 2 + (y % 0.25 - 0.125) ** 2) < 0.075 ** 2
    p.all(WHITE, dots)


def zebra_crossing(p):
    p.all(BLACK, lambda x, y: (x + 0.10 * np.sin(5 * y + 2 * x) + 0.05 * np.sin(11 * y)) % 0.40 < 0.17 + 0.06 * np.sin(3 * x + 6 * y))


def lightning(p):
    bolt = polygon((0.5, 0.42), (1.7, 0.62), (1.62, 0.48), (2.6, 0.62), (2.5, 0.50), (3.7, 0.56), (2.2, 0.30), (2.34, 0.43), (1.3, 0.24), (1.42, 0.40))
    p.sides(BLACK, lambda x, y: bolt((x - 2.1) / 1.05 + 2.1, (y - 0.44) / 1.22 + 0.44))
    p.sides(AMBER, bolt)
    p.draw(1, BLACK, lambda x, y: bolt((x - 2.1) / 1.05 + 2.1, (y - 0.5) / 1.9 + 0.44))
    p.draw(1, AMBER, lambda x, y: bolt(x, (y - 0.5) / 1.6 + 0.44))


def patchwork(p):
    random = np.random.default_rng(7)
    for row in range(3):
        for k in range(11):
            x0, y0, w, h = random.uniform(0.1, 3.5), random.uniform(0.0, 0.75), random.uniform(0.25, 0.55), random.uniform(0.2, 0.4)
            colour = ((110, 140, 120), (196, 120, 70), (150, 90, 80), (90, 120, 150), (200, 180, 130))[k % 5]
            p.draw(row, colour, lambda x, y: band(x, x0, x0 + w) & band(y, y0, y0 + h))
            p.draw(row, BLACK, lambda x, y: band(x, x0, x0 + w) & band(y, y0, y0 + h) & ((x + y) % 0.06 < 0.032)
                   & ~(band(x, x0 + 0.018, x0 + w - 0.018) & band(y, y0 + 0.018, y0 + h - 0.018)))


def hazard_tape(p):
    p.sides(AMBER, lambda x, y: band(y, 0.12, 0.34))
    p.sides(BLACK, lambda x, y: band(y, 0.12, 0.34) & ((x + y) % 0.24 < 0.12))
    p.draw(1, AMBER, lambda x, y: band(x, 3.30, 3.60) | band(x, 0.40, 0.70))
    p.draw(1, BLACK, lambda x, y: (band(x, 3.30, 3.60) | band(x, 0.40, 0.70)) & ((x + y) % 0.24 < 0.12))


def shark_teeth(p):
    def mouth(x, y): return (y < 0.50 - 0.16 * (4 - x)) & (y > 0.14 + 0.05 * (4 - x)) & (x > 2.72)
    def tooth(x): return np.abs((x % 0.16) - 0.08) / 0.08
    p.sides(RED, mouth)
    p.sides(WHITE, lambda x, y: mouth(x, y) & ((y > 0.50 - 0.16 * (4 - x) - 0.10 * tooth(x)) | (y < 0.14 + 0.05 * (4 - x) + 0.09 * tooth(x + 0.08))))
    p.sides(WHITE, lambda x, y: disc(x, y, 3.15, 0.62, 0.085))
    p.sides(BLACK, lambda x, y: disc(x, y, 3.18, 0.61, 0.045))


def hot_flames(p):
    def tongues(x, y, reach):
        lick = sum(np.maximum(1 - np.abs(y - middle) / half, 0) ** 0.7 * far for middle, half, far in
                   ((0.16, 0.13, 1.5), (0.38, 0.15, 2.3), (0.60, 0.13, 1.7), (0.82, 0.14, 2.1)))
        return 4 - x < 0.35 + lick * reach + 0.06 * np.sin(9 * x)
    for row in range(3):
        for colour, reach in ((RED, 1), (ORANGE, 0.8), (AMBER, 0.55)): p.draw(row, colour, lambda x, y: tongues(x, y, reach))


ALL = {make.__name__.title().replace('_', ''): make for make in
       (racing_stripes, lucky_seven, checkers, polka_dots, zebra_crossing, lightning, patchwork, hazard_tape, shark_teeth, hot_flames)}


def make(name, resources: Path):
    picture = Picture()
    ALL[name](picture)
    return picture.save(resources / f'Assets/Cars/Decals/{name}.png')
