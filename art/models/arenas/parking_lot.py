"""A parking-lot arena, 120 by 120 metres, laid out from the pieces."""
import random
from kit import *
from arenas import pieces

HALF = 60
CONTAINER_PAINTS = ['b5402a', '2f7f86', 'd9962b', '35617c', '8a4a30']

start()
library = {}  # name: the piece and its colliders
for build in pieces.ALL:
    part, hulls = build()
    piece = finish(part, tidy=True)
    bpy.context.view_layer.update()
    bake_shade([piece], reach=2.5, rays=32)
    library[piece.name] = [piece, *(collider(f'Collider{piece.name}{n or ""}', hull) for n, hull in enumerate(hulls))]
    for thing in library[piece.name]: bpy.context.scene.collection.objects.unlink(thing)
count = dict.fromkeys(library, 0)


def place(name, x, y, turn=0, z=0, **extras):
    """Copies share their mesh, in Blender and in the file."""
    count[name] += 1
    for original in library[name]:
        copy = original.copy()
        copy.name = f'{original.name}.{count[name]:03}'
        copy.location, copy.rotation_euler = (x, y, z), (0, 0, math.radians(turn))
        if original is library[name][0]:
            for key, value in extras.items(): copy[key] = value
        bpy.context.scene.collection.objects.link(copy)


# The edge: wall, fence, stands, lights; buildings beyond.
for k in range(20):
    for x, y, turn in ((0, HALF, 0), (0, -HALF, 180), (HALF, 0, -90), (-HALF, 0, 90)):
        place('Wall', x or 6 * k - 57, y or 6 * k - 57, turn)
for k in range(30):
    along = 4 * k - 58
    if abs(along) > 28: place('Fence', along, HALF + 1)
    if abs(along) > 10:
        for side in (-1, 1): place('Fence', side * (HALF + 1), along, side * -90)
for x, y, turn in ((-19, 63, 0), (0, 63, 0), (19, 63, 0), (63, 0, -90), (-63, 0, 90)): place('Grandstand', x, y, turn)
for x, y, turn in ((-46, 62, 0), (46, 62, 0), (-46, -62, 180), (46, -62, 180)): place('LampPost', x, y, turn)
for x, y, turn in ((-37, 64, 0), (37, 64, 0), (64, 32, -90), (64, -32, -90), (-64, 32, 90), (-64, -32, 90), (0, -64, 180)): place('Billboard', x, y, turn)
for x, y, turn in ((-70, 95, 0), (-35, 108, 90), (25, 110, 90), (75, 92, 0), (100, 20, 0), (104, -40, 90), (-104, -10, 0), (-100, 45, 90),
                   (0, -100, 90), (60, -95, 0), (-60, -98, 0)): place('Warehouse', x, y, turn)
for x, y in ((-58, 118), (-50, 122), (88, 112), (120, -5), (-122, 22)): place('Chimney', x, y)

# Obstacles.
place('Gantry', 0, 14)
for x, y, turn in ((0, 0, 0), (0, 28, 180), (-34, -18, 90), (34, 20, -90)): place('Ramp', x, y, turn)
for x, y, turn, levels, colour in (
        (-14, 6, 80, 2, 0), (-17, 6, 84, 1, 2), (15, 4, 96, 2, 1), (13, 27, 20, 1, 2), (-12, 31, -15, 1, 3), (-40, 30, 0, 2, 1), (-40, 33, 3, 1, 0),
        (40, -8, 90, 2, 3), (43, -8, 92, 1, 2), (-44, -40, 45, 2, 2), (42, -42, -45, 2, 0), (42, 44, 40, 2, 4), (-26, 48, 0, 1, 2), (26, 47, 5, 2, 1),
        (20, -36, 0, 1, 1), (-22, -38, 10, 1, 3)):
    for level in range(levels):
        place('Container', x + 0.15 * level, y, turn + 1.5 * level, 2.6 * level, paint=CONTAINER_PAINTS[(colour + 2 * level) % 5])
for k in range(6):
    place('Barrier', 3.05 * k + (-27 if k < 3 else 9), -8)
    place('Barrier', -30, 12 + 3.05 * k, 90)
    place('Barrier', 30, -26 + 3.05 * k, 90)
for k in range(9):
    for side in (-1, 1):
        place('TyreStack', side * 5.2, 10.4 + k * 0.82, 40 * k)
        for end in (-1, 1): place('TyreStack', side * (56 - k * 0.58), end * (50 + k * 0.66), 40 * k)
for x, y in ((-9.5, -3), (-8.8, -3.5), (-9.3, -4.2), (11, -2), (11.6, -2.6), (38, 6), (38.7, 6.5), (-38, 22), (-37, 22.4), (22, 30), (-20, 44)):
    place('Barrel', x, y, 37 * x)
for x, y, turn, z in ((9, -13, 10, 0), (10.2, -12.8, -5, 0), (9.6, -12.9, 20, 1.1), (-24, 2, 0, 0), (-24, 3.2, 8, 0), (30, 40, 3, 0), (-36, -2, 30, 0), (24, -20, 12, 0)):
    place('Crate', x, y, turn, z)
for k in range(5):
    for x in (-4.2, 4.2): place('Cone', x, -9 - 3 * k)
for name, x, y, turn in (('Spawn.1', 0, -32, 0), ('Spawn.2', -50, 0, -90), ('Spawn.3', 50, 0, 90), ('Spawn.4', 0, 50, 180)): anchor(name, (x, y, 0), (0, 0, turn))

# The ground: slabs of slightly different greys, shaded by what stands on them, and thin sheets for everything painted on it.
lot, marks, land = Part('Ground'), Part('Markings'), Part('Land')
land.flat([(-400, -400), (400, -400), (400, 400), (-400, 400)], -0.05, 'ConcreteDark')
bmesh.ops.create_grid(lot.bm, x_segments=60, y_segments=60, size=HALF)
paint(lot.bm.faces, 'Asphalt')


def stripe(x, y, width, height, colour='White'):
    marks.flat(rectangle(x, y, width, height), 0.015, colour)


def skid(x, y, heading, bend, length, steps=12):
    """Two tyre marks along an arc."""
    rows = []
    for k in range(steps + 1):
        angle = math.radians(heading + bend * k / steps)
        width = 0.13 * math.sin(math.pi * min(1, 0.08 + 0.9 * k / steps)) ** 0.4
        rows.append([(x + math.cos(angle) * d, y + math.sin(angle) * d) for d in (-0.8 - width, -0.8 + width, 0.8 - width, 0.8 + width)])
        x, y = x - math.sin(angle) * length / steps, y + math.cos(angle) * length / steps
    for a, b in zip(rows, rows[1:]):
        for k in (0, 2): marks.flat([a[k], a[k + 1], b[k + 1], b[k]], 0.012, 'Skid')


for k in range(-9, 10):
    stripe(6 * k, 0, 0.07, 119, 'Joint')
    stripe(0, 6 * k, 119, 0.07, 'Joint')
for x, y in ((-46, -26), (18, -52), (-40, 6), (26, 28)):  # parking bays
    stripe(x + 9.8, y + 2.6, 19.7, 0.14)
    for k in range(8):
        for row in (0, 5.2): stripe(x + 2.8 * k, y + row, 0.14, 5)
for k in range(24): marks.flat([(k - 12, -20.6), (k - 11.5, -20.6), (k - 11.1, -19.8), (k - 11.6, -19.8)], 0.015, 'Hazard')
for y in (-50, -42):  # arrows
    marks.flat([(-1.2, y), (0, y + 1.2), (0, y + 2.2), (-1.2, y + 1)], 0.015, 'Hazard').flat([(0, y + 1.2), (1.2, y), (1.2, y + 1), (0, y + 2.2)], 0.015, 'Hazard')
for path in ((-2, -50, -4, 25, 26), (3, -30, 8, -50, 20), (-12, -20, -60, 110, 24), (14, -26, 30, 80, 22), (-30, 40, 200, 120, 30), (30, 8, 120, -140, 28),
             (8, 44, 80, 160, 26), (-48, -6, 10, -70, 26), (46, 22, 170, 60, 24), (-10, 20, 60, 70, 18), (24, -46, 20, 130, 30), (-34, -30, -30, 150, 26)): skid(*path)

ground, markings, _ = [finish(part) for part in (lot, marks, land)]
bpy.context.view_layer.update()
blockers = [o for o in bpy.context.scene.objects if o.name.startswith('Collider')]
for sheet in (ground, markings): bake_shade([sheet], reach=5, rays=32, ground=False, blockers=blockers)
luck, tones, colours = random.Random(5), {}, ground.data.color_attributes['Colour'].data
for polygon in ground.data.polygons:
    tone = tones.setdefault((polygon.center.x // 6, polygon.center.y // 6), luck.uniform(0.84, 1.10))
    for loop in polygon.loop_indices: colours[loop].color = [c * tone for c in colours[loop].color[:3]] + [colours[loop].color[3]]
collider('ColliderGround', pieces.block(120, 120, -2, 0))
write('Arenas/ParkingLot')
print({name: f'{n} x {len(library[name][0].data.polygons)} triangles' for name, n in count.items()})
