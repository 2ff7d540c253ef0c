"""A tall baker's van: a loaf on wheels that simply refuses to fall apart."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.42, 1.52, -1.42  # of the wheels and their axles
SEAT = (-0.42, 0.56, 0.98)  # where the driver's hips are


def loaf(y, half, roof, floor=0.46):
    """A cross-section of the box: upright sides and a bulging roof."""
    points = [(0, floor), (half - 0.05, floor), (half, floor + 0.06), (half, 1.30), (half + 0.01, 1.78), (half + 0.045, 2.02), (half + 0.02, 2.20), (half - 0.09, 2.36), (half - 0.30, 2.47)]
    return whole([(x, y, z + (roof if z > 1.9 else 0)) for x, z in points + [(0, 2.52)]])


start()
body, nose = Part('Body'), Part('Nose')
body.loft([loaf(1.26, 0.92, -0.16), loaf(1.20, 0.97, -0.06), loaf(1.0, 1.00, 0), loaf(0, 1.00, 0.02), loaf(-1.2, 1.00, 0.02), loaf(-2.14, 1.00, 0), loaf(-2.28, 0.97, -0.05), loaf(-2.34, 0.92, -0.14)], 'Paint', bevel=0.012, angle=30)
nose.loft([section(2.30, 0.44, 0.78, 0.76, 1.12, 0.05, edge=0.20), section(2.22, 0.40, 0.88, 0.78, 1.22, 0.06, edge=0.18), section(1.90, 0.38, 0.95, 0.80, 1.32, 0.06, edge=0.16),
           section(1.50, 0.38, 0.97, 0.80, 1.40, 0.06, edge=0.14), section(1.10, 0.40, 0.97, 0.80, 1.46, 0.05, edge=0.12)], 'Paint', bevel=0.03, angle=16)
for part, y in ((body, FRONT), (body, REAR), (nose, FRONT)):
    for side, _ in SIDES:
        part.hole(Part('arch').lathe([(0, side * 0.45), (0.50, side * 0.45), (0.50, side * 2), (0, side * 2)], (0, y, RADIUS), 'Gap', 20))
body.join(nose.bm)
body.cockpit((1.70, 1.70, 1.40), (0, 0.25, 1.30))
body.slice('y', [-1.8, -0.8, -0.4, 0.4, 0.8]).slice('z', [0.9])
paint([f for f in body.bm.faces if f.normal.z > 0.5 and f.calc_center_median().z > 2.1], 'White')
windows = [body.panes('Windscreen', [[(-0.76, 1.52), (0.76, 1.52), (0.74, 2.02), (-0.74, 2.02)]], 'front', depth=0.9)]
body.box((0.05, 0.06, 0.54), (0, 1.245, 1.77), 'Paint', 0.01)
body.prism([(1.18, 2.10), (1.52, 2.02), (1.52, 2.045), (1.18, 2.20)], 1.66, 'White', 0.01)  # a peak over the windscreen
for side, letter in SIDES:
    windows.append(body.panes('Window' + letter, [[(1.04, 1.46), (0.98, 1.98), (0.46, 1.98), (0.46, 1.46)], rectangle(-0.30, 1.84, 0.26, 0.22)], 'side', side, depth=0.7))
    for low, high, colour in ((0.80, 0.94, 'Red'), (0.98, 1.02, 'Crust')): body.stencil([(-2.4, low), (2.4, low), (2.4, high), (-2.4, high)], 'side', colour, side)
    for grow, colour, over in ((0, 'Crust', 'Paint'), (-0.055, 'White', 'Crust')):  # a slice of toast
        body.stencil(rectangle(-1.42, 1.34, 0.76 + 2 * grow, 0.56 + 2 * grow), 'side', colour, side, over)
        for x in (-0.20, 0.20): body.stencil([(-1.42 + x + (0.25 + grow) * math.cos(a), 1.64 + (0.19 + grow) * math.sin(a)) for a in (math.tau * k / 14 for k in range(14))], 'side', colour, side, over)
    body.lathe([(0.14, -0.14), (0.145, 0.03), (0.125, 0.045), (0.11, 0.025), (0.07, 0.05), (0, 0.06)], (side * 0.62, 2.26, 0.90), 'Chrome', 18, 'y', colours=['Chrome'] * 3 + ['Lamp'] * 2)
    body.box((0.12, 0.05, 0.08), (side * 0.66, 2.27, 0.68), 'Amber', 0.015)
    body.box((0.13, 0.04, 0.26), (side * 0.86, -2.35, 0.92), 'TailLamp', 0.02)
    body.box((0.10, 2.30, 0.10), (side * 0.97, 0.06, 0.44), 'Black', 0.025)
    for y in (FRONT, REAR):
        flare = [(0.48, 0.80), (0.48, 1.045), (0.51, 1.065), (0.575, 1.03), (0.57, 0.80), (0.48, 0.80)]
        body.lathe([(r, side * x) for r, x in flare], (0, y, RADIUS), 'Black', 14, arc=(-6, 186), bevel=0.008)
body.sink([(-0.42, 0.62), (0.42, 0.62), (0.40, 0.98), (-0.40, 0.98)], 'front', 'Gap', depth=0.05)
for k in range(4): body.box((0.76, 0.04, 0.026), (0, 2.28, 0.68 + 0.08 * k), 'Chrome', 0.006, segments=1)

bonnet = body.take('Bonnet', [(-0.72, 1.36), (0.72, 1.36), (0.60, 2.16), (-0.60, 2.16)], 'top', limit=0.6, depth=0.34)
engine(body, 1.74, 0.98, 1.0)
shutter = body.take('Shutter', [(-0.72, 0.62), (0.72, 0.62), (0.72, 2.02), (-0.72, 2.02)], 'front', -1, thickness=0.05)
for k in range(13): shutter.box((1.36, 0.035, 0.06), (0, -2.35, 0.70 + 0.104 * k), 'Steel', 0.012, segments=1)
shutter.box((0.34, 0.04, 0.05), (0, -2.385, 0.74), 'Black', 0.01)
body.box((1.48, 0.03, 0.19), (0, -2.345, 2.14), 'Red', 0.008, segments=1).letters('FRESH DENTS DAILY', 0.12, (0, -2.364, 2.14), 'White', steps=2)
for side, _ in SIDES:  # the baker's stripe, round the corner
    for z, height, colour in ((0.87, 0.14, 'Red'), (1.0, 0.04, 'Crust')): body.stencil(rectangle(side * 0.85, z, 0.26, height), 'front', colour, -1)
seats(body, SEAT)
parts = [body, bonnet, shutter, *windows]
for side, letter in SIDES:
    door = body.take('Door' + letter, [(1.02, 0.52), (1.02, 1.42), (0.40, 1.42), (0.40, 0.52)], 'side', side, depth=0.15, through=True)
    door.box((0.035, 0.05, 0.18), (side * 1.005, 0.50, 1.18), 'Black', 0.01)
    door.tube([(side * 0.96, 0.98, 1.36), (side * 1.14, 1.08, 1.44), (side * 1.16, 1.08, 1.66)], 0.016, 'Black', 6).box((0.14, 0.05, 0.30), (side * 1.17, 1.08, 1.62), 'Black', 0.03)
    parts.append(door)
front = Part('BumperFront', breakable=True)
front.prism([(2.20, 0.34), (2.44, 0.34), (2.50, 0.40), (2.50, 0.56), (2.44, 0.62), (2.20, 0.62)], 1.92, 'Rubber', 0.04)
for x in (-0.66, -0.22, 0.22, 0.66): front.box((0.10, 0.06, 0.22), (x, 2.505, 0.48), 'Hazard', 0.015, segments=1)
rear = Part('BumperRear', breakable=True)
rear.prism([(-2.28, 0.40), (-2.52, 0.40), (-2.56, 0.46), (-2.54, 0.58), (-2.28, 0.58)], 1.92, 'Rubber', 0.03)
rear.box((1.10, 0.20, 0.03), (0, -2.44, 0.59), 'Steel', 0.008)  # a step to load from
exhaust = Part('ExhaustR', breakable=True)
exhaust.lathe([(0.05, 0.30), (0.055, 0), (0.04, 0), (0.035, 0.1), (0, 0.1)], (0.62, -2.50, 0.33), 'Grey', 12, 'y', colours=['Grey', 'Grey', 'Gap', 'Gap'])
anchor('ExhaustFlameR', (0.62, -2.54, 0.33), (0, 0, 180))
vent = Part('RoofVent', breakable=True)  # the oven is on
vent.lathe([(0.13, 0), (0.13, 0.16), (0.26, 0.18), (0.24, 0.26), (0.08, 0.34), (0, 0.34)], (0.35, -1.2, 2.46), 'Steel', 16, 'z')
rack = Part('RoofRack', breakable=True)
for x in (-0.62, -0.05): rack.tube([(x, 0.72, 2.46), (x, 0.70, 2.62), (x, -0.62, 2.62), (x, -0.66, 2.46)], 0.022, 'Black', 6)
for k in range(6): rack.tube([(-0.62, 0.64 - 0.24 * k, 2.62), (-0.05, 0.64 - 0.24 * k, 2.62)], 0.018, 'Wood', 6)
parts += [front, rear, exhaust, vent, rack]

wheel_anchors(RADIUS, FRONT, REAR, track=0.86)
parts.append(driver(SEAT, 'White', 'Teal'))
places(front=(1.92, 2.24, 0.48), rear=(1.92, -2.33, 0.48), exhaust=(1.50, -2.32, 0.34), spoiler=(1.70, -2.05, 2.50), roof=(1.50, -0.10, 2.53), bonnet=(1.20, 1.72, 1.42, -9),
       seat=SEAT, engine=(1.80, 0.90), flag=(-2.1, 2.45))
collider('ColliderHull', whole([*bumper(0.94, 2.48, 0.34, 0.60), (0.86, 2.26, 1.16), (0.97, 1.10, 1.48), (0.98, -2.34, 1.40), *bumper(0.96, -2.54, 0.38, 0.62), *bumper(1.02, FRONT, 0.36, 0.56), *bumper(1.02, REAR, 0.36, 0.56)]))
collider('ColliderBox', whole([(0.97, 1.24, 1.40), (0.97, 1.14, 2.10), (0.70, 1.00, 2.50), (0.70, -2.20, 2.50), (1.0, -2.30, 2.10), (1.0, -2.34, 1.40)]))
finish_model('Cars/Breadbin', parts)
