"""A scrapyard, 140 metres square: a ring road round a hill, and a crusher's pit in one corner."""
import random
from kit import *
from arenas import pieces
from arenas.ground import Ground, blend, turned
from arenas.shapes import LOW, fence_in, hills, round_ground, scatter

HALF, PIT = 70, (44, 44, 7)  # PIT: its middle and half its size

start()
stock, luck = pieces.Stock(), random.Random(9)
ground, hill = Part('Ground'), Part('Hill')
bmesh.ops.create_grid(ground.bm, x_segments=70, y_segments=70, size=HALF)
paint(ground.bm.faces, 'Mud')
x, y, size = PIT
ground.slice('x', (x - size, x + size)).slice('y', (y - size, y + size))
bmesh.ops.delete(ground.bm, geom=[f for f in ground.bm.faces if max(abs(f.calc_center_median().x - x), abs(f.calc_center_median().y - y)) < size], context='FACES')
for radius, colour, over in ((46, 'Gravel', 'Mud'), (32, 'Mud', 'Gravel')):  # the ring road
    ground.stencil([(radius * math.cos(math.tau * k / 60), radius * math.sin(math.tau * k / 60)) for k in range(60)], 'top', colour, over=over)
for name, points in (('West', (-HALF, x - size, -HALF, HALF)), ('East', (x + size, HALF, -HALF, HALF)), ('South', (x - size, x + size, -HALF, y - size)), ('North', (x - size, x + size, y + size, HALF))):
    collider('ColliderGround' + name, [(a, b, z) for a in points[:2] for b in points[2:] for z in (LOW, 0)])
for turn in range(4):  # the pit's sides
    c, s = ((1, 0), (0, 1), (-1, 0), (0, -1))[turn]
    corners = [(x + a * c - size * s, y + a * s + size * c) for a in (-size, size)]
    paint([ground.bm.faces.new([ground.bm.verts.new(p) for p in [(*corners[0], 0), (*corners[1], 0), (*corners[1], -6), (*corners[0], -6)]])], 'RustDark')
ground.flat(rectangle(x, y, 2 * size, 2 * size), -6, 'Gap')
for k in range(6): ground.lathe([(0.9, -6.6), (0.9, 6.6)], (x, y + 2.2 * k - 5.5, -5.6), 'Rust' if k % 2 else 'Steel', 10)

round_ground(hill, 'GroundHill', [(0, 4), (11, 4), (13, 3.7), (28, 0.25), (30, 0)], ['Gravel', 'Gravel', 'Mud', 'MudDark'], 48)
for turn in range(4):  # four lanes lead up
    c, s = ((1, 0), (0, 1), (-1, 0), (0, -1))[turn]
    for away in range(12, 30, 2):  # in pieces: a stencil reaches less than a metre down
        for colour in ('Mud', 'MudDark'): hill.stencil([(a * c - b * s, a * s + b * c) for a, b in rectangle(away + 1, 0, 2, 10)], 'top', 'Gravel', over=colour)

# The edge: walls of pressed cars, the town's scrap behind them.
fence_in('Edge', [(HALF, -HALF), (HALF, HALF), (-HALF, HALF), (-HALF, -HALF)], 14, 3)
paints = ['b5402a', '2f7f86', 'd9962b', '35617c', '8a4a30', '9aa0a0']
for k in range(10):
    for turn in (0, 90, 180, 270):
        c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
        along, away = 14 * k - 63, HALF + 1.0
        stock.place(f'CarWall{luck.randint(1, 3)}', along * c - away * s, along * s + away * c, turn)
for a, b, turn in ((0, 75, 0), (0, -75, 180), (-75, 0, 90), (75, 0, -90), (-38, 75, 0), (-75, -38, 90)): stock.place('Grandstand', a, b, turn)
for turn in (0, 90, 180, 270):
    for k, along in enumerate((-60, -50, -24, -12, 12, 24, 50, 60)): stock.place('Banner', *turned((along, HALF + 2.6), turn), turn, 1.5, 1.15, paint=paints[k % 4])
for a, b, turn in ((-92, 84, 140), (96, -70, 300), (-80, -110, 20)): stock.place('Crane', a, b, turn, 0, 1.1)
for a, b, turn, size in ((74.5, 74.5, 135, 1.6), (-80, 22, -90, 1)): stock.place('Magnet', a, b, turn, 0, size)  # the first one feeds the crusher
for a, b, size in ((98, 20, 1.3), (92, -34, 1), (112, 52, 1.8), (36, 96, 1.2), (-20, 108, 1.6), (-62, 92, 1), (-96, 54, 1.3), (-94, 4, 0.9), (-112, -24, 1.7), (-98, -74, 1.2),
                   (-46, -98, 1.4), (52, -96, 1.1), (84, -104, 1.8), (4, 124, 1.9), (34, -150, 1.9)): stock.place('ScrapHeap', a, b, luck.uniform(0, 360), -0.2, size)
scatter(stock.place, luck, ['Chimney', 'Warehouse', 'Flats'], 34, 150, 215)
land = Part('Land')
land.flat([(-400, -400), (400, -400), (400, 400), (-400, 400)], -6.2, 'MudDark')
for a, b in ((0, 255), (0, -255)): land.flat(rectangle(a, b, 800, 370), -0.05, 'MudDark')
for a, b in ((255, 0), (-255, 0)): land.flat(rectangle(a, b, 370, 140), -0.05, 'MudDark')
hills(land, ((235, 34), (330, 70)), 'RockDark', -6)

marks = Ground(seed=11, half=HALF)
for _ in range(60):
    a, away = luck.uniform(0, math.tau), luck.uniform(32, 62)
    marks.skid(away * math.cos(a), away * math.sin(a), math.degrees(a) + luck.uniform(-30, 30), luck.choice((-1, 1)) * luck.uniform(10, 90), luck.uniform(14, 30), colour='MudDark')
for kind, count, size in (('Puddle', 26, (1, 3.2)), ('Oil', 30, (0.3, 1.1))):
    for _ in range(count):
        a, b = luck.uniform(-66, 66), luck.uniform(-66, 66)
        if math.hypot(a, b) > 33 and max(abs(a - x), abs(b - y)) > size[1] + 8: marks.puddle(a, b, luck.uniform(*size), kind)
for part in marks.parts():
    bmesh.ops.delete(part.bm, geom=[f for f in part.bm.faces if max(abs(f.calc_center_median().x - x), abs(f.calc_center_median().y - y)) < PIT[2] + 0.5], context='FACES')
    finish(part)

finish(land)
finish(hill)
ground = finish(ground)
blend(ground)
bpy.context.view_layer.update()
bake_shade([ground], reach=6, rays=32, ground=False, blockers=[o for o in bpy.data.objects if o.name.startswith(('CarWall', 'Hill')) and o.users_collection])
write('Arenas/Heap')
