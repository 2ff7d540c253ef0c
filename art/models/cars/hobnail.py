"""A sure-footed brute in big boots: a high off-roader with a snorkel."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.58, 1.36, -1.34  # of the wheels and their axles
SEAT = (-0.38, 0.04, 1.10)  # where the driver's hips are

start()
body = Part('Body')
body.loft([section(2.06, 0.80, 0.80, 1.02, 1.36, 0.01, edge=0.07), section(2.00, 0.74, 0.86, 1.04, 1.42, 0.02, edge=0.07), section(1.20, 0.72, 0.87, 1.06, 1.46, 0.03, edge=0.07),
           section(0.74, 0.72, 0.88, 1.06, 1.48, 0.02, edge=0.08), section(-1.20, 0.72, 0.88, 1.06, 1.48, 0, edge=0.08), section(-1.96, 0.76, 0.87, 1.06, 1.47, 0, edge=0.08), section(-2.02, 0.80, 0.83, 1.06, 1.44, 0, edge=0.08)], 'Paint', bevel=0.035, angle=16)
for y in (FRONT, REAR):
    for side, _ in SIDES:
        body.hole(Part('arch').lathe([(0, side * 0.5), (0.66, side * 0.5), (0.66, side * 2), (0, side * 2)], (0, y, RADIUS + 0.04), 'Gap', 20))
body.cockpit((1.42, 1.50, 1.00), (0, -0.05, 1.36))
body.slice('y', [-0.9, -0.3, 0.0, 0.3, 0.9, 1.5]).slice('x', [-0.45, 0.45])

cab = Part('Cab').loft([cabin_ring(1.44, 0.80, -1.96, 0.84, 0.08), cabin_ring(1.98, 0.56, -1.92, 0.78, 0.08), cabin_ring(2.06, 0.48, -1.86, 0.70, 0.08)], 'Paint', bevel=0.035, angle=20)
paint([f for f in cab.bm.faces if f.calc_center_median().z > 1.99], 'White')
cab.hollow()
windows = [cab.panes('Windscreen', [rectangle(x, 1.72, 0.64, 0.40) for x in (-0.355, 0.355)], 'front'), cab.panes('RearWindow', [rectangle(0, 1.74, 1.16, 0.34)], 'front', -1)]
for side, letter in SIDES:
    windows.append(cab.panes('Window' + letter, [[(0.60, 1.53), (0.46, 1.93), (-0.20, 1.93), (-0.20, 1.53)], rectangle(-0.66, 1.73, 0.74, 0.40), rectangle(-1.48, 1.73, 0.66, 0.40)], 'side', side))
body.join(cab.bm)

body.box((1.10, 3.9, 0.22), (0, 0, 0.70), 'Black', 0.04)  # ladder frame and axles
for y in (FRONT, REAR):
    body.lathe([(0.06, -0.70), (0.06, 0.70)], (0, y, RADIUS), 'Black', 10).lathe([(0, -0.16), (0.15, -0.08), (0.15, 0.08), (0, 0.16)], (0.12, y, RADIUS), 'Black', 12)
    for side, _ in SIDES: body.lathe([(0.055, 0), (0.055, 0.44)], (side * 0.56, y, RADIUS + 0.02), 'Hazard', 10, 'z').lathe([(0.08, 0.05), (0.08, 0.30)], (side * 0.56, y, RADIUS + 0.02), 'Red', 10, 'z')
body.sink([(-0.46, 0.94), (0.46, 0.94), (0.46, 1.30), (-0.46, 1.30)], 'front', 'Gap', depth=0.05)
for k in range(7): body.box((0.05, 0.04, 0.34), (0.13 * k - 0.39, 2.045, 1.12), 'Paint', 0.012, segments=1)
for side, _ in SIDES:
    body.lathe([(0.135, -0.08), (0.14, 0.03), (0.12, 0.045), (0.105, 0.025), (0.06, 0.05), (0, 0.06)], (side * 0.635, 2.04, 1.15), 'Black', 18, 'y', colours=['Black'] * 3 + ['Lamp'] * 2)
    body.box((0.12, 0.05, 0.07), (side * 0.64, 2.05, 0.93), 'Amber', 0.015)
    body.box((0.10, 0.05, 0.22), (side * 0.74, -2.03, 1.10), 'TailLamp', 0.02)
    body.tube([(side * 0.90, 0.62, 0.72), (side * 0.99, 0.56, 0.68), (side * 0.99, -0.56, 0.68), (side * 0.90, -0.62, 0.72)], 0.045, 'Black')  # rock sliders
    body.stencil([(2.1, 1.20), (-2.1, 1.20), (-2.1, 1.29), (2.1, 1.29)], 'side', 'White', side)
    body.stencil([(2.1, 1.13), (-2.1, 1.13), (-2.1, 1.165), (2.1, 1.165)], 'side', 'White', side)
    for y in (FRONT, REAR):  # wide arches, bolted on
        flare = [(0.64, 0.74), (0.64, 1.09), (0.67, 1.11), (0.735, 1.07), (0.73, 0.74), (0.64, 0.74)]
        body.lathe([(r, side * x) for r, x in flare], (0, y, RADIUS + 0.04), 'Black', 8, arc=(0, 180), bevel=0.012)
        for k in range(7):
            a = math.radians(12 + 26 * k)
            body.box((0.02, 0.035, 0.035), (side * 1.085, y + 0.70 * math.cos(a), RADIUS + 0.04 + 0.70 * math.sin(a)), 'Steel', 0, segments=1)

bonnet = body.take('Bonnet', [(-0.74, 0.88), (0.74, 0.88), (0.72, 1.94), (-0.72, 1.94)], 'top', limit=0.6, depth=0.34)
engine(body, 1.42, 1.1, 1.1)
for x in (-0.24, 0.24): bonnet.box((0.22, 0.50, 0.03), (x, 1.40, 1.485), 'Black', 0.01, (-2, 0, 0), 1)
seats(body, SEAT)
parts = [body, bonnet, *windows]
for side, letter in SIDES:
    door = body.take('Door' + letter, [(0.68, 0.80), (0.68, 1.42), (-0.22, 1.42), (-0.22, 0.80)], 'side', side, depth=0.17, through=True)
    door.box((0.035, 0.14, 0.035), (side * 0.885, -0.10, 1.34), 'Black', 0.01)
    door.box((0.12, 0.10, 0.20), (side * 1.02, 0.60, 1.60), 'Black', 0.03).box((0.20, 0.04, 0.035), (side * 0.90, 0.60, 1.52), 'Black', 0.01)
    parts.append(door)

front = Part('BumperFront', breakable=True)
front.prism([(2.04, 0.72), (2.28, 0.74), (2.34, 0.80), (2.34, 0.94), (2.04, 0.96)], 1.72, 'Black', 0.03)
front.lathe([(0.10, -0.24), (0.07, -0.22), (0.07, 0.22), (0.10, 0.24), (0, 0.24), (0, -0.24), (0.10, -0.24)], (0, 2.22, 1.03), 'Steel', 12)  # a winch
front.box((0.62, 0.06, 0.10), (0, 2.35, 0.87), 'Steel', 0.01)
for side, _ in SIDES:
    front.tube([(side * 0.52, 2.28, 0.92), (side * 0.50, 2.30, 1.30), (side * 0.36, 2.24, 1.42), (0, 2.24, 1.42)], 0.035, 'Black')
    front.lathe([(0.045, -0.02), (0.075, -0.02), (0.075, 0.02), (0.045, 0.02), (0.045, -0.02)], (side * 0.70, 2.37, 0.84), 'Red', 10)
    front.lathe([(0.10, -0.05), (0.105, 0.03), (0.09, 0.035), (0, 0.05)], (side * 0.24, 2.30, 1.27), 'White', 14, 'y', colours=['Black', 'Black', 'Lamp'])
rear = Part('BumperRear', breakable=True)
rear.prism([(-2.00, 0.74), (-2.20, 0.74), (-2.26, 0.80), (-2.24, 0.92), (-2.00, 0.92)], 1.72, 'Black', 0.03)
spare = Part('SpareWheel', breakable=True)
spare.lathe([(0.24, -0.14), (0.44, -0.16), (0.52, -0.10), (0.52, 0.10), (0.44, 0.16), (0.24, 0.14), (0.20, 0.05), (0, 0.05)], (0.10, -2.20, 1.34), 'Rubber', 22, 'y', colours=['Rubber'] * 5 + ['White'] * 2, turn=(0, 0, 180))
for k in range(18): spare.box((0.11, 0.30, 0.05), (0.10 + 0.52 * math.sin(k * math.tau / 18), -2.20, 1.34 + 0.52 * math.cos(k * math.tau / 18)), 'Rubber', 0, (0, math.degrees(k * math.tau / 18), 0))
snorkel = Part('Snorkel', breakable=True)
snorkel.tube([(0.86, 1.10, 1.40), (0.95, 0.92, 1.46), (0.95, 0.66, 1.94), (0.93, 0.60, 2.16), (0.93, 0.68, 2.22)], 0.05, 'Black', 10)
snorkel.box((0.15, 0.12, 0.15), (0.93, 0.70, 2.23), 'Black', 0.03).box((0.11, 0.02, 0.10), (0.93, 0.765, 2.23), 'Gap', 0.005)
exhaust = Part('ExhaustL', breakable=True)
exhaust.lathe([(0.05, 0.30), (0.055, 0), (0.04, 0), (0.035, 0.1), (0, 0.1)], (-0.60, -2.18, 0.66), 'Grey', 12, 'y', colours=['Grey', 'Grey', 'Gap', 'Gap'])
anchor('ExhaustFlameL', (-0.60, -2.22, 0.66), (0, 0, 180))
rack = Part('RoofRack', breakable=True)
for x in (-0.64, 0.64): rack.tube([(x, 0.36, 2.03), (x, 0.34, 2.17), (x, -1.72, 2.17), (x, -1.74, 2.03)], 0.026, 'Black', 6)
for k in range(6): rack.tube([(-0.64, 0.30 - 0.39 * k, 2.17), (0.64, 0.30 - 0.39 * k, 2.17)], 0.02, 'Black', 6)
for x in (-0.48, -0.16, 0.16, 0.48): rack.box((0.25, 0.10, 0.16), (x, 0.42, 2.22), 'Black', 0.025).box((0.20, 0.03, 0.11), (x, 0.47, 2.22), 'Lamp', 0.012)
rack.box((0.70, 0.46, 0.22), (0.14, -0.44, 2.30), 'Red', 0.03).box((0.26, 0.36, 0.30), (-0.38, -0.46, 2.34), 'Hazard', 0.03)  # tools and petrol
rack.prism([(-0.90, 2.19), (-0.90, 2.24), (-1.60, 2.24), (-1.60, 2.19)], 0.36, 'Orange', 0.01, x=0.3)  # sand ladder
for k in range(4): rack.box((0.20, 0.08, 0.06), (0.3, -1.00 - 0.165 * k, 2.225), 'Gap', 0, segments=1)
parts += [front, rear, spare, snorkel, exhaust, rack]

wheel_anchors(RADIUS, FRONT, REAR, track=1.02, rear_track=0.88)
parts.append(driver(SEAT, 'Hazard', 'Orange'))
places(front=(1.72, 2.08, 0.84), rear=(1.72, -2.04, 0.83), exhaust=(1.50, -2.06, 0.66), spoiler=(1.34, -1.82, 2.065), roof=(1.34, -0.62, 2.065), bonnet=(1.30, 1.40, 1.505, -1),
       seat=SEAT, engine=(1.40, 1.10), flag=(-1.8, 2.0))
collider('ColliderHull', whole([*bumper(0.86, 2.34, 0.40, 0.62), (0.82, 2.08, 1.44), (0.88, 0.74, 1.50), (0.87, -2.06, 1.48), *bumper(0.86, -2.26, 0.42, 0.64), *bumper(1.06, FRONT, 0.42, 0.60), *bumper(0.94, REAR, 0.42, 0.60)]))
collider('ColliderCabin', whole([(0.82, 0.78, 1.46), (0.70, 0.48, 2.10), (0.70, -1.86, 2.10), (0.82, -1.96, 1.46)]))
finish_model('Cars/Hobnail', parts)
