"""What is painted, spilt and worn on the ground of an arena: thin sheets, the later kinds lying over the earlier ones."""
import math
import random
import bmesh
from kit import Part, paint, rectangle

JOINT, PATCH, CRACK, WET, SKID, LINE = (0.004 * k for k in range(1, 7))  # heights: any two that are equal would flicker
TILE = 60  # metres; each square is a part of its own, so that only what is in view is drawn


class Ground:
    def __init__(self, seed, half=None):
        """half: of the side of a square arena, beyond which there is nothing to paint on."""
        self.tiles, self.luck, self.half = {}, random.Random(seed), half

    def parts(self): return list(self.tiles.values())

    def flat(self, outline, z, colour):
        x, y = (sum(p[k] for p in outline) / len(outline) for k in (0, 1))
        if not self.half or max(abs(x), abs(y)) < self.half: self.tile(x, y).flat(outline, z, colour)

    def tile(self, x, y):
        size = self.half or TILE
        key = math.floor(x / size), math.floor(y / size)
        if key not in self.tiles: self.tiles[key] = Part(f'Markings.{len(self.tiles):02}')
        return self.tiles[key]

    # ---- paint -----------------------------------------------------------------------------------------------------

    def stripe(self, x, y, width, height, colour='Line', turn=0):
        self.flat([turned(p, turn, (x, y)) for p in rectangle(0, 0, width, height)], LINE, colour)

    def ring(self, radius, width, colour, step=6, every=1):
        """every: 2 leaves a gap after each piece."""
        for k in range(0, 360, step * every):
            a, b = ((math.cos(math.radians(angle)), math.sin(math.radians(angle))) for angle in (k, k + step))
            self.flat([(r * c, r * s) for r, (c, s) in ((radius, a), (radius + width, a), (radius + width, b), (radius, b))], LINE, colour)

    def bays(self, x, y, turn, cars, first=None):
        """Two rows of parking places, back to back, numbered from `first`."""
        def at(a, b): return turned((a, b), turn, (x, y))
        self.stripe(x, y, 2.8 * cars, 0.14, turn=turn)
        for k in range(cars + 1):
            for row in (-2.6, 2.6): self.stripe(*at(2.8 * (k - cars / 2), row), 0.14, 5, turn=turn)
        if first is None: return
        for k in range(cars):
            spot = at(2.8 * (k - cars / 2 + 0.5), -4.3)
            self.words(str(first + k), 0.8, *spot, turn)

    def words(self, text, height, x, y, turn=0, colour='Line'):
        """Read by those who look along +Y, turned."""
        self.tile(x, y).letters(text, height, (x, y, LINE), colour, turn=(0, 0, turn), steps=1)

    # ---- wear ------------------------------------------------------------------------------------------------------

    def joints(self, size, gap):
        """The seams between slabs."""
        half, count = size / 2, round(size / gap)
        for k in range(1 - count // 2, count // 2):
            for part in range(round(size / TILE)):  # cut like the tiles
                middle = (part + 0.5) * TILE - half
                self.flat(rectangle(gap * k, middle, 0.06, TILE), JOINT, 'Joint')
                self.flat(rectangle(middle, gap * k, TILE, 0.06), JOINT, 'Joint')

    def patch(self, x, y, width, height, turn=0):
        """A hole that was mended with fresh asphalt."""
        jagged = [(a + self.luck.uniform(-0.12, 0.12), b + self.luck.uniform(-0.12, 0.12)) for a, b in rectangle(0, 0, width, height)]
        for grow, z, colour in ((1.06, PATCH - 0.002, 'Joint'), (1, PATCH, self.luck.choice(('Mended', 'Mended', 'MendedPale')))):
            self.flat([turned((a * grow, b * grow), turn, (x, y)) for a, b in jagged], z, colour)

    def crack(self, x, y, heading, length):
        """Wanders off and gets thinner; at times it forks."""
        steps, width = max(3, round(length / 0.7)), self.luck.uniform(0.035, 0.06)
        for k in range(steps):
            heading += self.luck.uniform(-38, 38)
            c, s = math.cos(math.radians(heading)), math.sin(math.radians(heading))
            end, (a, b) = (x + c * 0.75, y + s * 0.75), (width * (1 - (k + i) / steps) + 0.008 for i in (0, 1))
            self.flat([(x + s * a, y - c * a), (end[0] + s * b, end[1] - c * b), (end[0] - s * b, end[1] + c * b), (x - s * a, y + c * a)], CRACK, 'Joint')
            x, y = end
            if k == steps // 2 and length > 4: self.crack(x, y, heading + self.luck.choice((-50, 50)), length / 3)

    def puddle(self, x, y, size, colour='Puddle'):
        """What the last rain, or a leaking engine, left behind."""
        waves = [(k, self.luck.uniform(0, math.tau), self.luck.uniform(0.05, 0.24) / k ** 0.5) for k in (2, 3, 5)]
        stretch, turn = self.luck.uniform(0.45, 0.8), self.luck.uniform(0, 360)

        def edge(grow):
            for k in range(28):
                a = math.tau * k / 28
                r = size * grow * (1 + sum(h * math.sin(n * a + shift) for n, shift, h in waves))
                yield turned((r * math.cos(a), r * math.sin(a) * stretch), turn, (x, y))
        self.flat(list(edge(1.12)), WET - 0.002, 'Damp')
        self.flat(list(edge(1)), WET, colour)

    def skid(self, x, y, heading, bend, length, steps=14, colour='Skid'):
        """Two tyre marks along an arc, thinner where they begin and end."""
        rows = []
        for k in range(steps + 1):
            angle = math.radians(heading + bend * k / steps)
            width = 0.115 * math.sin(math.pi * min(1, 0.02 + 0.96 * k / steps)) ** 0.5
            rows.append([(x + math.cos(angle) * d, y + math.sin(angle) * d) for d in (-0.8 - width, -0.8 + width, 0.8 - width, 0.8 + width)])
            x, y = x - math.sin(angle) * length / steps, y + math.cos(angle) * length / steps
        for a, b in zip(rows, rows[1:]):
            for k in (0, 2): self.flat([a[k], a[k + 1], b[k + 1], b[k]], SKID, colour)

    def wear(self, half, patches=0, cracks=0, puddles=0, oil=0):
        """Scatters signs of use over a square."""
        def somewhere(): return self.luck.uniform(-half, half), self.luck.uniform(-half, half)
        for _ in range(patches): self.patch(*somewhere(), self.luck.uniform(1, 4.5), self.luck.uniform(0.8, 2.4), self.luck.choice((0, 90)))
        for _ in range(cracks): self.crack(*somewhere(), self.luck.uniform(0, 360), self.luck.uniform(2, 9))
        for _ in range(puddles): self.puddle(*somewhere(), self.luck.uniform(0.7, 2.2))
        for _ in range(oil): self.puddle(*somewhere(), self.luck.uniform(0.2, 0.55), 'Oil')


def turned(point, turn, around=(0, 0)):
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    return around[0] + point[0] * c - point[1] * s, around[1] + point[0] * s + point[1] * c


def slabs(size, squares, court):
    """The ground itself, with vertices enough for baked shade, and a round court in its middle."""
    lot = Part('Ground')
    bmesh.ops.create_grid(lot.bm, x_segments=squares, y_segments=squares, size=size / 2)
    paint(lot.bm.faces, 'Asphalt')
    return lot.stencil([(court * math.cos(math.tau * k / 60), court * math.sin(math.tau * k / 60)) for k in range(60)], 'top', 'Court', over='Asphalt')


def blend(*grounds):
    """Lets the colours of neighbouring faces run into each other, where nobody has painted an edge."""
    for ground in grounds:
        colours, sums = ground.data.color_attributes['Colour'].data, {}
        for loop in ground.data.loops: sums.setdefault(loop.vertex_index, []).append(colours[loop.index].color[:3])
        mixed = {vertex: [sum(c) / len(all) for c in zip(*all)] for vertex, all in sums.items()}
        for loop in ground.data.loops: colours[loop.index].color = (*mixed[loop.vertex_index], 1)


def vary(ground, size, luck):
    """Makes the slabs differ a little."""
    tones, colours = {}, ground.data.color_attributes['Colour'].data
    for polygon in ground.data.polygons:
        tone = tones.setdefault((polygon.center.x // size, polygon.center.y // size), luck.uniform(0.80, 1.12))
        for loop in polygon.loop_indices: colours[loop].color = [c * tone for c in colours[loop].color[:3]] + [colours[loop].color[3]]
