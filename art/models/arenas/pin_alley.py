"""A bowling lane for cars at a fair, between two full stands: a run-up, a ditch that takes the cars, and boards up to ten pins
before a painted mouth.  Cars leave the ground at y = 0."""
import random
from kit import *
from arenas import pieces
from arenas.ground import LINE, SKID, Ground
from arenas.shapes import hills, scatter

HALF, START, DITCH, DEPTH, PINS, END = 6, -90, 22, 6, 62, 71  # of its width; where it begins; the ditch; the first pin; the wall behind them
LAUNCH = -24  # from here on one should let go
FLAGS = ('c93a26', 'f2b01e', '3f9a8c', 'e9e2d0')

start()
stock, luck = pieces.Stock(), random.Random(18)

# What cars and drivers touch.
for name, y0, y1, low, high in (('Ground.0', START, 0, -8, 0), ('Ground.1', 0, DITCH, -9, -DEPTH), ('Lane', DITCH, END, -8, 0)):
    collider('Collider' + name, [(x, y, z) for x in (-HALF - 0.5, HALF + 0.5) for y in (y0, y1) for z in (low, high)])
for side in (-1, 1):
    for n, (y0, y1, high) in enumerate(((START, -4, 1.2), (-4, DITCH, 0.4), (DITCH, END, 5))):
        collider(f'ColliderRail.{side}.{n}', [(side * x, y, z) for x in (HALF, HALF + 1) for y in (y0, y1) for z in (-9, high)])
collider('ColliderBack', [(x, y, z) for x in (-HALF - 1, HALF + 1) for y in (END, END + 1.5) for z in (-1, 11)])
collider('ColliderStart', [(x, y, z) for x in (-HALF - 1, HALF + 1) for y in (START - 1, START) for z in (-1, 3)])

# The run-up: asphalt with boards down its middle, and arrows like those of a real lane.
road = Part('Ground')
for k in range(-15, 0):
    for n in range(-2, 2): road.flat([(3 * n, 6 * k), (3 * n + 3, 6 * k), (3 * n + 3, 6 * k + 6), (3 * n, 6 * k + 6)], 0, 'Asphalt')
marks = Ground(seed=18)
for side in (-1, 1): marks.stripe(side * 5.6, START / 2, 0.22, -START, 'LineYellow')
for y in range(-54, -26, 7):
    for side in (-1, 1): marks.flat([(0, y + 1.6), (0, y + 0.7), (side * 1.5, y - 0.9), (side * 1.5, y)][::side], LINE, 'Line')
for k in range(12):  # the launch zone begins
    marks.stripe(k - 5.5, LAUNCH, 1, 1.1, 'Red' if k % 2 else 'White')
marks.words('LET GO!', 2.5, 0, LAUNCH + 4.5, colour='Red')
for k in range(4): marks.stripe(0, LAUNCH + 9.5 + 3.2 * k, 9 - 1.2 * k, 0.35, 'Line')
for k in range(12): marks.flat([(k - 6, -1.5), (k - 5.5, -1.5), (k - 5, 0), (k - 5.5, 0)], LINE, 'Hazard' if k % 2 else 'Black')
for _ in range(16): marks.skid(luck.uniform(-2.6, 2.6), luck.uniform(-84, -30), luck.uniform(-2, 2), luck.uniform(-3, 3), luck.uniform(9, 22))
for part in marks.parts(): finish(part)

# The ditch, with old mattresses, and with those who were here before.
pit = Part('Ditch')
pit.box((2 * HALF + 1, DITCH, 0.5), (0, DITCH / 2, -DEPTH - 0.25), 'Mud', 0)
for y, turn in ((0, 1), (DITCH, -1)): pit.box((2 * HALF + 1, 0.3, DEPTH), (0, y - 0.15 * turn, -DEPTH / 2 - 0.02), 'Plank', 0)
for side in (-1, 1): pit.box((0.3, DITCH, DEPTH + 0.4), (side * (HALF + 0.1), DITCH / 2, -DEPTH / 2 + 0.2), 'Rust', 0)
for k in range(13):
    for side in (-1, 1): pit.box((0.35, 0.25, DEPTH), (side * (HALF - 0.1), 1 + 1.7 * k, -DEPTH / 2), 'RustDark', 0)
for k in range(46):
    x, y, z = luck.uniform(-5, 5), luck.uniform(1.5, DITCH - 1.5), luck.uniform(0.1, 1.1)
    turn, colour = (luck.uniform(-16, 16), luck.uniform(-16, 16), luck.uniform(0, 180)), luck.choice(('White', 'White', 'Teal', 'Blue', 'Orange', 'Cloth'))
    pit.box((1.5, 2.1, 0.3), (x, y, z - DEPTH), colour, 0.08, turn, 1)
    if k % 3 == 0: pit.box((0.22, 2.12, 0.31), (x, y, z - DEPTH), 'Red', 0, turn)
for k, (x, y) in enumerate(((-4.2, 5), (3.9, 8.5), (-2.2, 15), (4.4, 17.5), (0.6, 19.5))):  # they would do it again
    pieces.person(pit, x, y, -DEPTH + 0.5, ('Red', 'Hazard', 'Teal', 'White', 'Orange')[k], arms=True)
    pit.lathe([(0, 0), (0.2, 0.05), (0.21, 0.2), (0.1, 0.33), (0, 0.34)], (x, y, -DEPTH + 1.78), ('White', 'Red', 'Hazard', 'Teal', 'White')[k], 10, 'z')
for k, (x, y, turn) in enumerate(((-3.6, 10.4, 30), (3.2, 4, 110), (2.5, 13.4, 75))): stock.place('PressedCars', x, y, turn, -DEPTH - 0.8, 1.1, paint=FLAGS[k])

# The lane: boards from wall to wall, a gutter on both sides, darts that show the way, and a spot below each pin.
lane, boards = Part('Lane'), 20
for k in range(boards):
    x = (k - boards / 2) * 0.52
    for n in range(7):
        shift = (k * 2.7) % 7
        y0, y1 = max(DITCH, DITCH + 7 * n + shift - 7), min(END, DITCH + 7 * n + shift)
        if y1 > y0: lane.flat([(x + 0.012, y0 + 0.015), (x + 0.508, y0 + 0.015), (x + 0.508, y1 - 0.015), (x + 0.012, y1 - 0.015)], 0, ('Crust', 'Wood', 'Crust', 'Wood', 'Plank')[(k * 3 + n * 2) % 5])
lane.flat([(-HALF, DITCH), (HALF, DITCH), (HALF, END), (-HALF, END)], -0.03, 'Gap')
for side in (-1, 1): lane.box((0.7, END - DITCH, 0.05), (side * 5.6, (DITCH + END) / 2, -0.02), 'Black', 0)
lane.box((2 * HALF, 0.5, 0.3), (0, DITCH + 0.2, -0.13), 'Red', 0.03, segments=1)
lines = Ground(seed=19)
for k in range(-3, 4):
    y = 38 - 1.6 * abs(k)
    for side in (-1, 1): lines.flat([(1.4 * k, y + 1.2), (1.4 * k, y + 0.35), (1.4 * k + side * 0.34, y)][::side], LINE, 'Red')
for row in range(4):
    for k in range(row + 1):
        spot = ((k - row / 2) * 1.3, PINS + row * 1.126)
        for radius, colour, z in ((0.42, 'Black', LINE), (0.33, 'White', LINE + 0.004)):
            lines.flat([(spot[0] + radius * math.cos(math.tau * n / 16), spot[1] + radius * math.sin(math.tau * n / 16)) for n in range(16)], z, colour)
lines.stripe(0, PINS - 3, 10.2, 0.14, 'Red')
for part in lines.parts():
    part.name = 'Lane' + part.name
    finish(part)

# The rails, which show the way, and nets before the people near the pins.
rail = Part('Rail')
for side in (-1, 1):
    for k in range(int((END - START) / 3)):
        y = START + 3 * k + 1.5
        high = 1.2 if y < -3 or y > DITCH else 0.4
        rail.box((0.5, 2.98, high), (side * (HALF + 0.28), y, high / 2), ('Red', 'White')[k % 2], 0.04, segments=1)
        if y > 40: rail.box((0.42, 0.16, 5), (side * (HALF + 0.3), y - 1.4, 2.5), 'Hazard', 0.02, segments=1)
    for z in range(8): rail.tube([(side * (HALF + 0.25), 40, 1.4 + 0.48 * z), (side * (HALF + 0.25), END, 1.4 + 0.48 * z)], 0.018, 'White', 3)
    for k in range(62): rail.tube([(side * (HALF + 0.25), 40 + 0.5 * k, 1.2), (side * (HALF + 0.25), 40 + 0.5 * k, 4.9)], 0.014, 'White', 3)

# The mouth that waits behind the pins, and the machine that sets them.
mouth = Part('Mouth').box((15, 1.2, 11.5), (0, END + 0.7, 5.75), 'Red', 0.08, segments=1)
front = END + 0.07
def disc(x, z, wide, high, colour, depth, count=28, low=0, top=360):
    mouth.loft([[(x + wide * math.cos(a), front - d, z + high * math.sin(a)) for a in (math.radians(low + (top - low) * k / count) for k in range(count))] for d in (0, depth)], colour)
disc(0, 3.4, 5.9, 3.5, 'Orange', 0.05)
disc(0, 3.3, 5.4, 3.1, 'Gap', 0.08)
disc(0, 1.6, 3.3, 1.3, 'Red', 0.11)  # the tongue
for k in range(-5, 6):
    x, reach = k * 0.95, math.sqrt(max(1 - (k * 0.95 / 5.6) ** 2, 0.05))
    for jaw in (1, -1):
        root, tip = 3.3 + jaw * 3.1 * reach, 3.3 + jaw * (3.1 * reach - (1.05 if (k + jaw) % 3 else 0.75))
        if abs(k) < 5: mouth.loft([[(x - 0.44, front - d, root), (x + 0.44, front - d, root), (x + 0.34, front - d, tip), (x - 0.34, front - d, tip)] for d in (0.05, 0.3)], 'Hazard' if (k, jaw) == (2, 1) else 'White', 0.03, 1)
for side in (-1, 1):
    disc(side * 3.4, 8.9, 1.7, 1.5, 'White', 0.12)
    disc(side * 2.9, 8.5, 0.75, 0.85, 'Black', 0.18)
    disc(side * 2.65, 8.85, 0.22, 0.25, 'White', 0.22)
    mouth.box((3.9, 0.3, 0.55), (side * 3.4, front - 0.15, 10.55), 'Black', 0.05, (0, side * 14, 0), 1)
    for z in (2.2, 3.6): disc(side * 6.7, z, 0.35, 0.35, 'Orange', 0.06, 12)
machine = Part('Machine').box((13.4, 5.2, 1.7), (0, 66.4, 12.3), 'Blue', 0.1, segments=1).box((13.8, 5.6, 0.3), (0, 66.4, 13.2), 'White', 0.04, segments=1)
machine.letters('PIN ALLEY', 1.25, (0, 63.72, 12.25), 'Hazard', 0.1, steps=4)
for k in range(24): machine.lathe([(0, -0.09), (0.09, -0.04), (0.1, 0.06), (0, 0.1)], (0.56 * k - 6.44, 63.68, 13.2), 'Lamp' if k % 2 else 'Amber', 6, 'y')
for side in (-1, 1):
    for y in (64.2, 68.6): machine.box((0.5, 0.5, 13), (side * 6.95, y, 6.5), 'Grey', 0.04, segments=1)
    machine.lathe([(0, -0.2), (1.3, -0.2), (1.3, 0.2), (0, 0.2)], (side * 7.1, 66.4, 12.3), 'Hazard', 16, 'x')
for k in range(5):  # its fingers, and pins for next time
    machine.tube([(2.3 * k - 4.6, 66.4, 11.5), (2.3 * k - 4.6, 66.4, 10.7)], 0.12, 'Steel', 6)
    machine.lathe([(0, 0), (0.2, 0.02), (0.33, 0.6), (0.16, 1.3), (0.19, 1.75), (0, 1.95)], (2.3 * k - 4.6, 66.4, 8.95), 'White', 10, 'z', colours=['Black', 'White', 'White', 'Red', 'White'])

# A chute beside the lane, down which the last ball of this place still rolls.
chute, (top, end) = Part('Chute'), ((26, 2.3), (59, 0.45))
for x, wide, high in ((7.75, 1.3, 0), (7.1, 0.08, 0.25), (8.4, 0.08, 0.25)):
    chute.loft([[(x + a * wide / 2, y, z + b) for a, b in ((-1, -0.12), (1, -0.12), (1, high), (-1, high))] for y, z in (top, end)], 'Plank' if high == 0 else 'Teal')
    collider(f'ColliderChute.{high}.{x}', [(x + a * wide / 2, y, z + b) for a in (-1, 1) for y, z in (top, end) for b in (-0.2, high + (0.6 if high else 0))])
for k in range(9):
    y, z = 27 + 3.8 * k, 2.2 - 0.21 * k
    for x in (7.2, 8.3): chute.box((0.12, 0.12, max(z - 0.1, 0.2)), (x, y, z / 2 - 0.05), 'Grey', 0)
for k in range(3): chute.lathe([(0.3, 0.36 * k), (0.42, 0.36 * k + 0.08), (0.42, 0.36 * k + 0.28), (0.3, 0.36 * k + 0.36)], (7.75, 59.5, 0.3), 'Rubber', 12, 'z')
collider('ColliderChuteEnd', [(x, y, z) for x in (7, 8.5) for y in (59.1, 60) for z in (0, 1.6)])

# Who looks on.
for k in range(8):
    y = -62 + 18.6 * k
    for side in (-1, 1):
        stock.place('Grandstand', side * 9.3, y, 90 * -side)
        stock.place('Banner', side * 8, y + 9.3, 90, 0, 1.1, paint=FLAGS[k % 3])
lines = Part('Pennants')
for y in range(-78, LAUNCH, 15): pieces.pennants(lines, (-9, y, 8.3), (9, y, 8.3), 1.0)  # beyond, drivers fly as high
land = Part('Land')
for a, b, c, d in ((-500, -500, 500, START - 1), (-500, END + 1, 500, 500), (-500, START - 1, -HALF - 0.4, END + 1), (HALF + 0.4, START - 1, 500, END + 1)): land.flat([(a, b), (c, b), (c, d), (a, d)], -0.06, 'Grass')
land.flat([(-30, START - 26), (30, START - 26), (30, START - 1), (-30, START - 1)], -0.03, 'Gravel')
stock.place('BigWheel', -46, 96, 25, 0, 1.2)
for k, (x, y, turn) in enumerate(((-14, 84, 180), (14, 84, 180), (0, 88, 180), (26, 92, 160), (-27, 78, 200), (30, 70, 120))): stock.place('Tent', x, y, turn, 0, 1.4, paint=FLAGS[k % 3])
for side in (-1, 1):
    stock.place('Dancer', side * 9.4, 79, 180, 0, 1.25, paint=FLAGS[side])
    stock.place('Dancer', side * 10, START + 6, 0, 0, 1.1, paint=FLAGS[side + 1])
for k in range(14): stock.place('Tent' if k % 3 else 'Camper', luck.uniform(24, 60) * (-1) ** k, -84 + 12 * k, luck.uniform(0, 360), 0, 1.25, paint=FLAGS[k % 3])
for k, (x, y, up) in enumerate(((-60, 170, 46), (42, 150, 60), (90, 60, 52), (-110, 40, 40), (14, 230, 78))): stock.place('Balloon', x, y, 0, up, 1.4, paint=FLAGS[k % 3])
stock.place('Gantry', 0, -52, 0)
scatter(stock.place, luck, ['Tree'], 130, 90, 260, (1, 2.2), keep_off=[(0, y, 70) for y in range(-120, 130, 30)])
scatter(stock.place, luck, ['Flats', 'Warehouse', 'Chimney'], 34, 230, 320)
hills(land, ((330, 34), (420, 70)))

for part in (pit, rail, mouth, machine, chute, lines, land): finish(part)
shaded = [finish(road), finish(lane)]
bpy.context.view_layer.update()
bake_shade([bpy.data.objects[name] for name in ('Ditch', 'Mouth', 'Machine')], reach=3, rays=24, ground=False)
bake_shade(shaded, reach=3, rays=24, ground=False, blockers=[bpy.data.objects['Rail'], bpy.data.objects['Mouth']])
write('Arenas/PinAlley')
