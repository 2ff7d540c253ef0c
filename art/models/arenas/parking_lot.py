"""The ground, the edge and the surroundings of the parking lot, 120 by 120 metres.

What one can drive against stands in the level's own file, so that it can be moved there; build this model again
afterwards, since the ground is shaded by it.
"""
import random
from xml.etree import ElementTree
from kit import *
from arenas import pieces

LEVEL = os.path.join(RESOURCES, 'Assets/Levels/ParkingLot1-Day.xml')
HALF = 60
FLAGS = ('c93a26', '3f9a8c', 'f2b01e')
PODIUM = (0, -88)
LOOSE = ('Barrel', 'Crate', 'Cone')  # leave no shade behind when they fly away

start()
stock = pieces.Stock()
place = stock.place


def standing():
    """The hulls of all that stands in the level, to throw shade on the ground."""
    for element in ElementTree.parse(LEVEL).iter():
        name = element.tag.removeprefix('Arenas.')
        if name not in stock.pieces or name in LOOSE: continue
        x, up, y = (float(n) for n in element.get('position').split())
        turn = math.radians(float(element.get('rotation', '0 0 0').split()[1]))
        for hull in stock.pieces[name][1]:
            yield collider('Shade', [(x + a * math.cos(turn) + b * math.sin(turn), y - a * math.sin(turn) + b * math.cos(turn), c + up) for a, b, c in hull])


# The edge: wall, fence, stands, lights; buildings beyond.
for k in range(20):
    for x, y, turn in ((0, HALF, 0), (0, -HALF, 180), (HALF, 0, -90), (-HALF, 0, 90)):
        place('Wall', x or 6 * k - 57, y or 6 * k - 57, turn)
for k in range(30):
    along = 4 * k - 58
    if abs(along) > 28: place('Fence', along, HALF + 1)
    if abs(along) > 10:
        place('Fence', along, -HALF - 1, 180)
        for side in (-1, 1): place('Fence', side * (HALF + 1), along, side * -90)
for x, y, turn in ((-19, 63, 0), (0, 63, 0), (19, 63, 0), (63, 0, -90), (-63, 0, 90), (0, -63, 180)): place('Grandstand', x, y, turn)
for x, y, turn in ((-46, 62, 0), (46, 62, 0), (-46, -62, 180), (46, -62, 180)): place('LampPost', x, y, turn)
for board, x, y, turn in (('Billboard', -37, 64, 0), ('BoardPaint', 37, 64, 0), ('BoardDents', 64, 32, -90), ('Billboard', 64, -32, -90), ('BoardSocial', -64, 32, 90),
                          ('BoardPaint', -64, -32, 90), ('BoardDents', -24, -64, 180), ('BoardSocial', 24, -64, 180)): place(board, x, y, turn)
for x, y, turn in ((-70, 95, 0), (-35, 108, 90), (25, 110, 90), (75, 92, 0), (100, 20, 0), (104, -40, 90), (-104, -10, 0), (-100, 45, 90),
                   (14, -132, 90), (60, -95, 0), (-60, -98, 0)): place('Warehouse', x, y, turn)
for x, y in ((-58, 118), (-50, 122), (88, 112), (120, -5), (-122, 22), (40, -118)): place('Chimney', x, y)
for k in range(-4, 5):
    for x, y, turn in ((12 * k, HALF + 1.6, 0), (12 * k, -HALF - 1.6, 180), (HALF + 1.6, 12 * k, -90), (-HALF - 1.6, 12 * k, 90)):
        if abs(k) > 2 or abs(k) == 2 and abs(x) > HALF: place('Banner', x + 2, y, turn, paint=FLAGS[k % 3])
luck = random.Random(8)
for _ in range(110):
    angle, away = luck.uniform(0, math.tau), luck.uniform(82, 175)
    x, y = away * math.cos(angle), away * math.sin(angle)
    if math.dist((x, y), PODIUM) > 34 and all(math.dist((x, y), o.location[:2]) > 20 for o in bpy.context.scene.objects if o.name.startswith('Warehouse')):
        place('Tree', x, y, luck.uniform(0, 360), luck.uniform(0.8, 1.8))

# The ground: slabs of slightly different greys, shaded by what stands on them, and thin sheets for everything painted on it.
lot, marks, land = Part('Ground'), Part('Markings'), Part('Land')
land.flat([(-400, -400), (400, -400), (400, 400), (-400, 400)], -0.05, 'ConcreteDark')
bmesh.ops.create_grid(lot.bm, x_segments=60, y_segments=60, size=HALF)
paint(lot.bm.faces, 'Asphalt')

for row, (away, height) in enumerate(((230, 16), (330, 42))):
    points = [(math.tau * k / 48, away * (1 + 0.08 * math.sin(5.3 * k)), height * (0.55 + 0.45 * math.sin(1.7 * k + row) * math.sin(0.6 * k))) for k in range(48)]
    crest, foot = ([(r * f * math.cos(a), r * f * math.sin(a), top * up) for a, r, top in points] for f, up in ((1.15, 1), (0.85, 0)))
    for k in range(48): paint([land.bm.faces.new([land.bm.verts.new(p) for p in (foot[k], foot[k - 1], crest[k - 1], crest[k])])], 'Hill')


def stripe(x, y, width, height, colour='White', z=0.015):
    marks.flat(rectangle(x, y, width, height), z, colour)


def turned(points, x, y, turn):
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    return [(x + a * c - b * s, y + a * s + b * c) for a, b in points]


def ring(radius, width, colour, first=0, last=360, step=6):
    for k in range(first, last, step):
        (c, s), (d, t) = ((math.cos(math.radians(a)), math.sin(math.radians(a))) for a in (k, k + step))
        marks.flat([(radius * c, radius * s), ((radius + width) * c, (radius + width) * s), ((radius + width) * d, (radius + width) * t), (radius * d, radius * t)], 0.015, colour)


def bays(x, y, turn, cars):
    """Two rows of parking places, back to back."""
    marks.flat(turned(rectangle(0, 0, 2.8 * cars, 0.14), x, y, turn), 0.015, 'White')
    for k in range(cars + 1):
        for row in (-2.6, 2.6): marks.flat(turned(rectangle(2.8 * (k - cars / 2), row, 0.14, 5), x, y, turn), 0.015, 'White')


def skid(x, y, heading, bend, length, steps=14):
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
    stripe(6 * k, 0, 0.07, 119, 'Joint', 0.009)
    stripe(0, 6 * k, 119, 0.07, 'Joint', 0.009)
lot.stencil([(21.6 * math.cos(math.tau * k / 60), 21.6 * math.sin(math.tau * k / 60)) for k in range(60)], 'top', 'Court', over='Asphalt')
ring(21.5, 0.35, 'White')
for k in range(0, 360, 12): ring(22.2, 0.6, 'Hazard', k, k + 6)
for turn in (0, 90, 180, 270):
    bays(*turned([(0, 37)], 0, 0, turn)[0], turn, 12)
    for row in (45, 48.5):  # arrows towards the middle
        for side in (-1, 1):
            marks.flat(turned([(0, -row - 1.2 + 3.2), (0, -row - 1.2 + 2.2), (side * 1.3, -row - 0.2), (side * 1.3, -row + 0.8)][::-side], 0, 0, turn), 0.015, 'Hazard')
for _ in range(26):
    angle, away = luck.uniform(0, 360), luck.uniform(8, 44)
    x, y = away * math.cos(math.radians(angle)), away * math.sin(math.radians(angle))
    skid(x, y, luck.uniform(0, 360), luck.choice((-1, 1)) * luck.uniform(10, 150), luck.uniform(14, 30))

ground, markings, _ = [finish(part) for part in (lot, marks, land)]
walls = [collider(f'Collider{side}', [(x * c - y * s, x * s + y * c, z) for x in (-HALF, HALF) for y in (HALF - 0.35, HALF + 2) for z in (0, 12)])
         for side, c, s in (('North', 1, 0), ('West', 0, 1), ('South', -1, 0), ('East', 0, -1))]
blockers = list(standing())
bpy.context.view_layer.update()
scenery = [o for o in bpy.context.scene.objects if o.name.startswith('Wall')]
for sheet in (ground, markings): bake_shade([sheet], reach=5, rays=32, ground=False, blockers=blockers + scenery)
for thing in blockers: bpy.data.objects.remove(thing)
tones, colours = {}, ground.data.color_attributes['Colour'].data
for polygon in ground.data.polygons:
    tone = tones.setdefault((polygon.center.x // 6, polygon.center.y // 6), luck.uniform(0.84, 1.10))
    for loop in polygon.loop_indices: colours[loop].color = [c * tone for c in colours[loop].color[:3]] + [colours[loop].color[3]]
collider('ColliderGround', pieces.block(124, 124, -2, 0))
write('Arenas/ParkingLot')
