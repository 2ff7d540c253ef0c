"""The pieces that arenas are laid out from.  Each function returns a part that stands on z = 0 and the convex hulls it
collides with."""
import random
from kit import *


def block(width, length, low, high, at=(0, 0), taper=(1, 1)):
    """The corners of a box, for a collider."""
    return [(at[0] + x, at[1] + y, low) for x, y in rectangle(0, 0, width, length)] + \
           [(at[0] + x * taper[0], at[1] + y * taper[1], high) for x, y in rectangle(0, 0, width, length)]


def drum(radius, high):
    return [(radius * math.cos(k * math.tau / 8), radius * math.sin(k * math.tau / 8), z) for k in range(8) for z in (0, high)]


def wall():
    """Its inner side, towards -Y, has the detail.  Its panels are paint, for those who advertise there."""
    part = Part('Wall').prism([(-0.35, 0), (-0.35, 0.25), (-0.2, 0.5), (-0.2, 2.4), (0.2, 2.4), (0.2, 0)], 5.98, 'Concrete', 0.03, segments=1)
    for x in (-2, 0, 2): part.sink(rectangle(x, 1.25, 1.8, 1), 'front', 'Coat', 0.05, -1, wall='ConcreteDark')
    for x in range(-3, 3): part.stencil([(x + 0.02, 1.93), (x + 0.48, 1.93), (x + 0.82, 2.33), (x + 0.36, 2.33)], 'front', 'Red', -1, 'Concrete')
    part.stencil(rectangle(0, 2.13, 5.94, 0.4), 'front', 'White', -1, 'Concrete')
    return part, [block(6, 0.5, 0, 2.4)]


def container():
    """Its skin is paint: each container that is placed brings its own colour."""
    length, width, height = 6.06, 2.44, 2.59
    part, folds = Part('Container'), []
    for k in range(15):  # corrugated sides
        x = k * 0.408 - 2.86
        folds += [(x, 0), (x + 0.12, 0), (x + 0.20, -0.045), (x + 0.32, -0.045)]
    for side in (-1, 1):
        part.loft([[(min(2.9, x), side * (width / 2 - 0.03 + y), z) for x, y in folds] for z in (0.16, height - 0.12)], 'Coat', closed=False)
        part.box((1.5, 0.02, 0.62), (1.5, side * (width / 2 - 0.02), 1.75), 'White', 0)
        for end in (-1, 1): part.box((0.14, 0.14, height), (end * (length / 2 - 0.07), side * (width / 2 - 0.07), height / 2), 'Coat', 0.02, segments=1)
        for z in (0.08, height - 0.06):
            part.box((length - 0.2, 0.12, 0.14), (0, side * (width / 2 - 0.06), z), 'Coat', 0)
            part.box((0.12, width - 0.2, 0.14), (side * (length / 2 - 0.07), 0, z), 'Coat', 0)
        part.box((0.04, 1.04, height - 0.3), (length / 2 - 0.05, side * 0.54, height / 2), 'Coat', 0.012, segments=1)  # a door
        for bar in (0.29, 0.79): part.box((0.05, 0.04, height - 0.4), (length / 2, side * bar, height / 2), 'Steel', 0)
    part.box((0.03, width - 0.26, height - 0.26), (0.07 - length / 2, 0, height / 2), 'Coat', 0)
    part.box((length - 0.2, width - 0.2, 0.04), (0, 0, height - 0.04), 'Coat', 0)
    for k in range(7): part.box((0.30, width - 0.3, 0.03), (k * 0.83 - 2.5, 0, height - 0.01), 'Coat', 0)
    return part, [block(length, width, 0, height)]


def barrier():
    outline = [(-0.32, 0), (-0.32, 0.12), (-0.13, 0.40), (-0.09, 0.95), (0.09, 0.95), (0.13, 0.40), (0.32, 0.12), (0.32, 0)]
    part = Part('Barrier').prism(outline, 2.96, 'White', 0.025, segments=1)
    for side in (-1, 1):
        for x in (-0.99, 0.99): part.stencil(rectangle(x, 0.5, 0.99, 1.2), 'front', 'Red', side, 'White')
    return part, [block(3, 0.5, 0, 0.95)]  # upright, or cars would drive up and turn over


def ramp():
    """Rises towards +Y."""
    outline = [(-4, 0), (3.2, 1.75), (4, 1.85), (4, 0)]
    part = Part('Ramp').prism(outline, 5, 'Deck', 0.03, segments=1)
    for side in (-1, 1):
        for k in range(8): part.stencil(rectangle(side * 2.28, k - 3.5, 0.45, 0.5), 'top', 'Black', over='Deck')
        part.stencil(rectangle(side * 2.28, 0, 0.45, 8), 'top', 'Hazard', over='Deck')
        part.sink([(-1.2, 0.2), (0.9, 0.2), (0.9, 1.0), (-1.2, 0.5)], 'side', 'Rust', 0.08, side, wall='RustDark')
        part.sink([(1.2, 0.2), (3.5, 0.2), (3.5, 1.5), (1.2, 1.07)], 'side', 'Rust', 0.08, side, wall='RustDark')
        for y in (-2.2, -0.6, 1.0): part.stencil([(side, y - 0.5), (0, y + 0.3), (0, y + 0.8), (side, y)], 'top', 'Line', over='Deck')
    for y in (-2.65, -1.3, 0.05, 1.4, 2.75): part.stencil(rectangle(0, y, 5, 0.04), 'top', 'Joint', over='Deck')  # seams between its plates
    return part, [[(x, y, z) for x in (-2.5, 2.5) for y, z in outline]]


def jump():
    """Twice the ramp: steep enough to fly over a row of wrecks.  Rises towards +Y."""
    outline = [(-5.5, 0), (4.6, 2.35), (5.5, 2.45), (5.5, 0)]
    part = Part('Jump').prism(outline, 8, 'Deck', 0.04, segments=1)
    for side in (-1, 1):
        for k in range(11): part.stencil(rectangle(side * 3.7, k - 5, 0.6, 0.5), 'top', 'Black', over='Deck')
        part.stencil(rectangle(side * 3.7, 0, 0.6, 11), 'top', 'Hazard', over='Deck')
        for y, low, high in ((-2.4, 0.35, 0.90), (0.6, 0.95, 1.55), (3.4, 1.60, 2.05)):  # trusses
            part.sink([(y - 1.2, 0.25), (y + 1.2, 0.25), (y + 1.2, high), (y - 1.2, low)], 'side', 'Red', 0.10, side, wall='Black')
        for y in (-3.6, -1.6, 0.4, 2.4): part.stencil([(side * 1.6, y - 0.8), (0, y + 0.4), (0, y + 1.2), (side * 1.6, y)], 'top', 'Line', over='Deck')
        for k in range(-4, 5): part.stencil([(0.9 * k - 0.45, 0.3), (0.9 * k, 0.3), (0.9 * k + 0.45, 2.2), (0.9 * k, 2.2)], 'front', 'Hazard', over='Deck')
    for y in (-4.1, -2.7, -1.3, 0.1, 1.5, 2.9, 4.3): part.stencil(rectangle(0, y, 8, 0.05), 'top', 'Joint', over='Deck')
    for x in (-1.9, 1.9): part.stencil(rectangle(x, 0, 0.05, 11), 'top', 'Joint', over='Deck')
    return part, [[(x, y, z) for x in (-4, 4) for y, z in outline]]


def hump():
    """To fly over from any side, and nothing to get caught at."""
    part, half = Part('Hump'), [(6, 7, 0), (2.2, 1.6, 1.9)]
    part.loft([[(a * x, b * y, z) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))] for x, y, z in half], 'Deck')
    for side in (-1, 1):
        for k in range(3): part.stencil([(0, side * (5.6 - 1.6 * k)), (2, side * (6.4 - 1.6 * k)), (2, side * (5.8 - 1.6 * k)), (0, side * (5.0 - 1.6 * k)), ], 'top', 'Hazard', over='Deck')
        for k in range(3): part.stencil([(0, side * (5.6 - 1.6 * k)), (-2, side * (6.4 - 1.6 * k)), (-2, side * (5.8 - 1.6 * k)), (0, side * (5.0 - 1.6 * k)), ], 'top', 'Hazard', over='Deck')
    return part, [[(a * x, b * y, z) for x, y, z in half for a in (-1, 1) for b in (-1, 1)]]


def rock():
    """An island of stone: upright enough for drivers to see it, and round, so that nobody stays behind it."""
    part, luck, count = Part('Rock'), random.Random(4), 12
    rings = [[(r * f * math.cos(a), r * f * 0.85 * math.sin(a), z) for a, f in ((math.tau * k / count, 1 + 0.07 * math.sin(5 * k)) for k in range(count))]
             for r, z in ((4.6, -0.2), (4.4, 1.3), (3.9, 1.6), (3.6, 2.9), (2.4, 3.4), (1.6, 4.6), (0.6, 4.9))]
    part.loft([[(x, y, z + (luck.uniform(-0.15, 0.15) if z > 0 else 0)) for x, y, z in ring] for ring in rings], 'Rock')
    for f in part.bm.faces:
        if f.normal.z > 0.6: paint([f], 'DustPale')
        elif f.calc_center_median().z > 2: paint([f], 'RockPale')
    return part, [rings[0] + rings[1] + rings[3] + rings[5]]


def pressed_cars():
    """Three cars on their way through the press.  Each has a colour of its own below the paint that is asked for."""
    part, luck = Part('PressedCars'), random.Random(3)
    for row, colours in enumerate((('Red', 'Teal'), ('Hazard', 'Coat'), ('Blue', 'Orange'))):
        z = 0.02 + 0.42 * row
        for end, colour in zip((-1, 1), colours):
            bm = bmesh.new()
            bmesh.ops.create_cube(bm, size=1)
            bmesh.ops.subdivide_edges(bm, edges=bm.edges[:], cuts=2, use_grid_fill=True)
            for v in sorted(bm.verts, key=lambda v: tuple(round(c, 3) for c in v.co)):
                crush = 0.5 if abs(v.co.z) > 0.49 else 1
                v.co = (v.co.x * 1.62 + luck.uniform(-0.07, 0.07), v.co.y * 1.75 + luck.uniform(-0.07, 0.07), v.co.z * 0.42 + luck.uniform(-0.05, 0.05) * crush)
            part.add(bm, colour, 0, 1, (end * 0.82, luck.uniform(-0.05, 0.05), z + 0.21))
            for side in (-1, 1):
                part.box((luck.uniform(0.4, 0.9), 0.06, 0.09), (end * 0.8 + luck.uniform(-0.2, 0.2), side * 0.90, z + 0.22), luck.choice(('Glass', 'Chrome', 'Gap', 'Rust')), 0, (0, luck.uniform(-8, 8), 0), 1)
        part.lathe([(0.10, -0.10), (0.28, -0.12), (0.31, 0), (0.28, 0.12), (0.10, 0.10), (0.10, -0.10)], (luck.uniform(-0.9, 0.9), (-1) ** row * 0.92, z + 0.20), 'Rubber', 10, 'y')
    return part, [block(3.3, 1.85, 0, 1.3)]


def tyre_stack():
    part, tyre = Part('TyreStack'), [(0.22, -0.11), (0.36, -0.12), (0.40, 0), (0.36, 0.12), (0.22, 0.11), (0.22, -0.11)]
    for k, colour in enumerate(('Rubber', 'White', 'Rubber', 'Red')): part.lathe(tyre, (0.02 * (-1) ** k, 0.015 * (k % 3), 0.125 + 0.25 * k), colour, 12, 'z')
    return part, [drum(0.4, 1)]


def barrel():
    part = Part('Barrel')
    part.lathe([(0, 0), (0.28, 0), (0.30, 0.03), (0.29, 0.30), (0.31, 0.32), (0.29, 0.34), (0.29, 0.58), (0.31, 0.60), (0.29, 0.62), (0.30, 0.87), (0.28, 0.90),
                (0.26, 0.87), (0, 0.87)], (0, 0, 0), 'Red', 14, 'z', colours=['Red'] * 5 + ['Hazard'] + ['Red'] * 4 + ['Steel'] * 2)
    return part, [drum(0.3, 0.9)]


def crate():
    part = Part('Crate')
    for size in ((1.06, 0.86, 0.86), (0.86, 1.06, 0.86), (0.86, 0.86, 1.06)): part.box(size, (0, 0, 0.55), 'Wood', 0)  # one box would have its corners inside the beams, where no light falls
    for a in (-0.485, 0.485):
        for b in (-0.485, 0.485):
            part.box((1.1, 0.13, 0.13), (0, a, 0.55 + b), 'Wood', segments=1)
            part.box((0.13, 1.1, 0.13), (a, 0, 0.55 + b), 'Wood', segments=1)
            part.box((0.13, 0.13, 1.1), (a, b, 0.55), 'Wood', segments=1)
        part.box((0.05, 0.13, 1.25), (a * 1.08, 0, 0.55), 'Wood', 0.01, (45, 0, 0), 1)
        part.box((0.13, 0.05, 1.25), (0, a * 1.08, 0.55), 'Wood', 0.01, (0, 45, 0), 1)
    return part, [block(1.1, 1.1, 0, 1.1)]


def cone():
    part = Part('Cone').box((0.42, 0.42, 0.05), (0, 0, 0.025), 'Black', 0.01, segments=1)
    part.lathe([(0.16, 0.05), (0.125, 0.25), (0.085, 0.45), (0.035, 0.72), (0, 0.72)], (0, 0, 0), 'Orange', 10, 'z', colours=['Orange', 'White', 'Orange', 'Orange'])
    return part, [block(0.42, 0.42, 0, 0.72, taper=(0.2, 0.2))]


def lamp_post():
    part = Part('LampPost').box((1, 1, 0.9), (0, 0, 0.45), 'Hazard', 0.06, taper=(0.85, 0.85), segments=1)
    part.lathe([(0.17, 0.9), (0.10, 12)], (0, 0, 0), 'Grey', 8, 'z').box((0.14, 0.14, 1.2), (0, 0, 12.5), 'Grey', segments=1)
    for z in (12, 13):
        part.box((3.4, 0.14, 0.14), (0, 0, z), 'Grey', segments=1)
        for x in (-1.35, -0.45, 0.45, 1.35):
            part.box((0.74, 0.3, 0.62), (x, -0.16, z + 0.05), 'Black', 0.04, (22, 0, 0), 1)
            part.box((0.62, 0.04, 0.50), (x, -0.315, z - 0.012), 'Lamp', 0, (22, 0, 0))
    return part, [block(1, 1, 0, 0.9), block(0.34, 0.34, 0.9, 12)]


def grandstand():
    """Faces -Y; the crowd is part of it."""
    part, shirts = Part('Grandstand'), ['Red', 'Teal', 'White', 'Hazard', 'Blue', 'Orange', 'Grey']
    for row in range(6):
        part.box((17.6, 1, 0.5 + 0.55 * row), (0, row, 1.6 + 0.275 * row), 'Concrete', 0.03, segments=1)
        for seat in range(20):
            luck = (seat * 7 + row * 13 + seat * seat * row) % 11
            if luck < 2: continue
            x, y, z, shirt = seat * 0.87 - 8.3 + 0.1 * (luck % 3), row + 0.1, 1.85 + 0.55 * row, shirts[(luck + seat + row) % 7]
            part.box((0.40, 0.26, 0.62), (x, y, z + 0.32), shirt, 0).box((0.22, 0.22, 0.24), (x, y, z + 0.78), 'Wood', 0)
            if luck % 4 == 0:  # cheers
                for side in (-1, 1): part.box((0.09, 0.09, 0.55), (x + side * 0.24, y, z + 0.82), shirt, 0, (0, side * 12, 0))
    part.box((18, 6.4, 1.4), (0, 2.6, 0.7), 'ConcreteDark', 0.04, segments=1).box((18, 0.12, 0.95), (0, -0.62, 1.8), 'Red', segments=1)
    for k in range(9): part.box((0.9, 0.04, 0.5), (2 * k - 8, -0.69, 1.8), 'White', 0)
    for x in (-8.6, -2.9, 2.9, 8.6): part.box((0.25, 0.25, 7.4), (x, 5.5, 3.7), 'Grey', 0.03, segments=1)
    part.prism([(1.8, 7.9), (6, 6.9), (6, 7.1), (1.8, 8.2)], 18.4, 'Teal', 0.03, segments=1)
    for k in range(10): part.box((0.92, 0.05, 0.7), (1.84 * k - 8.28, 1.78, 7.75), 'White' if k % 2 else 'Hazard', 0)
    part.moves = spectator
    return part, [block(18, 7, 0, 3.5, (0, 2.6))]


def spectator(p):
    """Whoever sits where the point is jumps as a whole, and no two at the same time."""
    row = round(p.y - 0.1)
    if not 0 <= row <= 5 or abs(p.y - row - 0.1) > 0.2 or p.z < 1.84 + 0.55 * row or p.z > 2.95 + 0.55 * row: return 0, 0
    seat = round((p.x + 8.2) / 0.87)
    return -0.35 - 0.03 * ((seat * 5 + row * 3) % 7), (seat * 0.37 + row * 0.61) % 1


def board(name, text, ground, ink, size=1.0):
    """A billboard that faces -Y."""
    part = Part(name).box((8.4, 0.25, 3.6), (0, 0, 5.2), 'Grey', 0.04, segments=1).box((8, 0.1, 3.2), (0, -0.12, 5.2), ground, 0)
    for x in (-3, 3): part.box((0.35, 0.35, 5.5), (x, 0.25, 2.75), 'Grey', 0.03, segments=1)
    lines = text.split('\n')
    for row, line in enumerate(lines): part.letters(line, size, (0, -0.18, 5.2 + (len(lines) - 1 - 2 * row) * size * 0.72), ink)
    return part, [block(0.35, 0.35, 0, 5, (x, 0.25)) for x in (-3, 3)]


def billboard():
    """A lightning bolt and speed lines."""
    part, hulls = board('Billboard', '', 'Teal', 'White')
    for outline, colour, over in (([(-4, 3.6), (-1.2, 3.6), (0.8, 6.8), (-4, 6.8)], 'Hazard', 'Teal'),
                                  ([(-0.9, 3.6), (-0.2, 3.6), (1.8, 6.8), (1.1, 6.8)], 'White', 'Teal'),
                                  ([(-2.9, 5.0), (-1.6, 5.0), (-0.9, 6.4), (-2.2, 6.4)], 'Black', 'Hazard'),
                                  ([(-3.2, 3.9), (-1.5, 5.15), (-2.6, 5.15)], 'Black', 'Hazard'),
                                  *(([(x, 4), (x + 0.3, 4), (x + 0.8, 5), (x + 0.5, 5)], 'White', 'Teal') for x in (1.4, 2.0, 2.6, 3.2))):
        part.stencil(outline, 'front', colour, -1, over)
    return part, hulls


def board_paint(): return board('BoardPaint', 'MIND\nTHE PAINT', 'Red', 'White', 1.05)
def board_dents(): return board('BoardDents', 'DENTS', 'Hazard', 'Black', 1.9)
def board_social(): return board('BoardSocial', 'SECOND GEAR\nSOCIAL CLUB', 'Blue', 'White', 0.86)


def fence():
    part = Part('Fence')
    part.tube([(-2, 0, 0), (-2, 0, 3.0), (-2, -0.5, 3.5)], 0.05, 'Grey', 5)
    for z in (0.15, 1.5, 2.95): part.tube([(-2, 0, z), (2, 0, z)], 0.03, 'Grey', 3)
    for y, z in ((-0.2, 3.2), (-0.45, 3.45)): part.tube([(-2, y, z), (2, y, z)], 0.015, 'Steel', 3)
    for k in range(9): part.tube([(k * 0.44 - 1.76, 0, 0.15), (k * 0.44 - 1.76, 0, 2.95)], 0.016, 'Steel', 3)
    return part, [block(4, 0.1, 0, 3)]


def gantry():
    """The start: two lattice towers, a chequered beam and five lights."""
    part = Part('Gantry').box((15.2, 0.9, 1.5), (0, 0, 6.9), 'Black', 0.04, segments=1)
    for x in (-7, 7):
        part.box((1.3, 1.3, 0.5), (x, 0, 0.25), 'Concrete', 0.05, segments=1)
        for side in (-0.35, 0.35):
            for y in (-0.35, 0.35): part.box((0.12, 0.12, 6.6), (x + side, y, 3.3), 'Hazard', segments=1)
            for k in range(6): part.box((0.07, 0.05, 1.25), (x, side, 0.65 + k * 1.05), 'Hazard', 0, (0, 35 * (-1) ** k, 0))
    for row in range(3):
        for k in range(36):
            if (k + row) % 2 and not 10 < k < 25:
                for y in (-0.46, 0.46): part.box((0.4, 0.02, 0.4), (k * 0.4 - 7, y, 6.5 + row * 0.4), 'White', 0)
    for k in range(5):
        part.lathe([(0.30, 0), (0.30, -0.10), (0.22, -0.10), (0, -0.06)], (k * 0.95 - 1.9, -0.45, 6.9), 'Grey', 12, 'y',
                   colours=['Grey', 'Grey', 'TailLamp' if k < 3 else 'Gap'])
    return part, [block(1.3, 1.3, 0, 6, (x, 0)) for x in (-7, 7)] + [block(15.2, 0.9, 6.1, 7.7)]


def banner():
    """A tall flag beyond the wall; its cloth is paint."""
    part = Part('Banner').lathe([(0.07, 0), (0.04, 7.2), (0, 7.2)], (0, 0, 0), 'Grey', 6, 'z')
    cloth = [(0.06, 2.2), (0.9, 2.0), (1.15, 3.2), (1.2, 5.2), (1.0, 6.5), (0.55, 7.1), (0.06, 7.2)]
    part.loft([[(x, y + 0.10 * math.sin(2.5 * x + z), z) for x, z in cloth] for y in (-0.012, 0.012)], 'Coat')
    for low, high in ((2.9, 3.2), (5.6, 5.9)):
        for side in (-1, 1): part.stencil([(0, low), (1.3, low), (1.3, high), (0, high)], 'front', 'White', side, 'Coat')
    part.moves = lambda p: (0.26 * max(0, p.x - 0.08), 0.45 * max(0, p.x) + 0.04 * p.z)
    return part, []


def tree():
    """Some round crowns that grow into each other."""
    part = Part('Tree').lathe([(0.34, 0), (0.2, 0.6), (0.17, 2.4), (0, 2.4)], (0, 0, 0), 'Wood', 6, 'z')
    for x, y, z, wide, high, count in ((0, 0, 1.6, 1.75, 4.6, 10), (1.15, 0.5, 1.5, 1.15, 2.9, 8), (-0.95, -0.7, 1.9, 1.05, 2.6, 8), (0.2, -0.5, 4.2, 1.0, 2.3, 7)):
        profile = [(wide * r, high * h) for r, h in ((0, 0), (0.66, 0.10), (1, 0.36), (0.86, 0.66), (0.5, 0.9), (0, 1))]
        part.lathe(profile, (x, y, z), 'Leaf', count, 'z', colours=['LeafDark', 'LeafDark', 'Leaf', 'Leaf', 'Leaf'])
    return part, []


def digger():
    """A wheel of buckets on a long arm, which dug all this away."""
    part = Part('Digger')
    for x in (-7, 0, 7): part.box((4, 20, 3), (x, 0, 1.5), 'Black', 0.4, segments=1)
    part.box((17, 14, 3), (0, 0, 5), 'Hazard', 0.2, segments=1).box((9, 12, 7), (0, -2, 10), 'White', 0.2, segments=1).box((9.1, 9, 1.6), (0, -1.5, 11.4), 'Pane', 0)
    for x in (-2.2, 2.2):
        part.tube([(x, 0, 13), (x, 0, 33)], 0.5, 'Hazard', 5).tube([(x, 4, 9), (x, 44, 17)], 0.7, 'Hazard', 5).tube([(x, -4, 12), (x, -34, 20)], 0.7, 'Hazard', 5)
        part.tube([(x, 43, 17.4), (x, 0, 33), (x, -33, 20.4)], 0.14, 'Black', 4)
        for k in range(8): part.tube([(x, 4 + 5 * k, 9 + k), (-x, 9 + 5 * k, 10 + k)], 0.22, 'Hazard', 4)
    part.box((7, 6, 5), (0, -33, 18), 'ConcreteDark', 0.2, segments=1).box((2.4, 3, 3), (4.4, 10, 12.5), 'White', 0.1, segments=1)
    part.lathe([(6.6, -0.9), (6.6, 0.9), (5.6, 0.9), (5.6, -0.9)], (0, 47, 17), 'Rust', 20).lathe([(1.4, -1.4), (1.4, 1.4), (0, 1.4), (0, -1.4)], (0, 47, 17), 'Steel', 8)
    for k in range(10):
        a = math.tau * k / 10
        part.box((2.6, 2.6, 2.2), (0, 47 + 7.2 * math.cos(a), 17 + 7.2 * math.sin(a)), 'Hazard' if k % 2 else 'Rust', 0, (math.degrees(a), 0, 0), taper=(1, 0.6))
        if k % 2: part.tube([(0, 47, 17), (0, 47 + 6 * math.cos(a), 17 + 6 * math.sin(a))], 0.3, 'Steel', 4)
    return part, []


def big_wheel():
    """For those who have seen enough crashes."""
    part, axle, radius = Part('BigWheel'), 21, 18
    for y in (-1.6, 1.6):
        part.lathe([(radius, y - 0.2), (radius, y + 0.2), (radius - 0.7, y + 0.2), (radius - 0.7, y - 0.2)], (0, 0, axle), 'White', 32, 'y')
        for x in (-9, 9): part.tube([(x, 3 * y, 0), (0, 1.6 * y, axle)], 0.45, 'Blue', 6)
        for k in range(16):
            a = math.tau * k / 16
            part.tube([(0, y, axle), ((radius - 0.5) * math.cos(a), y, axle + (radius - 0.5) * math.sin(a))], 0.12, 'White', 3)
    part.lathe([(0, -3), (1.5, -3), (1.5, 3), (0, 3)], (0, 0, axle), 'Hazard', 10, 'y').box((24, 12, 0.8), (0, 0, 0.4), 'ConcreteDark', 0)
    for k in range(16):
        a, colour = math.tau * (k + 0.5) / 16, ('Red', 'Hazard', 'Teal', 'Orange')[k % 4]
        x, z = radius * math.cos(a), axle + radius * math.sin(a)
        part.box((2.2, 2.4, 0.9), (x, 0, z - 2.3), colour, 0.1, segments=1).box((2.5, 2.7, 0.3), (x, 0, z - 0.3), colour, 0.05, segments=1).box((0.15, 2.2, 1.8), (x, 0, z - 1.2), 'White', 0)
        part.box((0.5, 3.8, 0.5), (x * 0.985, 0, axle + (z - axle) * 0.985), 'Amber', 0)
    return part, []


def ship():
    """Carries boxes past the town, and never arrives."""
    part = Part('Ship')
    hull = [[(x * w, y, z) for x, y in ((0, 62), (6, 52), (8, 40), (8, -50), (6, -56), (-6, -56), (-8, -50), (-8, 40), (-6, 52))] for w, z in ((0.8, -3), (1, 3.5), (1, 4), (1.03, 9))]
    part.loft(hull, 'Rust')
    for f in part.bm.faces:
        if f.calc_center_median().z > 3.8: paint([f], 'Coat')
    part.box((14, 9, 16), (0, -44, 17), 'White', 0.2, segments=1).box((17, 6, 2), (0, -43, 22), 'Pane', 0).box((4, 4, 6), (0, -49, 27), 'Red', 0.1, segments=1)
    luck = random.Random(6)
    for row in range(11):
        for x in (-5, 0, 5): part.box((4.8, 6.8, 2.6 * (high := luck.choice((1, 2, 3, 3, 4)))), (x, 7.2 * row - 32, 9 + 1.3 * high), luck.choice(('Red', 'Teal', 'Hazard', 'Blue', 'Orange', 'Rust', 'White')), 0)
    return part, []


def car_wall(number):
    """A stretch of a wall of pressed cars, 14 m wide, its face towards -Y."""
    part, luck = Part(f'CarWall{number}'), random.Random(number)
    for column in range(4):
        for row in range(6 + luck.randrange(4)):
            part.box((3.4, 2.0, 0.56), (3.5 * column - 5.25 + luck.uniform(-0.15, 0.15), luck.uniform(-0.15, 0.15), 0.28 + 0.55 * row), luck.choice(('Red', 'Teal', 'Hazard', 'Blue', 'Rust', 'White', 'Orange', 'Grey')),
                     0, (luck.uniform(-3, 3), luck.uniform(-4, 4), luck.uniform(-5, 5)), taper=(luck.uniform(0.85, 1), luck.uniform(0.8, 1)))
    return part, []


def car_wall_1(): return car_wall(1)
def car_wall_2(): return car_wall(2)
def car_wall_3(): return car_wall(3)


def warehouse():
    """Scenery beyond the walls, like all that follows.  Its walls are paint."""
    part = Part('Warehouse')
    for k in range(4):
        y = 7 * k - 14
        part.prism([(y, 0), (y, 9), (y + 1, 12), (y + 7, 9), (y + 7, 0)], 24, 'Coat', 0)
        part.prism([(y - 0.15, 8.9), (y + 0.85, 12.15), (y + 1.1, 12.25), (y + 7, 9.2), (y + 7, 8.9), (y + 1, 11.9)], 24.6, 'Cladding', 0)
        part.loft([[(x, y + a, z + 0.1) for a, z in ((0.08, 9.35), (0.9, 11.8))] for x in (-11.4, 11.4)], 'Pane', closed=False)
    for side in (-1, 1):
        part.box((0.12, 28, 1.1), (side * 12.02, 0, 0.55), 'ConcreteDark', 0).box((28, 0.12, 1.1), (0, side * 14.02, 0.55), 'ConcreteDark', 0)
        for k in range(6):
            part.box((0.16, 2.9, 1.9), (side * 12, k * 4.6 - 11.5, 6.3), 'White', 0).box((0.24, 2.5, 1.5), (side * 12, k * 4.6 - 11.5, 6.3), 'Pane', 0)
        for k in range(5):
            part.box((2.9, 0.16, 1.9), (k * 4.5 - 9, side * 14, 6.3), 'White', 0).box((2.5, 0.24, 1.5), (k * 4.5 - 9, side * 14, 6.3), 'Pane', 0)
        for y in (-7.5, 3): part.box((0.3, 5, 4.4), (side * 12, y, 2.2), 'Cladding', 0).box((0.34, 5.4, 0.4), (side * 12, y, 4.5), 'Hazard', 0)
        part.box((5, 0.3, 4.4), (side * 4.6, side * 14, 2.2), 'Cladding', 0).box((5.4, 0.34, 0.4), (side * 4.6, side * 14, 4.5), 'Hazard', 0)
    return part, []


def flats():
    """A tower block of the town behind."""
    part = Part('Flats').box((13, 11, 30), (0, 0, 15), 'Coat', 0).box((13.5, 11.5, 0.8), (0, 0, 30), 'White', 0).box((4, 4, 2.4), (2, 1, 31.4), 'ConcreteDark', 0)
    for k in range(9): part.box((13.1, 9.4, 1.5), (0, 0, 3.6 + 3.1 * k), 'Pane', 0).box((11.2, 11.1, 1.5), (0, 0, 3.6 + 3.1 * k), 'Pane', 0)
    for x in (-2.2, 2.2): part.box((0.5, 11.3, 29), (x, 0, 14.5), 'Coat', 0)
    return part, []


def crane():
    """A tower crane; somebody always builds something."""
    part = Part('Crane').box((1.6, 1.6, 38), (0, 0, 19), 'Hazard', 0).box((2.2, 2.0, 2.2), (0, -1.2, 37.4), 'White', 0.1, segments=1).box((1.8, 0.1, 1.1), (0, -2.25, 37.6), 'Glass', 0)
    for k in range(12):
        for axis in (0, 1): part.box((1.2, 1.64, 2.2) if axis else (1.64, 1.2, 2.2), (0, 0, 2 + 3 * k), 'Gap', 0)
    part.box((1.1, 34, 1.1), (0, 11, 39.4), 'Hazard', 0).box((1.6, 3, 2.6), (0, -5, 38.4), 'ConcreteDark', 0)
    part.tube([(0, -5, 40), (0, 0, 44.5), (0, 22, 40)], 0.12, 'Black', 4).tube([(0, 19, 39), (0, 19, 24)], 0.06, 'Black', 3).box((2.4, 1.2, 1.2), (0, 19, 23.6), 'Red', 0)
    return part, []


def dancer():
    """A tube of cloth in the wind of a fan."""
    part, bends = Part('Dancer').box((1.1, 1.1, 0.8), (0, 0, 0.4), 'Black', 0.08, segments=1), [(0, 0), (0.1, 1.2), (0.45, 2.4), (0.35, 3.6), (-0.15, 4.7), (-0.75, 5.7), (-1.0, 6.6)]
    part.tube([(x, 0, z + 0.7) for x, z in bends], 0.42, 'Coat', 10)
    part.tube([(0.0, 0, 5.2), (0.9, -0.1, 5.9), (1.5, 0, 7.0), (1.4, 0, 7.8)], 0.16, 'Coat', 7).tube([(-0.3, 0, 5.1), (-1.3, 0.1, 5.0), (-2.0, 0, 4.3), (-2.7, 0, 4.5)], 0.16, 'Coat', 7)
    for x in (-1.05, -0.68): part.box((0.20, 0.06, 0.26), (x, -0.42, 6.55), 'White', 0.03, segments=1).box((0.09, 0.05, 0.12), (x + 0.02, -0.46, 6.52), 'Black', 0)
    part.box((0.42, 0.06, 0.13), (-0.78, -0.43, 6.12), 'Black', 0, (0, 20, 0))
    for k in range(5): part.tube([(-1.0 + 0.16 * (k - 2), 0, 7.25), (-1.15 + 0.3 * (k - 2), 0, 7.85)], 0.05, 'Hazard', 4)
    part.moves = lambda p: (0.9 * (max(0, p.z - 0.8) / 7) ** 1.4, 0.09 * p.z)  # the air climbs up in it
    return part, []


def blimp():
    """Carries the name of the game over the arena."""
    part = Part('Blimp')
    hull = [(0.2, 15), (1.4, 14), (2.6, 12), (3.6, 9), (4.3, 5), (4.5, 0), (4.3, -5), (3.5, -10), (2.2, -14), (0.9, -17), (0, -17.6)]
    part.lathe([(0, 15.1), *hull], (0, 0, 0), 'Coat', 20, colours=['Hazard', 'Hazard', 'Hazard', 'White', 'Coat', 'Coat', 'Coat', 'Coat', 'White', 'Hazard', 'Hazard'])
    for turn in (45, 135, 225, 315): part.box((4.2, 0.3, 4.4), (-14.4, 3.0 * math.cos(math.radians(turn)), 3.0 * math.sin(math.radians(turn))), 'Hazard', 0.1, (turn - 90, 0, 0), 1, (0.6, 1))
    part.box((6, 1.9, 1.5), (1, 0, -5.0), 'White', 0.3).box((5, 1.96, 0.5), (1.2, 0, -4.9), 'Glass', 0.05, segments=1)
    return part, []


def blimp_name():
    """What stands on it, apart: it can be read from afar, where the blimp itself is drawn more coarsely."""
    part = Part('BlimpName')
    for side, turn in ((-1, 0), (1, 180)):
        name = Part('Side').letters('BRAKKA', 3.3, (0, 0, 0), 'White', turn=(90, 0, turn), steps=1).slice('z', [-0.8, 0, 0.8])
        for v in name.bm.verts: v.co.y = side * (0.12 + math.sqrt(4.5 ** 2 - v.co.z ** 2) - 0.012 * v.co.x ** 2)  # round the hull
        part.join(name.bm)
    return part, []


def pennants(part, start, end, sag):
    """Little flags on a line between two points."""
    part.moves = lambda p: (0.14, (0.31 * p.x + 0.23 * p.y) % 1)
    start, end = Vector(start), Vector(end)
    length = (end - start).length
    along, count = (end - start) / length, round(length / 1.1)
    points = [start + (end - start) * k / count - Vector((0, 0, sag * 4 * k / count * (1 - k / count))) for k in range(count + 1)]
    part.tube(points, 0.025, 'Black', 3)
    across = along.cross(Vector((0, 0, 1))).normalized() * 0.012
    for k, point in enumerate(points[:-1]):
        tip = [point + along * a - Vector((0, 0, down)) for a, down in ((0.1, 0), (0.9, 0), (0.5, 1.15))]
        part.loft([[p + across * side for p in tip] for side in (-1, 1)], ('Red', 'White', 'Hazard', 'White', 'Teal', 'White')[k % 6])


def striped(part, count, colour='White', over='Coat'):
    """Gives every other slice round the z axis another colour: awnings, balloons."""
    for f in part.bm.faces:
        middle = f.calc_center_median()
        if f.material_index == INDEX[over] and int(math.atan2(middle.y, middle.x) / math.tau * count + count) % 2: paint([f], colour)
    return part


def person(part, x, y, z, shirt, arms):
    """Stands and looks towards -Y."""
    part.box((0.36, 0.24, 0.7), (x, y, z + 0.35), 'Blue' if arms else 'Grey', 0).box((0.44, 0.28, 0.62), (x, y, z + 1.0), shirt, 0).box((0.24, 0.24, 0.26), (x, y, z + 1.46), 'Wood', 0)
    for side in (-1, 1) if arms else (): part.box((0.1, 0.1, 0.6), (x + side * 0.26, y, z + 1.5), shirt, 0, (0, side * 12, 0))


def fans():
    """Those who got no seat: 12 m of them behind a wall, which is to their south.  Some have brought a flag."""
    part, luck, shirts = Part('Fans'), random.Random(12), ['Red', 'Teal', 'White', 'Hazard', 'Blue', 'Orange']
    spots = [(0.75 * k - 5.6 + luck.uniform(-0.2, 0.2), luck.choice((0, 0.9, 1.7))) for k in range(16)]
    for k, (x, y) in enumerate(spots):
        person(part, x, y, 0.35 * y, luck.choice(shirts), k % 3 == 0)
        if k % 5: continue
        part.tube([(x + 0.3, y, 1.2), (x + 0.4, y, 3.4)], 0.03, 'Grey', 3)
        part.loft([[(x + 0.4 + a, y + b, z) for a, z in ((0, 2.6), (1.3, 2.7), (1.3, 3.3), (0, 3.4))] for b in (-0.01, 0.01)], ('Coat', 'Hazard', 'White')[k // 5 % 3], closed=True)
    part.box((12, 1.1, 0.32), (0, 0.9, 0.16), 'Plank', 0).box((12, 1.1, 0.6), (0, 1.9, 0.3), 'Plank', 0)

    def jumps(p):
        if p.z < 0.3: return 0, 0
        number = min(range(len(spots)), key=lambda k: abs(p.x - spots[k][0]) + abs(p.y - spots[k][1]))
        return -0.3 - 0.04 * (number % 5), number * 0.37 % 1
    part.moves = jumps
    return part, []


def tyre_wall():
    """5 m of bundled tyres before a race track, their faces towards -Y.  The middle row is painted."""
    part, profile = Part('TyreWall'), [(0.34, 0), (0.43, 0.08), (0.43, 0.28), (0.34, 0.36)]
    for k in range(6):
        for row in range(3):
            part.lathe([(r, z + 0.36 * row) for r, z in profile], (0.834 * k - 2.085, 0.4, 0.01 * (k % 3)), 'Coat' if row == 1 else 'Rubber', 5, 'z', arc=(180, 360))
    part.box((5, 0.5, 0.04), (0, 0.42, 1.09), 'Rubber', 0).box((5, 0.08, 1), (0, 0.66, 0.5), 'Gap', 0)
    return part, []


def hoarding(name, text, ground, ink):
    """An advertisement of 9 m behind a wall, its face towards -Y."""
    part = Part(name).box((9, 0.12, 1.5), (0, 0, 1.95), ground, 0).box((9.2, 0.16, 0.14), (0, 0, 2.75), 'White', 0)
    for x in (-3, 3): part.box((0.16, 0.16, 1.4), (x, 0.12, 0.7), 'Grey', 0)
    return part.letters(text, 1.0, (0, -0.07, 1.95), ink, steps=1), []


def hoarding_brakka(): return hoarding('HoardingBrakka', 'BRAKKA', 'Black', 'Hazard')
def hoarding_paint(): return hoarding('HoardingPaint', 'MIND THE PAINT', 'Red', 'White')
def hoarding_tank(): return hoarding('HoardingTank', 'FULL TANK CLUB', 'Teal', 'White')


def tent():
    """A striped marquee, 9 m wide."""
    part = Part('Tent')
    part.lathe([(0.1, 5.6), (1.2, 4.5), (4.6, 3.0), (4.6, 2.5)], (0, 0, 0), 'Coat', 16, 'z')
    striped(part, 16).lathe([(4.3, 2.6), (4.3, 0), (4.25, 0), (4.25, 2.6)], (0, 0, 0), 'White', 16, 'z', arc=(-50, 230))
    part.tube([(0, 0, 5.4), (0, 0, 7)], 0.06, 'Grey', 4)
    for turn in (245, 295): part.tube([(4.4 * math.cos(math.radians(turn)), 4.4 * math.sin(math.radians(turn)), z) for z in (0, 2.7)], 0.08, 'Wood', 5)
    part.loft([[(a, b, z) for a, z in ((0, 6.2), (1.4, 6.4), (0, 7))] for b in (-0.01, 0.01)], 'Red')
    part.moves = lambda p: (0.2 * max(0, p.x) if p.z > 6 else 0, 0.5 * max(0, p.x))
    return part, []


def camper():
    """Somebody stays for the whole weekend."""
    part = Part('Camper').box((2.3, 5.6, 2.0), (0, -0.3, 1.6), 'White', 0.12, segments=1).box((2.34, 5.62, 0.5), (0, -0.3, 1.2), 'Coat', 0).box((2.1, 1.3, 1.1), (0, 3.0, 1.15), 'White', 0.1, segments=1)
    part.box((1.9, 0.1, 0.8), (0, 2.52, 2.05), 'Glass', 0).box((1.6, 0.9, 0.5), (0, -1, 2.8), 'White', 0.1, segments=1)
    for side in (-1, 1):
        for y in (-2, 0): part.box((0.06, 1.2, 0.6), (side * 1.16, y, 2.05), 'Glass', 0)
        for y in (-1.9, 2.1): part.lathe([(0, -0.12), (0.38, -0.12), (0.38, 0.12), (0, 0.12)], (side * 1.05, y, 0.38), 'Rubber', 8)
    part.loft([[(x, y, 2.6 - 0.25 * (x - 1.1)) for x in (1.1, 3.4)] for y in (-2.4, 1.2)], 'Coat', closed=False)
    for y in (-2.3, 1.1): part.tube([(3.35, y, 0), (3.35, y, 2.05)], 0.04, 'Grey', 3)
    return part.box((1, 1, 0.7), (2.5, -0.6, 0.35), 'Wood', 0), []


def balloon():
    """Carries people who like their crashes small."""
    part = Part('Balloon').lathe([(0, 17), (3.6, 16.2), (6.2, 13.6), (7, 10.4), (6.2, 7), (3.9, 3.4), (1.5, 0.4)], (0, 0, 0), 'Coat', 20, 'z')
    striped(part, 10)
    part.lathe([(6.98, 10.9), (7.12, 10.3), (6.9, 9.4)], (0, 0, 0), 'Hazard', 20, 'z').box((1.7, 1.7, 1.4), (0, 0, -3.4), 'Wood', 0.1, segments=1)
    for x in (-0.75, 0.75):
        for y in (-0.75, 0.75): part.tube([(x, y, -2.8), (1.2 * x, 1.2 * y, 0.6)], 0.05, 'Black', 3)
    return part, []


def footbridge():
    """Over a race track, along X; its sides advertise."""
    part = Part('Footbridge').box((24, 2.2, 0.4), (0, 0, 6.4), 'Steel', 0)
    for y in (-1.1, 1.1): part.box((24, 0.12, 1.7), (0, y, 7.3), 'Hazard', 0).box((24, 0.2, 0.16), (0, y, 8.2), 'Black', 0)
    for side, turn in ((-1, 0), (1, 180)): part.letters('NO BRAKES REQUIRED', 1.1, (0, side * 1.18, 7.3), 'Black', turn=(90, 0, turn), steps=1)
    for x in (-10.6, 10.6):
        for y in (-0.9, 0.9): part.box((0.3, 0.3, 6.3), (x, y, 3.15), 'Grey', 0)
        for k in range(3): part.box((0.12, 2.3, 0.12), (x, 0, 1.4 + 1.9 * k), 'Grey', 0, (38 * (-1) ** k, 0, 0))
        part.prism([(1, 6.4), (1, 6.1), (9.4, 0), (10, 0)], 1.6, 'Steel', 0, x)
    return part, []


def scrap_heap():
    """A mountain of what is left of cars, 26 m wide."""
    part, luck = Part('ScrapHeap'), random.Random(5)
    rings = [[(r * f * math.cos(a), r * f * math.sin(a), z * (1 if z < 1 else luck.uniform(0.9, 1.1))) for a, f in ((math.tau * k / 14, luck.uniform(0.88, 1.12)) for k in range(14))]
             for r, z in ((13, -0.3), (10.6, 2.2), (7.6, 5), (4.6, 7.6), (1.8, 9.2), (0.1, 9.7))]
    part.loft(rings, 'RustDark')
    colours = ('Rust', 'Red', 'Teal', 'Blue', 'Hazard', 'White', 'Grey', 'Orange', 'Rust', 'RustDark', 'Grey', 'RustDark')
    for k in range(120):
        up = 1 - math.sqrt(luck.random())
        a, away, size = k * 2.4, 12.4 * (1 - up) + 0.5, luck.uniform(1, 1.6)
        part.box((3.4 * size, 1.7 * size, 1.0 * size), (away * math.cos(a), away * math.sin(a), 0.2 + 9.4 * up), luck.choice(colours), 0,
                 (luck.uniform(-35, 35), luck.uniform(-35, 35), luck.uniform(0, 180)), taper=(luck.uniform(0.5, 0.9), luck.uniform(0.7, 0.95)))
    for k in range(12):
        a, up = k * 2.1 + 1, luck.uniform(0.05, 0.8)
        away = 12.6 * (1 - up) + 0.8
        part.lathe([(0.2, -0.15), (0.5, -0.15), (0.5, 0.15), (0.2, 0.15)], (away * math.cos(a), away * math.sin(a), 0.5 + 9.4 * up), 'Rubber', 8, 'x', turn=(0, luck.uniform(0, 90), luck.uniform(0, 180)))
    return part, []


def magnet():
    """A crane whose magnet has caught a car, which swings 27 m before it, 10 m up."""
    part = Part('Magnet')
    for x in (-2.6, 2.6): part.box((1.5, 8, 1.7), (x, 0, 0.85), 'Black', 0.3, segments=1)
    part.box((6, 7, 3.6), (0, -1, 3.7), 'Hazard', 0.2, segments=1).box((5.9, 2.2, 2.2), (0, -4.8, 3.3), 'ConcreteDark', 0.2, segments=1).box((2.2, 2.6, 2.6), (2.2, 3.2, 4.4), 'White', 0.1, segments=1).box((2.26, 2.2, 1.2), (2.2, 3.45, 4.7), 'Glass', 0)
    boom = [((1.1 - 0.09 * k), 2.5 + 3.06 * k, 4.4 + 2.58 * k, 1.9 - 0.16 * k) for k in range(9)]
    for k, (a, b) in enumerate(zip(boom, boom[1:])):  # solid: from afar thin bars would vanish
        part.loft([[(side * x, y + up * 0.45 * high, z + up * high) for side, up in ((-1, 0), (1, 0), (1, 1), (-1, 1))] for x, y, z, high in (a, b)], 'White' if k % 2 else 'Red')
    part.tube([(0, -5, 5), (0, -3, 11), (0, 27, 25.4)], 0.07, 'Black', 3).tube([(0, 27, 25), (0, 27, 14)], 0.07, 'Black', 3)
    part.lathe([(0, 14.2), (0.5, 14), (1.7, 13.4), (1.7, 12.9), (0, 12.9)], (0, 27, 0), 'Grey', 12, 'z')
    part.box((1.9, 4.4, 0.75), (0, 27, 11.7), 'Teal', 0.1, (0, 14, 8), 1).box((1.6, 2.2, 0.7), (0.1, 26.8, 12.4), 'Teal', 0.1, (0, 14, 8), 1, (0.85, 0.7)).box((1.66, 1.7, 0.4), (0.1, 26.8, 12.35), 'Glass', 0, (0, 14, 8))
    for x in (-0.95, 0.95):
        for y in (-1.4, 1.5): part.lathe([(0, -0.12), (0.38, -0.12), (0.38, 0.12), (0, 0.12)], (x, 27 + y, 11.35 - 0.2 * x), 'Rubber', 8)
    part.moves = lambda p: (0.35 * max(0, 25 - p.z) / 13 if abs(p.y - 27) < 3.5 else 0, 0)  # all of it swings alike
    return part, []


def boat():
    """A day out on the water."""
    part = Part('Boat')
    part.loft([[(x * w, y * l, z) for x, y in ((0, 5), (1.1, 2.4), (1.35, 0), (1.2, -3.6), (-1.2, -3.6), (-1.35, 0), (-1.1, 2.4))] for w, l, z in ((0.5, 0.85, -0.5), (1, 1, 0.9), (0.9, 0.96, 0.9), (0.8, 0.9, 0.5))], 'White')
    part.box((2.0, 5, 0.06), (0, -0.6, 0.6), 'Plank', 0).tube([(0, 0.6, 0.4), (0, 0.6, 11)], 0.07, 'Wood', 5).tube([(0, 0.6, 1.6), (0.5, -3.6, 1.7)], 0.05, 'Wood', 4)
    for points, colour in (([(0, 0.4, 10.8), (0, 0.4, 1.8), (0.5, -3.5, 1.9), (0.7, -1.2, 5.5)], 'Coat'), ([(0, 0.8, 9.6), (0, 4.7, 1.2), (0.5, 1.5, 1.8)], 'White')):
        part.loft([[(x + side, y, z) for x, y, z in points] for side in (-0.02, 0.02)], colour)
    part.moves = lambda p: (0.12, 0)
    return part, []


def cactus():
    part = Part('Cactus').lathe([(0.45, 0), (0.5, 2), (0.48, 4.4), (0.3, 4.9), (0, 5)], (0, 0, 0), 'LeafDark', 8, 'z')
    for side, low, high in ((-1, 1.8, 3.9), (1, 2.5, 4.6)):
        part.tube([(0, 0, low), (side * 1.1, 0, low + 0.1), (side * 1.35, 0, low + 0.6), (side * 1.35, 0, high)], 0.3, 'LeafDark', 7)
    return part, []


def chimney():
    part = Part('Chimney')
    part.lathe([(2.2, 0), (1.9, 12), (1.8, 16), (1.7, 20), (1.6, 24), (1.5, 28), (1.7, 28.2), (1.7, 28.8), (1.2, 28.8), (1.2, 27)], (0, 0, 0), 'Concrete', 14, 'z',
               colours=['Concrete', 'Red', 'White', 'Red', 'White', 'Grey', 'Grey', 'Grey', 'Gap'])
    return part, []


ALL = [wall, container, barrier, ramp, jump, hump, rock, pressed_cars, tyre_stack, barrel, crate, cone, lamp_post, grandstand, billboard, board_paint, board_dents, board_social, fence, gantry, banner, tree, warehouse, chimney, flats, crane, dancer, blimp, blimp_name, digger, big_wheel, ship, car_wall_1, car_wall_2, car_wall_3,
       fans, tyre_wall, hoarding_brakka, hoarding_paint, hoarding_tank, tent, camper, balloon, footbridge, scrap_heap, magnet, boat, cactus]


class Stock:
    """The finished pieces, to be placed any number of times.  Copies share their mesh, in Blender and in the file."""

    def __init__(self): self.builders, self.pieces, self.count = {name_of(build): build for build in ALL}, {}, {}

    def piece(self, name):
        """The finished object and the hulls it collides with."""
        if name not in self.pieces:
            part, hulls = self.builders[name]()
            piece = finish(part, tidy=True)
            bpy.context.view_layer.update()
            bake_shade([piece], reach=2.5, rays=32, ground='Blimp' not in name)
            self.pieces[name] = piece, hulls
            bpy.context.scene.collection.objects.unlink(piece)
        return self.pieces[name]

    def place(self, name, x, y, turn=0, z=0, size=1, wide=1, **extras):
        """wide stretches a copy from side to side."""
        self.count[name] = self.count.get(name, 0) + 1
        copy = self.piece(name)[0].copy()
        copy.name = f'{name}.{self.count[name]:03}'
        copy.location, copy.rotation_euler, copy.scale = (x, y, z), (0, 0, math.radians(turn)), (size * wide, size, size)
        for key, value in extras.items(): copy[key] = value
        bpy.context.scene.collection.objects.link(copy)


def name_of(build): return ''.join(word.capitalize() for word in build.__name__.split('_'))


def main():
    """Writes each piece that cars can touch as a model of its own, for props that stand alone."""
    for build in ALL:
        start()
        part, hulls = build()
        if not hulls: continue
        piece = finish(part, tidy=True)
        for n, hull in enumerate(hulls): collider(f'Collider{part.name}{n or ""}', hull)
        bpy.context.view_layer.update()
        bake_shade([piece], reach=2.5, rays=32)
        write('Arenas/Pieces/' + part.name)


if __name__ == '__main__': main()
