"""A round steel plate, 70 metres across, high over the water; its rail has six gaps."""
import random
from kit import *
from arenas import pieces
from arenas.ground import LINE, Ground, turned
from arenas.shapes import hills, round_ground, scatter

RADIUS, GAPS, RAILED, SEA = 35, 6, 0.70, -12  # RAILED: the share of the rim that has a rail

start()
stock, luck = pieces.Stock(), random.Random(2)
plate = Part('Ground')
round_ground(plate, 'Ground', [(0, 0.7), (4, 0.66), (10, 0.22), (14, 0), (24, 0), (30, 0), (34.2, 0), (RADIUS, 0)],
             ['Hazard', 'Deck', 'Deck', 'Plate', 'Deck', 'Plate', 'Hazard'], 72)
below = Part('Below').lathe([(RADIUS, 0), (RADIUS, -1.4), (20, -3), (7, -5), (5, -9), (5, -30), (0, -30)], (0, 0, 0), 'Steel', 48, 'z', colours=['Red', 'Steel', 'Steel', 'Rust', 'Rust', 'Rust'])
rail, half = Part('Rail'), 180 / GAPS * RAILED
for gap in range(GAPS):
    middle = 360 / GAPS * (gap + 0.5)
    for k in range(6):
        a, b = (math.radians(middle - half + 2 * half * (k + i) / 6) for i in (0, 1))
        corners = [(r * math.cos(t), r * math.sin(t)) for r in (RADIUS - 0.6, RADIUS) for t in (a, b)]
        rail.loft([[(*corners[n], z) for n in (0, 1, 3, 2)] for z in (0, 1.1)], ('White', 'Red')[k % 2], 0.05, 1)
        collider(f'ColliderRail.{gap}.{k}', [(*c, z) for c in corners for z in (0, 1.3)])
marks, words = Ground(seed=4), 'THE PLATE'
for radius, width, colour, every in ((17, 0.5, 'Line', 1), (18.2, 1.0, 'LineYellow', 2), (28.5, 0.25, 'Line', 1)): marks.ring(radius, width, colour, every=every)
for side in (0, 180): marks.words(words, 2.2, *turned((0, -22.6), side), side)
for gap in range(GAPS):  # nobody stops you here
    for k in range(-5, 5):
        a, b = (math.radians(360 / GAPS * gap + 1.7 * (k + i)) for i in (0, 0.5))
        marks.flat([(r * math.cos(t + slant), r * math.sin(t + slant)) for r, t, slant in ((31, a, 0), (33.9, a, 0.025), (33.9, b, 0.025), (31, b, 0))], LINE, 'Red')
for part in marks.parts(): finish(part)
land, lines, masts = Part('Water'), Part('Pennants'), []
land.flat([(-500, -500), (500, -500), (500, 500), (-500, 500)], SEA, 'Sea')
for turn in range(30, 390, 60):  # barges full of people
    a = math.radians(turn)
    x, y = 62 * math.cos(a), 62 * math.sin(a)
    for wide, deep, low, high, colour in ((24, 11, -14, -10, 'Rust'), (24, 11, -10, -5, ('Teal', 'Red', 'Blue')[turn // 60 % 3]), (24.4, 11.4, -5, -4, 'White')):
        land.box((wide, deep, high - low), (x, y, (low + high) / 2), colour, 0, (0, 0, turn - 90))
    stock.place('Grandstand', x, y, turn - 90, -4)
    ends = [turned((side * 11.4, -4.6), turn - 90, (x, y)) for side in (-1, 1)]
    for n, end in enumerate(ends): stock.place('Banner', *end, turn - 90, -4, 1.3, paint=('c93a26', 'f2b01e')[n])
    masts.append(ends)
for a, b in zip(masts, masts[1:] + masts[:1]): pieces.pennants(lines, (*a[0], 5), (*b[1], 5), 2.2)
for n in range(16):  # everybody is out on the water
    a, away = math.radians(n * 137.5 + 20), 84 + 7 * n
    if abs(math.degrees(a) % 360 - 90) > 24: stock.place('Boat', away * math.cos(a), away * math.sin(a), luck.uniform(0, 360), SEA, luck.uniform(1, 1.5), paint=('c93a26', 'f2b01e', '2f7f86', 'e2702a')[n % 4])
hills(land, ((300, 40), (370, 85)), low=SEA - 1)
scatter(stock.place, luck, ['Flats', 'Warehouse', 'Flats'], 40, 230, 300, low=SEA)
for x, y, turn, paint in ((-90, 150, 75, '35617c'), (150, -60, 10, 'b5402a'), (-150, -70, 160, '2f7f86')): stock.place('Ship', x, y, turn, SEA, paint=paint)
stock.place('Chimney', 84, 118, 0, SEA, 1.7)  # as good as a lighthouse
stock.place('Blimp', -50, 95, 15, 30, paint='8c2f24')
stock.place('BlimpName', -50, 95, 15, 30)
for x, y, turn in ((120, 90, 200), (-130, 60, 70), (-40, -150, 10), (90, -120, 120)): stock.place('Crane', x, y, turn, SEA, 1.5)
for part in (below, rail, land, lines): finish(part)
plate = finish(plate)
bpy.context.view_layer.update()
bake_shade([plate], reach=4, rays=32, ground=False, blockers=[bpy.data.objects['Rail']])
write('Arenas/Plate')
