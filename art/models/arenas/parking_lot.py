"""The ground, the edge and the surroundings of the parking lot, 120 by 120 metres.

What one can drive against stands in the level's own file, so that it can be moved there; build this model again
afterwards, since the ground is shaded by it.
"""
import random
from xml.etree import ElementTree
from kit import *
from arenas import pieces
from arenas.ground import LINE, Ground, slabs, turned, vary
from arenas.shapes import TOWN, hills

LEVEL = os.path.join(RESOURCES, 'Assets/Levels/ParkingLot1-Day.xml')
HALF = 60
FLAGS = ('c93a26', '3f9a8c', 'f2b01e')
PLAIN, BOARDS = '8f897f', ('b5402a', '2f7f86', 'd9962b', '35617c')
BRICKS = ('9a4f2c', 'b9a88c', '7d4630', '5f7a80', 'a8653c')
PODIUM = (0, -88)
SIDE_COLOURS = {0: 'BayRed', 90: 'BayYellow', 180: 'BayBlue', 270: 'BayGreen'}  # by which drivers know where they are
LOOSE = ('Barrel', 'Crate', 'Cone')  # leave no shade behind when they fly away

start()
stock = pieces.Stock()
place = stock.place


def standing():
    """The hulls of all that stands in the level, to throw shade on the ground."""
    for element in ElementTree.parse(LEVEL).iter():
        name = element.tag.removeprefix('Arenas.')
        if name not in stock.builders or name in LOOSE: continue
        x, up, y = (float(n) for n in element.get('position').split())
        turn = math.radians(float(element.get('rotation', '0 0 0').split()[1]))
        for hull in stock.piece(name)[1]:
            yield collider('Shade', [(x + a * math.cos(turn) + b * math.sin(turn), y - a * math.sin(turn) + b * math.cos(turn), c + up) for a, b, c in hull])


# The edge: wall, fence, stands, lights.
for k in range(20):
    for side, (x, y, turn) in enumerate(((0, HALF, 0), (0, -HALF, 180), (HALF, 0, -90), (-HALF, 0, 90))):
        place('Wall', x or 6 * k - 57, y or 6 * k - 57, turn, paint=BOARDS[(k // 4 + side) % 4] if k % 4 < 2 else PLAIN)
for k in range(30):
    along = 4 * k - 58
    if abs(along) > 28: place('Fence', along, HALF + 1)
    if abs(along) > 10:
        place('Fence', along, -HALF - 1, 180)
        for side in (-1, 1): place('Fence', side * (HALF + 1), along, side * -90)
for x, y, turn in ((-19, 63, 0), (0, 63, 0), (19, 63, 0), (63, 0, -90), (-63, 0, 90), (0, -63, 180)): place('Grandstand', x, y, turn)
for board, x, y, turn in (('Billboard', -37, 64, 0), ('BoardPaint', 37, 64, 0), ('BoardDents', 64, 32, -90), ('Billboard', 64, -32, -90), ('BoardSocial', -64, 32, 90),
                          ('BoardPaint', -64, -32, 90), ('BoardDents', -24, -64, 180), ('BoardSocial', 24, -64, 180)): place(board, x, y, turn)
for k in range(-4, 5):
    for x, y, turn in ((12 * k, HALF + 1.6, 0), (12 * k, -HALF - 1.6, 180), (HALF + 1.6, 12 * k, -90), (-HALF - 1.6, 12 * k, 90)):
        if abs(k) > 2 or abs(k) == 2 and abs(x) > HALF: place('Banner', x + 2, y, turn, paint=FLAGS[k % 3])
for k, (x, y, turn) in enumerate(((-30.5, 63, 0), (30.5, 63, 0), (64, 13, -90), (64, -13, -90), (-64, 13, 90), (-64, -13, 90), (-13, -64, 180), (13, -64, 180))):
    place('Dancer', x, y, turn, size=1.15, paint=FLAGS[k % 3])

# Beyond it: works, trees, the town, and something in the air.
for k, (x, y, turn) in enumerate(((-70, 95, 0), (-35, 108, 90), (25, 110, 90), (75, 92, 0), (100, 20, 0), (104, -40, 90), (-104, -10, 0), (-100, 45, 90),
                                  (14, -132, 90), (60, -95, 0), (-60, -98, 0))): place('Warehouse', x, y, turn, paint=BRICKS[k % 5])
for x, y in ((-58, 118), (-50, 122), (88, 112), (120, -5), (-122, 22), (40, -118)): place('Chimney', x, y)
luck = random.Random(8)
for _ in range(110):
    angle, away = luck.uniform(0, math.tau), luck.uniform(82, 175)
    x, y = away * math.cos(angle), away * math.sin(angle)
    if math.dist((x, y), PODIUM) > 34 and all(math.dist((x, y), o.location[:2]) > 20 for o in bpy.context.scene.objects if o.name.startswith('Warehouse')):
        place('Tree', x, y, luck.uniform(0, 360), size=luck.uniform(0.8, 1.8))
for k in range(64):
    angle, away = math.tau * (k + luck.uniform(0, 0.7)) / 64, luck.uniform(150, 240)
    place('Flats', away * math.cos(angle), away * math.sin(angle), luck.choice((0, 90)) + luck.uniform(-8, 8), luck.uniform(-14, 0), luck.uniform(0.8, 1.5),
          paint=luck.choice(TOWN))
for x, y, turn in ((-96, 130, 70), (128, 78, 200), (-140, -70, 20), (70, -150, 120)): place('Crane', x, y, turn, size=1.25)
for piece in ('Blimp', 'BlimpName'): place(piece, 34, 104, -14, 46, paint='b5402a')
lines = Part('Pennants')
posts, gantry = [(x, y, 11.4) for x, y in ((-28.8, -26.3), (-28.8, 26.3), (28.8, 26.3), (28.8, -26.3))], [(side * 7.5, -29, 7.6) for side in (-1, 1)]
for a, b, sag in zip((gantry[0], *posts), (*posts, gantry[1]), (1, 2.6, 2.6, 2.6, 1)): pieces.pennants(lines, a, b, sag)

# The ground, shaded by what stands on it, with everything painted and spilt on it.
land, marks = Part('Land'), Ground(seed=5, half=HALF)
land.flat([(-400, -400), (400, -400), (400, 400), (-400, 400)], -0.05, 'ConcreteDark')
hills(land, ((250, 22), (330, 48)))

lot = slabs(2 * HALF, 60, court=21.6)
marks.joints(2 * HALF, 6)
marks.ring(21.5, 0.35, 'Line')
marks.ring(22.2, 0.6, 'LineYellow', every=2)
for side, (turn, colour) in enumerate(SIDE_COLOURS.items()):
    lot.stencil([turned(p, turn) for p in rectangle(0, -37, 33.6, 10)], 'top', colour, over='Asphalt')
    marks.bays(*turned((0, -37), turn), turn, 12, first=12 * side + 1)
    marks.words('LOT ONE', 2.2, *turned((0, -52), turn), turn)
    for row in (45, 48.5):  # arrows towards the middle
        for half in (-1, 1):
            marks.flat([turned(p, turn) for p in [(0, 2 - row), (0, 1 - row), (half * 1.3, -row - 0.2), (half * 1.3, 0.8 - row)][::-half]], LINE, 'LineYellow')
for _ in range(48):
    angle, away = luck.uniform(0, 360), luck.uniform(8, 50)
    marks.skid(*turned((away, 0), angle), luck.uniform(0, 360), luck.choice((-1, 1)) * luck.uniform(10, 150), luck.uniform(14, 30))
marks.wear(HALF - 3, patches=46, cracks=110, puddles=26, oil=40)

lot = finish(lot)
sheets = [lot, *(finish(part) for part in marks.parts())]
finish(land)
finish(lines)
for side, c, s in (('North', 1, 0), ('West', 0, 1), ('South', -1, 0), ('East', 0, -1)):
    collider(f'Collider{side}', [(x * c - y * s, x * s + y * c, z) for x in (-HALF, HALF) for y in (HALF - 0.35, HALF + 2) for z in (0, 12)])
blockers = list(standing())
bpy.context.view_layer.update()
scenery = [o for o in bpy.context.scene.objects if o.name.startswith('Wall')]
for sheet in sheets: bake_shade([sheet], reach=5, rays=32, ground=False, blockers=blockers + scenery)
for thing in blockers: bpy.data.objects.remove(thing)
vary(lot, 6, luck)
collider('ColliderGround', pieces.block(124, 124, -2, 0))
write('Arenas/ParkingLot')
