"""The hall in which devices are tried, open to the sky.  What moves in it, or is placed by the level, comes from devices.py."""
from kit import *
from arenas import pieces
from arenas.ground import Ground, turned

HALF, SOUTH, DOOR, NORTH, HIGH = 13, -15, -5, 27, 5  # its inner sides, the wall with the shutter, and how high the walls are
MIDDLE, LONG = (NORTH + SOUTH) / 2, NORTH - SOUTH
TRUSSES = (2, 8, 14, 20)


def wall(walls, width, length, x, y):
    """Blue below, where people lean, and pale above."""
    walls.box((width, length, HIGH - 1.2), (x, y, (HIGH + 1.2) / 2), 'Line', 0).box((width + 0.06, length + 0.06, 1.2), (x, y, 0.6), 'Blue', 0)
    collider(f'ColliderWall.{x}.{y}', pieces.block(width, length, 0, HIGH, (x, y)))


def truss(steel, y):
    """Lies on the walls, and signs hang from it."""
    for z in (HIGH - 0.5, HIGH + 0.1): steel.box((2 * HALF + 0.4, 0.14, 0.14), (0, y, z), 'Grey', 0)
    for k in range(20):
        x = 1.3 * k - 12.35
        steel.tube([(x - 0.65 * (-1) ** k, y, HIGH - 0.45), (x + 0.65 * (-1) ** k, y, HIGH + 0.05)], 0.035, 'Grey', 4)
    for side in (-1, 1):
        if (side, y) != (1, 8): steel.box((0.3, 0.5, HIGH - 0.5), (side * (HALF - 0.13), y, HIGH / 2 - 0.25), 'Grey', 0.02, segments=1)  # there the gates hang


def sign(signs, name, line, x, y, colour, z=3.35):
    """Hangs from a truss and is read on the way in."""
    wide = max(0.27 * len(name), 0.125 * len(line)) + 0.5
    signs.box((wide, 0.07, 1.0), (x, y - 0.15, z), 'White', 0.02, segments=1).box((wide - 0.1, 0.07, 0.9), (x, y - 0.16, z), colour, 0.01, segments=1)
    signs.letters(name, 0.36, (x, y - 0.2, z + 0.14), 'White', steps=3).letters(line, 0.15, (x, y - 0.2, z - 0.28), 'White', steps=2)
    signs.letters(name, 0.36, (x, y - 0.11, z), colour, 0, (90, 0, 180), 3)  # for those who come back
    for side in (-1, 1): signs.tube([(x + side * (wide / 2 - 0.2), y - 0.15, z + 0.5), (x + side * (wide / 2 - 0.2), y, HIGH - 0.5)], 0.02, 'Black', 4)


start()
stock = pieces.Stock()

# The house.
walls, steel, signs = Part('Walls'), Part('Steel'), Part('Signs')
for side in (-1, 1): wall(walls, 0.4, LONG + 0.8, side * (HALF + 0.2), MIDDLE)
for y in (SOUTH - 0.2, NORTH + 0.2): wall(walls, 2 * HALF, 0.4, 0, y)
for side in (-1, 1): wall(walls, HALF - 1.8, 0.4, side * (HALF + 1.8) / 2, DOOR)
walls.box((3.6, 0.4, HIGH - 3.2), (0, DOOR, (HIGH + 3.2) / 2), 'Line', 0)
collider('ColliderLintel', pieces.block(3.6, 0.4, 3.2, HIGH, (0, DOOR)))
walls.slice('x', [2 * k - 12 for k in range(13)]).slice('y', [2 * k - 14 for k in range(21)]).slice('z', [0.3, 2.2, 3.6])  # for the shade
for side in (-1, 1):
    steel.box((0.5, LONG + 0.9, 0.12), (side * (HALF + 0.2), MIDDLE, HIGH + 0.03), 'Hazard', 0)
    steel.box((0.16, 0.52, 3.2), (side * 1.88, DOOR, 1.6), 'Hazard', 0.02, segments=1)
for y in (SOUTH - 0.2, DOOR, NORTH + 0.2): steel.box((2 * HALF, 0.5, 0.12), (0, y, HIGH + 0.03), 'Hazard', 0)
steel.box((3.92, 0.52, 0.16), (0, DOOR, 3.28), 'Hazard', 0.02, segments=1)
steel.box((3.8, 0.3, 0.5), (0, DOOR - 0.3, 3.6), 'Steel', 0.05, segments=1)  # where the shutter rolls up
for y in TRUSSES: truss(steel, y)

# What there is to do, in the order in which one comes by.
signs.letters('WORKSHOP', 0.66, (0, DOOR - 0.23, 4.4), 'Red', 0.05, steps=6)
for x, word in ((-4.4, 'TOUCH'), (5, 'EVERYTHING')): signs.letters(word, 0.8, (x, DOOR - 0.21, 2.6), 'Blue', steps=5)
sign(signs, 'ALARM', "MIND THE BEAM", 0, 2, 'Red', 3.6)
sign(signs, 'GATES', 'STAND ON A OR B. CRATES CAN TOO', 8, 2, 'Blue')
sign(signs, 'TINS', 'ONE STEP, ONE TIN', -8.5, 8, 'Teal')
sign(signs, 'POPCORN', 'STEP ON IT, THEN STEP BACK', -8.5, 14, 'Orange')
sign(signs, 'QUESTIONS', 'ASK THE STAFF', 0, 14, 'Blue')
sign(signs, 'TARGETS', 'AIM FOR AN ARM', 0, 20, 'Red', 3.6)

# A pan with a striped side, and a tub for somebody shy.
pan = Part('Pan').lathe([(0, 0.08), (1.12, 0.08), (1.2, 0.75), (1.27, 0.75), (1.19, 0), (0, 0)], (-8.5, 17.5, 0), 'Steel', 24, 'z', colours=['Black', 'Black', 'Hazard', 'Red', 'Black'])
for face in pan.bm.faces:
    x, y, _ = face.calc_center_median()
    if face.material_index == INDEX['Red'] and math.degrees(math.atan2(y - 17.5, x + 8.5)) // 15 % 2: paint([face], 'White')
for k in range(12): collider(f'ColliderPan.{k}', [(*turned((x, y), 30 * k, (-8.5, 17.5)), z) for x in (1.14, 1.3) for y in (-0.36, 0.36) for z in (0, 0.75)])
collider('ColliderPanFloor', pieces.block(2.3, 2.3, 0, 0.08, (-8.5, 17.5)))
tub = Part('Tub').lathe([(0.46, 0.04), (0.46, 1.02), (0.52, 1.04), (0.54, 1), (0.5, 0.75), (0.52, 0.72), (0.5, 0.69), (0.5, 0.35), (0.52, 0.32), (0.5, 0.29), (0.5, 0)], (-8.5, 2.5, 0), 'Red', 20, 'z',
                        colours=['Gap', 'Steel', 'Steel', 'Red', 'Red', 'Red', 'Hazard', 'Red', 'Red', 'Red'])
collider('ColliderTub', pieces.block(1, 1, 0, 1.04, (-8.5, 2.5)))

# Lockers for whoever works here.
lockers = Part('Lockers').box((0.55, 4.4, 0.1), (HALF - 0.3, -10, 0.05), 'Black', 0)
for k, colour in enumerate(('Teal', 'Teal', 'Hazard', 'Teal', 'Red', 'Teal', 'Teal')):
    y = 0.62 * k - 11.86
    lockers.box((0.5, 0.6, 1.9), (HALF - 0.3, y, 1.05), colour, 0.02, segments=1).box((0.02, 0.04, 0.16), (HALF - 0.56, y + 0.2, 1.1), 'Black', 0)
    for z in (1.62, 1.7, 1.78): lockers.box((0.02, 0.3, 0.025), (HALF - 0.55, y, z), 'Black', 0)
collider('ColliderLockers', pieces.block(0.6, 4.4, 0, 2, (HALF - 0.3, -10)))

# The wall of gates has a board to hang on.
board = Part('Board').box((0.1, 11.2, 3.5), (HALF - 0.05, 8, 2.3), 'ConcreteDark', 0.03, segments=1)

# What always stands about in such places.
for x, y in ((-12.3, -14.2), (-11.4, -14.4), (-12.2, -13.3), (12.2, -6), (12.3, 18), (11.5, 18.4), (-12.2, 25.8), (-11.3, 26.2)): stock.place('TyreStack', x, y, 50 * x)
for x, y in ((12.4, -14.3), (11.6, -14.5), (12.3, -13.5), (-12.4, 11.2), (-12.4, 12)): stock.place('Barrel', x, y, 40 * x)
for x, y in ((-12.3, -13.3), (-11.4, -14.4), (12.2, -6), (12, 18.2), (-11.8, 26), (12.2, -14.2), (-12.4, 11.6)): collider(f'ColliderStuff.{x}.{y}', pieces.block(1.2, 1.2, 0, 1, (x, y)))

# Over the walls one sees the town.
for x, y, turn, z, size in ((-70, 60, 10, -4, 1), (-38, 110, 0, -8, 1.1), (30, 130, 8, -6, 1.2), (66, 84, -6, -10, 1), (90, 20, 4, -8, 1), (-95, 0, 90, -6, 1.1)): stock.place('Flats', x, y, turn, z, size, paint='c9b79c')
stock.place('Crane', 26, 62, 200)
stock.place('Chimney', -24, 70)
stock.place('Blimp', -30, 120, 160, 46, paint='c93a26')
stock.place('BlimpName', -30, 120, 160, 46)

# The floor: a grid for its shade, and all that is painted on it.
floor, marks = Part('Floor'), Ground(seed=8)
bmesh.ops.create_grid(floor.bm, x_segments=2 * HALF, y_segments=LONG, size=0.5)
for v in floor.bm.verts: v.co = (v.co.x * 2 * HALF, v.co.y * LONG + MIDDLE, 0)
paint(floor.bm.faces, 'Asphalt')
marks.joints(60, 5)
for side in (-1, 1):
    for y, long in ((-10, 9.2), (7.5, 24)): marks.stripe(side * 1.6, y, 0.12, long, 'LineYellow')
for x, y, width, length in ((7.3, 8, 5.4, 10.6), (-8.5, 7.4, 6, 5), (-8.5, 16.4, 6, 6)):  # a frame round each place
    for side in (-1, 1):
        marks.stripe(x + side * width / 2, y, 0.1, length)
        marks.stripe(x, y + side * length / 2, width + 0.1, 0.1)
marks.stripe(0, 19, 20, 0.16, 'LineYellow')
for x in (7.2, 10.4): marks.stripe(x, 23.4, 0.12, 5.4)
marks.words('P', 0.9, 8.8, 20.2)
for y in (-8, 6): marks.wear(11, patches=3, cracks=5, puddles=0, oil=5)

floor, sheets = finish(floor), [finish(part) for part in marks.parts()]
house = [finish(signs, tidy=True), *(finish(part) for part in (walls, steel, pan, tub, lockers, board))]
bpy.context.view_layer.update()
bake_shade(house, reach=3, rays=32)
bake_shade([floor, *sheets], reach=3, rays=32, ground=False, blockers=house)
collider('ColliderFloor', pieces.block(2 * HALF, LONG, -1, 0, (0, MIDDLE)))
write('Stages/Workshop')
