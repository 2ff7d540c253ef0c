"""A heavy pick-up with a bull bar, a roof rack and exhaust stacks."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.47, 1.55, -1.50  # of the wheels and their axles
SEAT = (-0.38, 0.02, 0.96)  # where the driver's hips are

start()
body = Part('Body')
body.loft([section(2.42, 0.56, 0.93, 0.86, 1.14, 0.01, 0.06), section(2.25, 0.50, 0.98, 0.88, 1.19, 0.02, 0.03), section(1.55, 0.48, 1.00, 0.90, 1.25, 0.03),
           section(0.90, 0.46, 1.00, 0.90, 1.27, 0.03), section(-0.65, 0.46, 1.00, 0.90, 1.27), section(-1.50, 0.48, 1.00, 0.90, 1.27, 0),
           section(-2.45, 0.58, 0.98, 0.90, 1.27, 0, -0.03)], 'Paint', bevel=0.035, angle=16)
for y in (FRONT, REAR):
    for side, _ in SIDES:
        body.hole(Part('arch').lathe([(0, side * 0.5), (0.56, side * 0.5), (0.56, side * 2), (0, side * 2)], (0, y, RADIUS), 'Gap', 20))
body.cockpit((1.50, 1.30, 0.90), (0, 0.12, 1.12))
body.slice('y', [-2.0, -1.0, -0.3, 0.0, 0.3, 0.6, 1.2, 1.9]).slice('x', [-0.45, 0.45])
for z, height in ((0.84, 0.12), (0.945, 0.03)):  # stripes along the flanks
    for side, _ in SIDES: body.stencil(rectangle(0, z, 5.2, height), 'side', 'White', side)
body.sink([(-0.84, -2.36), (0.84, -2.36), (0.84, -0.74), (-0.84, -0.74)], 'top', 'Grey', depth=0.46, limit=0.6, wall='Grey')  # the bed
body.box((1.60, 1.55, 0.03), (0, -1.55, 0.83), 'Wood', 0.01)

cab = Part('Cab').loft([cabin_ring(1.24, 0.92, -0.62, 0.92), cabin_ring(1.72, 0.42, -0.50, 0.79), cabin_ring(1.82, 0.28, -0.40, 0.70)], 'Paint', bevel=0.035, angle=20)
cab.hollow()
windows = [cab.panes('Windscreen', [[(-0.72, 1.31), (0.72, 1.31), (0.63, 1.69), (-0.63, 1.69)]], 'front'),
           cab.panes('RearWindow', [[(-0.62, 1.36), (0.62, 1.36), (0.58, 1.66), (-0.58, 1.66)]], 'front', -1)]
for side, letter in SIDES:
    windows.append(cab.panes('Window' + letter, [[(0.66, 1.31), (0.30, 1.68), (-0.02, 1.68), (-0.02, 1.31)], [(-0.09, 1.31), (-0.09, 1.68), (-0.40, 1.68), (-0.46, 1.31)]], 'side', side))
body.join(cab.bm)

body.sink([(-0.84, 0.80), (0.84, 0.80), (0.82, 1.08), (-0.82, 1.08)], 'front', 'Gap', depth=0.06)
for z in (0.86, 0.94, 1.02): body.box((0.96, 0.05, 0.035), (0, 2.41, z), 'Steel', 0.01, segments=1)
for side, _ in SIDES:
    body.box((0.26, 0.06, 0.20), (side * 0.67, 2.41, 0.94), 'Chrome', 0.02).box((0.20, 0.06, 0.145), (side * 0.67, 2.425, 0.94), 'Lamp', 0.02)
    body.box((0.10, 0.05, 0.30), (side * 0.86, -2.465, 1.00), 'TailLamp', 0.015)
    body.box((0.14, 1.50, 0.06), (side * 1.02, 0.03, 0.46), 'Grey', 0.02)  # step
    body.box((0.30, 1.15, 0.36), (side * 0.72, REAR, 0.93), 'Grey', 0.04)  # wheel well in the bed
    for y in (FRONT, REAR):
        flare = [(0.545, 0.80), (0.545, 1.07), (0.575, 1.09), (0.645, 1.03), (0.63, 0.80), (0.545, 0.80)]
        body.lathe([(r, side * x) for r, x in flare], (0, y, RADIUS), 'Black', 8, arc=(0, 180), bevel=0.01)

bonnet = body.take('Bonnet', [(-0.80, 1.00), (0.80, 1.00), (0.78, 2.16), (-0.78, 2.16)], 'top', limit=0.6, depth=0.36)
engine(body, 1.58, 0.86, 1.15)
bonnet.prism([(1.05, 1.24), (1.10, 1.34), (1.98, 1.28), (2.06, 1.18)], 0.78, 'Paint', 0.03)
for x in (-0.2, 0.2): bonnet.box((0.20, 0.36, 0.03), (x, 1.45, 1.325), 'Gap', 0.01, (-4, 0, 0))
tailgate = body.take('Tailgate', [(-0.78, 0.70), (0.78, 0.70), (0.78, 1.235), (-0.78, 1.235)], 'front', -1, thickness=0.05)
tailgate.box((0.30, 0.03, 0.06), (0, -2.475, 1.14), 'Black', 0.01)
seats(body, SEAT)
parts = [body, bonnet, tailgate, *windows]
for side, letter in SIDES:
    door = body.take('Door' + letter, [(0.86, 0.60), (0.86, 1.21), (-0.50, 1.21), (-0.50, 0.60)], 'side', side, depth=0.25, through=True)
    door.box((0.03, 0.17, 0.04), (side * 1.005, -0.34, 1.08), 'Black', 0.01)
    door.box((0.12, 0.10, 0.22), (side * 1.13, 0.70, 1.40), 'Black', 0.03).box((0.18, 0.04, 0.04), (side * 1.02, 0.70, 1.32), 'Black', 0.01)
    parts.append(door)
    stack = Part('Exhaust' + letter, breakable=True)
    stack.tube([(side * 0.74, -0.78, 0.95), (side * 0.74, -0.78, 1.86), (side * 0.74, -0.86, 2.02)], 0.065, 'Chrome', 10)
    stack.lathe([(0.085, -0.22), (0.085, 0.22)], (side * 0.74, -0.78, 1.50), 'Grey', 10, 'z')
    stack.lathe([(0.05, 0), (0, 0)], (side * 0.74, -0.865, 2.025), 'Gap', 10, 'z', turn=(28, 0, 0))
    parts.append(stack)
    anchor('ExhaustFlame' + letter, (side * 0.74, -0.88, 2.04), (60, 0, 0))

front = Part('BumperFront', breakable=True)
front.prism([(2.36, 0.50), (2.62, 0.50), (2.66, 0.58), (2.66, 0.72), (2.36, 0.76)], 1.96, 'Black', 0.03)
for x in (-0.85, -0.51, -0.17, 0.17, 0.51, 0.85):
    front.stencil([(x - 0.14, 0.53), (x + 0.02, 0.53), (x + 0.16, 0.73), (x, 0.73)], 'front', 'Hazard', over='Black')
for x in (0.36, -0.36): front.tube([(x, 2.60, 0.60), (x, 2.62, 1.05), (x, 2.52, 1.20)], 0.04, 'Grey')
front.tube([(-0.80, 2.46, 0.70), (-0.78, 2.56, 0.98), (-0.36, 2.60, 1.06), (0.36, 2.60, 1.06), (0.78, 2.56, 0.98), (0.80, 2.46, 0.70)], 0.04, 'Grey')
rear = Part('BumperRear', breakable=True)
rear.prism([(-2.42, 0.50), (-2.64, 0.52), (-2.66, 0.66), (-2.42, 0.68)], 1.90, 'Black', 0.03)
for x in (-0.85, -0.51, -0.17, 0.17, 0.51, 0.85):
    rear.stencil([(x - 0.12, 0.54), (x + 0.02, 0.54), (x + 0.12, 0.65), (x - 0.02, 0.65)], 'front', 'Hazard', -1, over='Black')
rack = Part('RoofRack', breakable=True)
for x in (-0.62, 0.62): rack.tube([(x, 0.34, 1.80), (x, 0.30, 1.93), (x, -0.42, 1.93), (x, -0.46, 1.76)], 0.028, 'Black', 6)
for y in (0.28, -0.05, -0.40): rack.tube([(-0.62, y, 1.93), (0.62, y, 1.93)], 0.024, 'Black', 6)
for x in (-0.45, -0.15, 0.15, 0.45):
    rack.box((0.24, 0.09, 0.15), (x, 0.34, 2.01), 'Black', 0.025).box((0.19, 0.03, 0.10), (x, 0.385, 2.01), 'Lamp', 0.012)
roll = Part('RollBar', breakable=True)
roll.tube([(-0.78, -1.02, 0.85), (-0.74, -0.98, 1.66), (-0.60, -0.98, 1.80), (0.60, -0.98, 1.80), (0.74, -0.98, 1.66), (0.78, -1.02, 0.85)], 0.045, 'Black')
for side, _ in SIDES: roll.tube([(side * 0.66, -0.98, 1.74), (side * 0.72, -2.10, 1.26)], 0.035, 'Black')
spare = Part('SpareWheel', breakable=True)
spare.lathe([(0.20, -0.13), (0.38, -0.15), (0.43, -0.09), (0.43, 0.09), (0.38, 0.15), (0.20, 0.13), (0.18, 0.05), (0, 0.05)], (0, -1.50, 1.02), 'Rubber', 20, 'z',
            colours=['Rubber'] * 5 + ['White'] * 2, turn=(16, 0, 0))
parts += [front, rear, rack, roll, spare]

wheel_anchors(RADIUS, FRONT, REAR, track=1.04, rear_track=0.92)
parts.append(driver(SEAT, 'Orange', 'Black'))
places(front=(1.96, 2.40, 0.63), rear=(1.90, -2.45, 0.60), exhaust=(1.60, -2.42, 0.50), spoiler=(1.80, -2.28, 1.28), roof=(1.36, -0.06, 1.825), bonnet=(1.10, 1.50, 1.325, -3),
       seat=SEAT, engine=(1.60, 0.95), flag=(-0.95, 1.75))
collider('ColliderHull', whole([*bumper(0.94, 2.64, 0.40, 0.62), (0.94, 2.42, 1.14), (0.98, 0.90, 1.27), (0.97, -2.48, 1.27), *bumper(0.95, -2.62, 0.42, 0.64), *bumper(1.12, FRONT, 0.42, 0.60), *bumper(1.02, REAR, 0.42, 0.60)]))
collider('ColliderCabin', whole([(0.90, 0.88, 1.25), (0.70, 0.30, 1.84), (0.70, -0.42, 1.84), (0.90, -0.62, 1.25)]))
finish_model('Cars/Plank', parts)
