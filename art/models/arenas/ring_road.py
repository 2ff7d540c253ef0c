"""A race track, 14 metres wide and 900 long: two straights of 220 metres, and three bends at each end."""
import random
from kit import *
from arenas import pieces
from arenas.ground import Ground
from arenas.shapes import LOW, beside, fence_in, hills, rampart, route, scatter

HALF, RADIUS = 7, 44
FLAGS, BALLOONS = ('c93a26', 'f2b01e', '3f9a8c'), ('c93a26', '35617c', 'd9962b', '2f7f86')
BENDS = [(math.radians(120) * RADIUS, 120), (math.radians(60) * RADIUS, -60), (math.radians(120) * RADIUS, 120)]

start()
stock, luck = pieces.Stock(), random.Random(7)
line = route([(220, 0), *BENDS], 5)
road, marks, walls = Part('Ground'), Part('Markings'), Part('TyreWalls')
for away, width, colour in ((0, 11.4, 'Asphalt'), (6.35, 1.3, None), (-6.35, 1.3, None)):
    left, right = beside(line, away + width / 2), beside(line, away - width / 2)
    for k in range(len(line)):
        n = (k + 1) % len(line)
        paint([road.bm.faces.new([road.bm.verts.new((*p, 0)) for p in (left[k], right[k], right[n], left[n])])], colour or ('Red', 'White')[k % 2])
bmesh.ops.remove_doubles(road.bm, verts=road.bm.verts, dist=1e-3)
for k in range(0, len(line), 3):
    x, y, turn = line[k]
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    marks.flat([(x + a * c - b * s, y + a * s + b * c) for a, b in rectangle(0, 0, 3, 0.18)], 0.01, 'Line')
inside, outside = beside(line, HALF), beside(line, -HALF)
for wall, colours in ((outside, ('c93a26', 'e9e2d0')), (inside[::-1], ('f2b01e', 'e9e2d0'))):
    rampart(walls, wall, [(0, 0), (0, 1.1), (0.7, 1.1)], ['Rubber'])
    for k, (a, b) in enumerate(zip(wall, wall[1:] + wall[:1])):
        stock.place('TyreWall', (a[0] + b[0]) / 2, (a[1] + b[1]) / 2, math.degrees(math.atan2(b[1] - a[1], b[0] - a[0])) + 180, wide=math.dist(a, b) / 5, paint=colours[k // 2 % 2])
fence_in('Outside', outside, 9)
fence_in('Inside', inside[::-1], 9)
collider('ColliderGround', [(a, b, z) for a in (-220, 220) for b in (-150, 150) for z in (LOW, 0)])

# The finish, and who looks on.
x, y, _ = line[12]
for row in range(3):
    for k in range(14): marks.flat(rectangle(x + row - 1, y - 6.5 + k, 1, 1), 0.012, 'White' if (row + k) % 2 else 'Black')
for k in range(-3, 4):
    stock.place('Grandstand', 30 * k, line[0][1] - 15, 180)
    stock.place('Banner', 30 * k + 15, line[0][1] - 10, 180, paint=FLAGS[k % 3])
stock.place('Gantry', x, y, -90)  # its lights face the grid
land = Part('Land')
land.flat([(-500, -500), (500, -500), (500, 500), (-500, 500)], -0.06, 'Grass')
for k in range(0, len(line), 12):
    for away, turn in ((-11, 0), (11, 180)): stock.place('LampPost' if k % 24 else 'BoardPaint' if k % 48 else 'BoardDents', *beside(line, away)[k], line[k][2] + 180 + turn)
for k in range(len(line)):
    bends = line[k][2] % 180 != 0
    if k % 3 == 1 and (bends or k > len(line) / 2): stock.place('Fans', *beside(line, -9.2)[k], line[k][2] + 180, paint=FLAGS[k % 3])
    if k % 5 == 2 and not bends: stock.place(  # in a bend they would hide the road
        ('HoardingBrakka', 'HoardingPaint', 'HoardingTank')[k // 5 % 3], *beside(line, 8.1)[k], line[k][2])
stock.place('Footbridge', 0, -line[0][1], 90)
fair = [(62 + 30 * math.cos(a), -22 + 24 * math.sin(a)) for a in (math.tau * k / 9 + 0.3 for k in range(9))]
for k, (a, b) in enumerate(fair): stock.place('Tent', a, b, 90 * k, 0, 1.3, paint=FLAGS[k % 3])
camp = [(13 * k - 84 + luck.uniform(-3, 3), -line[0][1] + 21 + 9 * (k % 2)) for k in range(14)]
for k, (a, b) in enumerate(camp): stock.place('Camper', a, b, luck.uniform(0, 360), 0, 1.1, paint=FLAGS[k % 3])
for k, (a, b, up) in enumerate(((-70, 30, 44), (130, 140, 60), (-190, -40, 52), (190, -90, 38), (10, -190, 66), (-110, 170, 48))): stock.place('Balloon', a, b, 0, up, 1.3, paint=BALLOONS[k % 4])
keep_off = [(a, b, 18) for a, b, _ in line] + [(a, b, 9) for a, b in fair + camp]
scatter(stock.place, luck, ['Tree'], 240, 10, 300, (1, 2.2), keep_off=keep_off)
scatter(stock.place, luck, ['Flats', 'Warehouse', 'Chimney'], 30, 240, 330)
for piece in ('Blimp', 'BlimpName'): stock.place(piece, -20, 40, 12, 42, paint='35617c')
hills(land, ((330, 30), (420, 64)))

stock.place('BigWheel', 62, -22, -20, 0, 1.25)
lines = Part('Pennants')
for k in range(-4, 6):  # across the straight, before the stands
    x, y = 22 * k, line[0][1]
    for side in (-1, 1): land.tube([(x, y + side * 10.5, 0), (x, y + side * 10.5, 9)], 0.12, 'Grey', 5)
    pieces.pennants(lines, (x, y - 10.5, 8.8), (x, y + 10.5, 8.8), 1.1)
for k in range(-3, 4, 2): stock.place('Dancer', 30 * k + 15, line[0][1] - 13, 180, size=1.15, paint=FLAGS[k % 3])

wear = Ground(seed=21)  # everybody brakes before the bends, and swings out of them
for k in range(0, len(line), 2):
    a, b = beside(line, luck.uniform(-4.2, 4.2))[k]
    bend = (line[(k + 4) % len(line)][2] - line[k][2] + 180) % 360 - 180
    if bend or luck.random() < 0.35: wear.skid(a, b, line[k][2] - 90 + luck.uniform(-3, 3), bend + luck.uniform(-6, 6), luck.uniform(14, 24))
    if luck.random() < 0.5: wear.crack(*beside(line, luck.uniform(-5, 5))[k], luck.uniform(0, 360), luck.uniform(2, 6))
    if luck.random() < 0.25: wear.patch(*beside(line, luck.uniform(-4, 4))[k], luck.uniform(1.5, 5), luck.uniform(1, 2.4), line[k][2])
for part in wear.parts(): finish(part)

for part in (land, marks, walls, lines): finish(part)
road = finish(road)
bpy.context.view_layer.update()
bake_shade([road], reach=3, rays=24, ground=False, blockers=[bpy.data.objects['TyreWalls']])
bpy.data.objects.remove(bpy.data.objects['TyreWalls'])  # only threw their shade
write('Arenas/RingRoad')
