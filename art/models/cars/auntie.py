"""A tow truck of the old school: round wings, a crane, and a bumper with buffers for a firm handshake."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.52, 1.62, -1.62  # of the wheels and their axles
SEAT = (-0.42, 0.0, 1.20)  # where the driver's hips are


def wing(part, y, inner, outer, arc, colour='Paint'):
    """A wheel's fat round cover."""
    for side, _ in SIDES:
        profile = [(0.60, inner), (0.60, outer - 0.02), (0.63, outer), (0.70, outer - 0.01), (0.755, outer - 0.07), (0.78, outer - 0.18), (0.78, inner), (0.60, inner)]
        part.lathe([(r, side * x) for r, x in profile], (0, y, RADIUS + 0.02), colour, 20, arc=arc)


start()
body = Part('Body')
body.loft([round_section(*ring, square=0.45) for ring in (
    (2.46, 0.66, 0.36, 0.98, 1.30), (2.42, 0.62, 0.47, 1.00, 1.37), (2.30, 0.60, 0.55, 1.02, 1.43), (1.90, 0.58, 0.62, 1.04, 1.48), (1.45, 0.56, 0.70, 1.06, 1.51),
    (1.05, 0.54, 0.80, 1.08, 1.53), (0.80, 0.52, 0.92, 1.10, 1.54), (0.45, 0.52, 0.95, 1.10, 1.54), (0, 0.52, 0.95, 1.10, 1.54), (-0.50, 0.52, 0.94, 1.10, 1.52), (-0.62, 0.56, 0.90, 1.10, 1.48))], 'Paint')

body.cockpit((1.50, 1.16, 1.20), (0, 0.02, 1.30))
cab = Part('Cab').loft([round_cabin_ring(*ring, square=0.58) for ring in (
    (1.36, 0.86, -0.62, 0.90), (1.52, 0.80, -0.62, 0.89), (1.78, 0.66, -0.60, 0.85), (1.98, 0.56, -0.58, 0.80), (2.08, 0.46, -0.53, 0.72), (2.14, 0.30, -0.42, 0.56), (2.16, 0.14, -0.28, 0.36))], 'Paint')
paint([f for f in cab.bm.faces if f.calc_center_median().z > 2.0], 'White')
cab.hollow()
windows = [cab.panes('Windscreen', [rectangle(x, 1.73, 0.68, 0.38) for x in (-0.37, 0.37)], 'front'), cab.panes('RearWindow', [rectangle(0, 1.75, 1.05, 0.30)], 'front', -1)]
for side, letter in SIDES: windows.append(cab.panes('Window' + letter, [[(0.60, 1.55), (0.48, 1.92), (-0.36, 1.92), (-0.36, 1.55)]], 'side', side))
cab.prism([(0.60, 1.99), (0.98, 1.90), (0.98, 1.925), (0.60, 2.06)], 1.50, 'White', 0.01)  # sun visor
body.join(cab.bm)

# The bed with its tool lockers.
body.box((1.62, 2.05, 0.46), (0, -1.66, 0.98), 'Paint', 0.05)
body.sink(rectangle(0, -1.66, 1.40, 1.84), 'top', 'Grey', depth=0.08, limit=0.6, wall='Grey')
for k in range(7): body.box((1.34, 0.05, 0.02), (0, -0.90 - 0.25 * k, 1.14), 'Steel', 0, segments=1)
body.box((1.30, 4.6, 0.16), (0, -0.2, 0.60), 'Black', 0.03)
for x in (-0.63, -0.21, 0.21, 0.63):
    body.stencil([(x - 0.16, 0.80), (x + 0.04, 0.80), (x + 0.18, 1.00), (x - 0.02, 1.00)], 'front', 'White', -1)
wing(body, FRONT, 0.45, 1.10, (-22, 196))
wing(body, REAR, 0.60, 1.12, (-8, 188))
for side, _ in SIDES:
    body.prism([(1.02, 0.50), (1.02, 0.60), (-0.98, 0.60), (-0.98, 0.50)], 0.34, 'Black', 0.03, x=side * 0.94)  # running board
    body.box((0.03, 1.86, 0.05), (side * 1.115, 0.02, 0.56), 'Chrome', 0.01)
    body.lathe([(0.15, -0.26), (0.19, -0.10), (0.19, 0.04), (0.165, 0.055), (0.15, 0.035), (0.10, 0.07), (0, 0.085)], (side * 0.70, 2.40, 1.15), 'Chrome', 20, 'y',
               colours=['Paint', 'Paint', 'Chrome', 'Chrome', 'Lamp', 'Lamp'])
    body.lathe([(0.06, -0.03), (0.06, 0.03), (0.03, 0.05), (0, 0.055)], (side * 0.86, 2.02, 1.20), 'Amber', 12, 'y')
    body.box((0.14, 0.05, 0.20), (side * 0.70, -2.70, 1.04), 'TailLamp', 0.02).box((0.14, 0.05, 0.08), (side * 0.70, -2.70, 0.86), 'Amber', 0.02)
    body.box((0.46, 0.04, 0.42), (side * 0.86, -2.34, 0.42), 'Rubber', 0.01)  # mud flap

# A grille like a broad smile.
body.sink([(-0.30, 0.80), (0.30, 0.80), (0.36, 1.02), (0.24, 1.26), (-0.24, 1.26), (-0.36, 1.02)], 'front', 'Gap', depth=0.06)
for k in range(-4, 5): body.box((0.028, 0.05, 0.42 - 0.012 * k * k), (k * 0.07, 2.45, 1.02), 'Chrome', 0.008, (-4, 0, 0), 1)
body.tube([(-0.34, 2.44, 0.98), (-0.26, 2.47, 0.80), (0.26, 2.47, 0.80), (0.34, 2.44, 0.98), (0.25, 2.45, 1.27), (-0.25, 2.45, 1.27), (-0.34, 2.44, 0.98)], 0.022, 'Chrome')

bonnet = body.take('Bonnet', [(-0.56, 0.98), (0.56, 0.98), (0.42, 2.30), (-0.42, 2.30)], 'top', limit=0.35, depth=0.34)
engine(body, 1.6, 1.14, 0.9)
bonnet.prism([(1.05, 1.51), (1.10, 1.555), (2.28, 1.475), (2.36, 1.42), (2.26, 1.40)], 0.05, 'Chrome', 0.012)
for side, _ in SIDES:
    for k in range(4): bonnet.box((0.16, 0.05, 0.025), (side * 0.27, 1.25 + 0.13 * k, 1.505 - 0.006 * k), 'Gap', 0.006, segments=1)
seats(body, SEAT)
parts = [body, bonnet, *windows]
for side, letter in SIDES:
    door = body.take('Door' + letter, [(0.62, 0.66), (0.62, 1.44), (-0.44, 1.44), (-0.44, 0.66)], 'side', side, depth=0.16, through=True)
    door.stencil([(0.80, 1.16), (0.80, 1.24), (-0.60, 1.24), (-0.60, 1.16)], 'side', 'White', side)
    door.box((0.04, 0.16, 0.035), (side * 0.96, -0.30, 1.30), 'Chrome', 0.01)
    door.tube([(side * 0.90, 0.52, 1.40), (side * 1.12, 0.56, 1.50), (side * 1.14, 0.56, 1.78)], 0.016, 'Chrome', 6)
    door.box((0.16, 0.05, 0.28), (side * 1.15, 0.56, 1.70), 'Black', 0.03)
    parts.append(door)
    stack = Part('Exhaust' + letter, breakable=True)
    stack.tube([(side * 0.72, -0.74, 1.10), (side * 0.72, -0.74, 2.14), (side * 0.72, -0.82, 2.28)], 0.06, 'Chrome', 12)
    stack.lathe([(0.06, -0.34), (0.09, -0.32), (0.09, 0.32), (0.06, 0.34)], (side * 0.72, -0.74, 1.62), 'Grey', 12, 'z')
    stack.lathe([(0.045, 0), (0, 0)], (side * 0.72, -0.825, 2.287), 'Gap', 12, 'z', turn=(28, 0, 0))
    parts.append(stack)
    anchor('ExhaustFlame' + letter, (side * 0.72, -0.84, 2.30), (60, 0, 0))

front = Part('BumperFront', breakable=True)
front.prism([(2.46, 0.44), (2.66, 0.44), (2.70, 0.48), (2.70, 0.76), (2.66, 0.80), (2.46, 0.80)], 2.16, 'Steel', 0.02)
for k in range(-5, 6): front.stencil([(0.2 * k - 0.10, 0.47), (0.2 * k, 0.47), (0.2 * k + 0.12, 0.77), (0.2 * k + 0.02, 0.77)], 'front', 'Red', over='Steel')
for side, _ in SIDES:  # buffers, as on a locomotive
    front.lathe([(0.09, 0), (0.09, 0.14), (0.20, 0.15), (0.21, 0.20), (0.15, 0.23), (0, 0.24)], (side * 0.62, 2.68, 0.62), 'Steel', 20, 'y', colours=['Grey', 'Steel', 'Steel', 'Rubber', 'Rubber'])
    front.tube([(side * 0.34, 2.62, 0.78), (side * 0.34, 2.64, 0.98), (side * 0.34, 2.54, 1.04)], 0.03, 'Steel')
rear = Part('BumperRear', breakable=True)
rear.prism([(-2.66, 0.54), (-2.82, 0.54), (-2.86, 0.58), (-2.86, 0.72), (-2.82, 0.76), (-2.66, 0.76)], 2.00, 'Steel', 0.02)
for k in range(-5, 6): rear.stencil([(0.19 * k - 0.09, 0.56), (0.19 * k + 0.01, 0.56), (0.19 * k + 0.09, 0.74), (0.19 * k - 0.01, 0.74)], 'front', 'Red', -1, over='Steel')

crane, tip = Part('Crane', breakable=True), (0, -2.90, 2.02)
crane.box((1.10, 0.24, 0.16), (0, -1.02, 1.22), 'Hazard', 0.03)
crane.lathe([(0.16, -0.20), (0.16, -0.17), (0.09, -0.17), (0.09, 0.17), (0.16, 0.17), (0.16, 0.20), (0, 0.20), (0, -0.20), (0.16, -0.20)], (0, -1.04, 1.44), 'Steel', 16)
for side, _ in SIDES:
    crane.tube([(side * 0.46, -1.02, 1.26), (side * 0.09, tip[1], tip[2])], 0.055, 'Hazard')
    crane.tube([(side * 0.50, -1.98, 1.14), (side * 0.265, -2.02, 1.66)], 0.045, 'Hazard')
    crane.box((0.05, 0.20, 0.24), (side * 0.10, tip[1], tip[2]), 'Black', 0.02)
for y, half, z in ((-1.62, 0.34, 1.50), (-2.24, 0.20, 1.76)): crane.tube([(-half, y, z), (half, y, z)], 0.035, 'Black', 6)
crane.lathe([(0.10, -0.05), (0.07, 0), (0.10, 0.05), (0, 0.05), (0, -0.05), (0.10, -0.05)], tip, 'Steel', 14)
crane.tube([(0, -1.04, 1.55), (0, tip[1], tip[2] + 0.09), (0, tip[1] - 0.09, tip[2]), (0, tip[1] - 0.09, 1.46)], 0.014, 'Black', 5)
crane.lathe([(0, -0.08), (0.07, -0.06), (0.07, 0.06), (0, 0.08)], (0, tip[1] - 0.09, 1.44), 'Red', 12, 'z')
crane.tube([(0, tip[1] - 0.09 + 0.09 * math.sin(a), 1.26 + 0.09 * math.cos(a)) for a in (math.radians(40 * k) for k in range(0, 8))], 0.026, 'Red')
beacon = Part('Beacon', breakable=True)
beacon.box((0.96, 0.16, 0.05), (0, 0.06, 2.19), 'Black', 0.015)
for x in (-0.36, 0.36): beacon.lathe([(0.10, 0), (0.095, 0.12), (0.06, 0.17), (0, 0.18)], (x, 0.06, 2.21), 'Amber', 14, 'z')
beacon.box((0.36, 0.12, 0.09), (0, 0.06, 2.25), 'White', 0.02)
parts += [front, rear, crane, beacon]

wheel_anchors(RADIUS, FRONT, REAR, track=1.06, rear_track=0.90)
parts.append(driver(SEAT, 'Blue', 'Hazard'))
places(front=(2.16, 2.50, 0.62), rear=(2.00, -2.68, 0.65), exhaust=(1.70, -2.66, 0.50), spoiler=(1.30, -0.40, 2.13), roof=(1.20, 0.04, 2.165), bonnet=(0.95, 1.55, 1.515, -2),
       seat=SEAT, engine=(1.60, 1.15), flag=(-0.9, 2.1))
collider('ColliderHull', whole([*bumper(1.08, 2.86, 0.38, 0.60), (0.60, 2.46, 1.36), (1.08, 1.60, 1.30), *bumper(0.98, -2.86, 0.42, 0.66), (0.95, -2.78, 1.22), *bumper(1.26, FRONT, 0.40, 0.60), *bumper(1.12, REAR, 0.40, 0.60)]))
collider('ColliderCabin', whole([(0.86, 0.82, 1.50), (0.70, 0.46, 2.14), (0.70, -0.56, 2.14), (0.86, -0.80, 1.50)]))
finish_model('Cars/Auntie', parts)
