"""Ground of other shapes than a square, each with the hulls that cars drive on."""
from kit import *

LOW = -2  # how far down the hulls of the ground reach


def round_ground(part, name, profile, colours, count=48, centre=(0, 0)):
    """Ground turned round a middle: a profile of (radius, height) from the inside out, with a colour for each span."""
    spots = [[(centre[0] + r * math.cos(a), centre[1] + r * math.sin(a), z) for r, z in profile] for a in (math.tau * k / count for k in range(count))]
    for k, (a, b) in enumerate(zip(spots, spots[1:] + spots[:1])):
        for n, colour in enumerate(colours):
            corners = [a[n], a[n + 1], b[n + 1], b[n]] if profile[n][0] else [a[n], a[n + 1], b[n + 1]]
            paint([part.bm.faces.new([part.bm.verts.new(p) for p in corners])], colour)
            if k % 2: continue  # a hull is two spans wide
            wide = [*corners, *(spots[(k + 2) % count][m] for m in (n, n + 1))]
            collider(f'Collider{name}.{n}.{k:02}', [*wide, *((x, y, LOW) for x, y, _ in wide)])
    bmesh.ops.remove_doubles(part.bm, verts=part.bm.verts, dist=1e-4)


def route(steps, spacing):
    """A line of (x, y, heading in degrees) from pieces of (length, bend in degrees), both ways from a point of symmetry: the second
    half is the first one turned round, and so the loop closes."""
    x = y = heading = 0
    line = []
    for length, bend in steps * 2:
        count = round(length / spacing)
        for k in range(count):
            line.append((x, y, heading))
            half = math.radians(heading + bend / count / 2)
            x, y, heading = x + math.cos(half) * length / count, y + math.sin(half) * length / count, heading + bend / count
    middle = sum(p[0] for p in line) / len(line), sum(p[1] for p in line) / len(line)
    return [(a - middle[0], b - middle[1], h % 360) for a, b, h in line]


def beside(line, away):
    """The same line, so many metres to its left."""
    return [(x - math.sin(math.radians(h)) * away, y + math.cos(math.radians(h)) * away) for x, y, h in line]


def fence_in(name, points, height, thick=1.0):
    """An upright wall that cars can't pass, along a closed line that runs with its outer side to the right."""
    for k, (a, b) in enumerate(zip(points, points[1:] + points[:1])):
        a, b = Vector(a), Vector(b)
        out = Vector(((b - a).y, -(b - a).x)).normalized() * thick
        collider(f'Collider{name}.{k:03}', [(*p, z) for p in (a, b, b + out, a + out) for z in (-1, height)])


def rampart(part, points, profile, colours, width=3):
    """A wall of any cross-section, (distance to the right, height), along a closed line; its colours take turns every `width` pieces."""
    rows = []
    for k, at in enumerate(points):
        along = (Vector(points[(k + 1) % len(points)]) - Vector(points[k - 1])).normalized()
        rows.append([(at[0] + along.y * away, at[1] - along.x * away, z) for away, z in profile])
    for k, (a, b) in enumerate(zip(rows, rows[1:] + rows[:1])):
        for n in range(len(profile) - 1):
            paint([part.bm.faces.new([part.bm.verts.new(p) for p in (a[n], b[n], b[n + 1], a[n + 1])])], colours[k // width % len(colours)])
    bmesh.ops.remove_doubles(part.bm, verts=part.bm.verts, dist=1e-4)


TOWN = 'c9b79c', 'a9785a', '8e9fa6', 'd8cdbb', 'b08d68'  # the paint of its houses


def scatter(place, luck, pieces, count, near, far, size=(0.8, 1.6), low=0, keep_off=()):
    """Puts pieces into the country round an arena, but not near the (x, y, radius) spots of keep_off."""
    for _ in range(count):
        angle, away = luck.uniform(0, math.tau), luck.uniform(near, far)
        x, y = away * math.cos(angle), away * math.sin(angle)
        if all(math.dist((x, y), spot[:2]) > spot[2] for spot in keep_off):
            place(luck.choice(pieces), x, y, luck.uniform(0, 360), low, luck.uniform(*size), paint=luck.choice(TOWN))


def hills(part, rows, colour='Hill', low=0):
    """The horizon: ranges of (distance, height), one behind the other."""
    for row, (away, height) in enumerate(rows):
        points = [(math.tau * k / 48, away * (1 + 0.08 * math.sin(5.3 * k)), height * (0.55 + 0.45 * math.sin(1.7 * k + row) * math.sin(0.6 * k))) for k in range(48)]
        crest, foot = ([(r * f * math.cos(a), r * f * math.sin(a), low + top * up) for a, r, top in points] for f, up in ((1.15, 1), (0.85, 0)))
        for k in range(48): paint([part.bm.faces.new([part.bm.verts.new(p) for p in (foot[k], foot[k - 1], crest[k - 1], crest[k])])], colour)
