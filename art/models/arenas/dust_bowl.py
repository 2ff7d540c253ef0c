"""A round quarry, 130 metres across: a flat floor with a bank all round and a rock wall behind it."""
import random
from kit import *
from arenas import pieces
from arenas.ground import Ground, blend
from arenas.shapes import fence_in, round_ground, scatter

start()
stock, luck = pieces.Stock(), random.Random(3)
ground, cliffs, lines = Part('Ground'), Part('Cliffs'), Part('Pennants')
round_ground(ground, 'Ground', [(0, 0), (15, 0), (30, 0), (42, 0), (48, 0.6), (54, 2.0), (60, 4.2), (65, 6.8)],
             ['DustPale', 'Dust', 'DustPale', 'Dust', 'DustDark', 'DustDark', 'RockPale'])

# Steps of rock, as the diggers left them.
rim = [[(r * (1 + 0.02 * luck.uniform(-1, 1)) * math.cos(a), r * (1 + 0.02 * luck.uniform(-1, 1)) * math.sin(a), z + (luck.uniform(-0.6, 0.9) if z > 8 else 0))
        for r, z in ((64.5, 6.3), (65.5, 12), (72, 12.6), (74, 19), (84, 20), (87, 28), (150, 30), (300, 22))] for a in (math.tau * k / 60 for k in range(60))]
for a, b in zip(rim, rim[1:] + rim[:1]):
    for n, colour in enumerate(('Rock', 'DustDark', 'RockDark', 'Dust', 'Rock', 'DustPale', 'Dust')):
        paint([cliffs.bm.faces.new([cliffs.bm.verts.new(p) for p in (a[n], a[n + 1], b[n + 1], b[n])])], colour)
bmesh.ops.remove_doubles(cliffs.bm, verts=cliffs.bm.verts, dist=1e-3)
fence_in('Rim', [(64.2 * math.cos(a), 64.2 * math.sin(a)) for a in (math.tau * k / 32 for k in range(32))], 24, 3)

for turn in (0, 90, 180, 270):
    a = math.radians(turn)
    stock.place('Grandstand', 69 * math.cos(a), 69 * math.sin(a), turn - 90, 12)
for turn in range(15, 360, 30): stock.place('Banner', 66.6 * math.cos(math.radians(turn)), 66.6 * math.sin(math.radians(turn)), turn - 90, 12.3, paint=('c93a26', 'f2b01e', '3f9a8c')[turn // 30 % 3])
for x, y, paint in ((1, 1, 'c93a26'), (-1, 1, 'f2b01e'), (-1, -1, '2f7f86'), (1, -1, 'e2702a')):  # on the islands, to know them by
    stock.place('Banner', 18.4 * x, 18.4 * y, 0, 4.2, 1.25, paint=paint)
scatter(stock.place, luck, ['Tree'], 26, 95, 170, low=28)
stock.place('Digger', 74, 84, 118, 27, 1.1)
stock.place('Crane', -104, 40, 70, 27, 1.2)
stock.place('Blimp', -30, 100, 20, 62, paint='2f7f86')
for n in range(12):  # from flag to flag, all along the rim
    a, b = (math.radians(30 * (n + side) + 15) for side in (0, 1))
    pieces.pennants(lines, (66.6 * math.cos(a), 66.6 * math.sin(a), 18.6), (66.6 * math.cos(b), 66.6 * math.sin(b), 18.6), 2.4)

# Those who camp on the steps of rock, and what grows there.
for n in range(12):
    a = math.radians(30 * n + 15 + luck.uniform(-6, 6))
    stock.place('Tent' if n % 3 == 0 else 'Camper', 79 * math.cos(a), 79 * math.sin(a), math.degrees(a) - 90 + luck.uniform(-25, 25), 19.4, 0.9, paint=('c93a26', '2f7f86', 'd9962b')[n % 3])
for n in range(8):
    a = math.radians(45 * n + 22.5)
    stock.place('Fans', 67.4 * math.cos(a), 67.4 * math.sin(a), 45 * n + 22.5 - 90, 12.1, paint=('c93a26', 'f2b01e')[n % 2])
for n in range(26):
    a, (away, up) = math.radians(n * 137.5), ((68.5, 12.1), (82, 19.6), (92, 28))[n % 3]
    if n % 4 or away > 70: stock.place('Cactus', away * math.cos(a), away * math.sin(a), luck.uniform(0, 360), up, luck.uniform(0.7, 1.5))

marks = Ground(seed=12)
for k in range(46):
    a, away = math.tau * k / 46 + luck.uniform(-0.1, 0.1), luck.uniform(5, 37)
    marks.skid(away * math.cos(a), away * math.sin(a), math.degrees(a) + luck.uniform(-40, 40), luck.choice((-1, 1)) * luck.uniform(20, 120), luck.uniform(16, 34), colour='Rut')
for part in marks.parts(): finish(part)

finish(cliffs)
finish(lines)
ground = finish(ground)
blend(ground)
bpy.context.view_layer.update()
bake_shade([ground], reach=6, rays=32, ground=False, blockers=[bpy.data.objects['Cliffs']])
write('Arenas/DustBowl')
