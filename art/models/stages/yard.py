"""The yard in front of the workshop, where a car stands in menus.  It is seen from the south, with room for panels left and right."""
import random
from kit import *
from arenas import pieces
from arenas.ground import Ground, slabs, vary

start()
stock = pieces.Stock()
place, luck = stock.place, random.Random(4)

hall = Part('Hall')
hall.box((27, 0.5, 7.6), (0, 22, 3.8), 'ConcreteDark', 0)  # its back wall, floor and sides
for x in (-13.3, 13.3): hall.box((0.5, 11, 7.6), (x, 16.6, 3.8), 'Cladding', 0.04, segments=1)
hall.box((27.6, 12, 0.35), (0, 16.6, 7.7), 'Grey', 0.05, segments=1)
for x, width in ((-12.2, 2.6), (0, 2.2), (12.2, 2.6)):  # between the two gates
    hall.box((width, 0.5, 5.3), (x, 11.2, 2.65), 'Cladding', 0, segments=1)
    for z in (0.5, 1.1): hall.box((width + 0.04, 0.54, 0.28), (x, 11.2, z), 'Hazard' if z < 1 else 'Black', 0.01, segments=1)
hall.box((27, 0.5, 2.4), (0, 11.2, 6.5), 'Cladding', 0.04, segments=1)
hall.box((27.9, 0.7, 0.3), (0, 11.2, 7.75), 'White', 0.05, segments=1)
for k in range(28): hall.box((0.12, 0.08, 2.2), (k - 13.5, 10.94, 6.4), 'CladdingDark', 0)
for x in (-6, 6):
    for k in range(5): hall.box((9.6, 0.12, 0.22), (x, 11.1, 5.1 - 0.24 * k), 'Steel', 0.03, segments=1)  # shutters, half rolled up
    hall.lathe([(0.32, -4.8), (0.32, 4.8), (0, 4.8), (0, -4.8), (0.32, -4.8)], (x, 11.5, 5.35), 'Steel', 12)
    for side in (-1, 1): hall.box((0.16, 0.3, 5.2), (x + side * 4.85, 11.0, 2.6), 'Hazard', 0.02, segments=1)
    hall.box((2.6, 0.4, 0.12), (x, 16, 6.2), 'Black', 0.02, segments=1).box((2.4, 0.3, 0.03), (x, 16, 6.13), 'Lamp', 0)
    hall.box((0.12, 0.5, 0.16), (x, 10.7, 5.9), 'Black', 0.02, segments=1)
hall.letters('BRAKKA', 2.3, (0, 10.6, 9.55), 'Hazard', 0.5)  # on a frame on the roof
for x in (-4.6, -1.5, 1.5, 4.6): hall.tube([(x, 11.1, 7.8), (x, 10.95, 10.6)], 0.07, 'Black', 6).tube([(x, 13, 7.8), (x, 11, 9.9)], 0.05, 'Black', 6)
for z in (8.5, 10.1): hall.tube([(-5.6, 10.95, z), (5.6, 10.95, z)], 0.06, 'Black', 6)
hall.letters('REPAIRS', 0.85, (-6, 10.87, 6.75), 'White', 0.08).letters('REGRETS', 0.85, (6, 10.87, 6.75), 'White', 0.08)

# Inside: a lift, shelves, a wall of tools.
for x in (-8.4, -3.6): hall.box((0.35, 0.5, 4.2), (x, 16.5, 2.1), 'Blue', 0.04, segments=1).box((1.5, 0.16, 0.12), (x + (0.8 if x < -6 else -0.8), 16.5, 1.75), 'Steel', 0.02, segments=1)
for row in range(4):
    hall.box((8.2, 0.9, 0.08), (6, 21, 0.7 + row), 'Wood', 0, segments=1)
    for k in range(11):
        size = luck.uniform(0.3, 0.62)
        hall.box((size, 0.5, size * luck.uniform(0.7, 1.2)), (2.3 + 0.74 * k, 21, 0.75 + row + size * 0.45), luck.choice(('Red', 'Teal', 'Hazard', 'Blue', 'Grey', 'Orange', 'White')), 0.02, segments=1)
hall.box((7.6, 0.08, 2.4), (-6, 21.7, 2.6), 'Wood', 0)
for k in range(24): hall.box((0.10, 0.06, luck.uniform(0.35, 0.9)), (-9.4 + 0.30 * k, 21.62, 2.2 + 0.75 * (k % 2)), luck.choice(('Steel', 'Red', 'Black', 'Chrome')), 0, (0, luck.uniform(-8, 8), 0), 1)
hall.box((6.8, 1.0, 0.12), (-6, 21, 1.05), 'Wood', 0.02, segments=1).box((6.6, 0.9, 0.95), (-6, 21.05, 0.5), 'Red', 0.03, segments=1)

bmesh.ops.translate(hall.bm, vec=(0, 8, 0), verts=hall.bm.verts)

# Around it.
paints = ['b5402a', '2f7f86', 'd9962b', '35617c', '8a4a30']
for x, y, turn, z, colour in ((-17.4, 7.2, 62, 0, 1), (-17.1, 7.6, 65, 2.59, 2), (-20.4, 13.6, 80, 0, 0), (-20.4, 13.6, 82, 2.59, 3), (-20.3, 13.4, 78, 5.18, 1), (-22.5, 2.2, 40, 0, 4),
                              (18.0, 9.2, -58, 0, 3), (21.2, 14.5, -80, 0, 2), (21.2, 14.4, -77, 2.59, 0), (24, 5.6, -40, 0, 1), (24, 5.4, -44, 2.59, 4)):
    place('Container', x, y, turn, z, paint=paints[colour])
for x, y, turn, colour in ((12.6, 6.4, 20, 2), (15.4, 4.4, -65, 1)): place('PressedCars', x, y, turn, paint=paints[colour])
place('PressedCars', 12.8, 6.2, 28, 1.28, paint=paints[0])
for x, y, z in ((-11.2, 7.4, 0), (-10.3, 7.9, 0), (-11.0, 8.4, 0), (-12.0, 8.1, 0), (9.6, 8.2, 0), (10.4, 8.6, 0)): place('TyreStack', x, y, 50 * x)
for x, y, turn, z in ((-9.2, 9.2, 12, 0), (-8.0, 9.4, -4, 0), (-8.7, 9.3, 30, 1.1), (16.9, 1.6, 20, 0)): place('Crate', x, y, turn, z)
for x, y in ((8.4, 9.4), (7.6, 9.7), (-13.6, 5.2), (-14.3, 4.6), (-13.4, 4.4)): place('Barrel', x, y, 40 * x)
for x, y in ((-6.6, 3.4), (-5.2, 5.6), (6.2, 5.2), (7.4, 2.8)): place('Cone', x, y, 20 * x)
for k in range(8):
    for side in (-1, 1): place('Fence', side * (15.5 + 4 * k), 26)
for k, x in enumerate((-27, -20, 20, 27)): place('Banner', x, 24.5, 0, paint=('c93a26', '3f9a8c', 'f2b01e')[k % 3])
for x, y in ((-19, 25), (17, 25)): place('LampPost', x, y)
place('BoardPaint', -26, 30, 8)
place('BoardDents', 27, 30, -8)
for x, y, turn, paint in ((-38, 56, 0, 'a8653c'), (2, 74, 90, 'b9a88c'), (40, 54, 0, '5f7a80')): place('Warehouse', x, y, turn, paint=paint)
for x, y in ((-19, 78), (-12, 82), (22, 84)): place('Chimney', x, y)
for _ in range(34): place('Tree', luck.choice((-1, 1)) * luck.uniform(24, 80), luck.uniform(34, 95), luck.uniform(0, 360), size=luck.uniform(0.9, 1.7))
for k in range(15): place('Flats', 15 * k - 105 + luck.uniform(-4, 4), luck.uniform(125, 190), luck.uniform(-10, 10), luck.uniform(-12, 0), luck.uniform(0.8, 1.4), paint=luck.choice(('c9b79c', 'a9785a', '8e9fa6')))
place('Crane', -52, 100, 60, size=1.2)

# The ground, with a ring where the car stands.
land, marks = Part('Land'), Ground(seed=3)
land.flat([(-300, -300), (300, -300), (300, 300), (-300, 300)], -0.05, 'ConcreteDark')
marks.joints(80, 6)
marks.ring(4.1, 0.15, 'Line')
marks.ring(4.45, 0.3, 'LineYellow', step=15, every=2)
for x in (-9, -3, 3, 9): marks.stripe(x, 8.4, 0.16, 4.6)
marks.wear(20, patches=14, cracks=20, puddles=7, oil=16)

finish(hall)
lot = finish(slabs(80, 54, court=4.2))
sheets = [lot, *(finish(part) for part in marks.parts())]
finish(land)
bpy.context.view_layer.update()
near = [o for o in bpy.context.scene.objects if o.type == 'MESH' and o.name.split('.')[0] in ('Hall', 'Container', 'PressedCars', 'TyreStack', 'Crate', 'Barrel')]
bake_shade([bpy.data.objects['Hall']], reach=6, rays=48)
for sheet in sheets: bake_shade([sheet], reach=5, rays=32, ground=False, blockers=near)
vary(lot, 6, luck)
collider('ColliderGround', pieces.block(84, 78, -2, 0))
write('Stages/Yard')
