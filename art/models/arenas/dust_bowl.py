"""A round quarry, 130 metres across: a flat floor with a bank all round and a rock wall behind it."""
import random
from kit import *
from arenas import pieces
from arenas.ground import Ground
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
scatter(stock.place, luck, ['Tree'], 26, 95, 170, low=28)
stock.place('Digger', 74, 84, 118, 27, 1.1)
stock.place('Crane', -104, 40, 70, 27, 1.2)
stock.place('Blimp', -30, 100, 20, 62, paint='2f7f86')
for n in range(6):  # from one side of the rim to the other
    a, b = (math.radians(30 * n + 180 * side + 15) for side in (0, 1))
    if n % 2 == 0: pieces.pennants(lines, (67 * math.cos(a), 67 * math.sin(a), 17), (67 * math.cos(b), 67 * math.sin(b), 17), 4)

marks = Ground(seed=12)
for k in range(46):
    a, away = math.tau * k / 46 + luck.uniform(-0.1, 0.1), luck.uniform(5, 37)
    marks.skid(away * math.cos(a), away * math.sin(a), math.degrees(a) + luck.uniform(-40, 40), luck.choice((-1, 1)) * luck.uniform(20, 120), luck.uniform(16, 34), colour='Rut')
for part in marks.parts(): finish(part)

finish(cliffs)
finish(lines)
ground = finish(ground)
bpy.context.view_layer.update()
bake_shade([ground], reach=6, rays=32, ground=False, blockers=[bpy.data.objects['Cliffs']])
write('Arenas/DustBowl')
