"""A buggy of bare tubes: all nitro and no bodywork."""
from kit import *
from cars.inside import driver

FRONT_RADIUS, REAR_RADIUS, FRONT, REAR = 0.36, 0.48, 1.24, -1.02  # of the wheels and their axles
SEAT = (0, -0.30, 0.52)  # where the driver's hips are

start()
body = Part('Body')
body.loft([round_section(1.62, 0.34, 0.14, 0.44, 0.54), round_section(1.50, 0.28, 0.24, 0.44, 0.62), round_section(1.10, 0.25, 0.34, 0.46, 0.72), round_section(0.62, 0.24, 0.44, 0.48, 0.80),
           round_section(0.10, 0.24, 0.50, 0.48, 0.80), round_section(-0.45, 0.26, 0.46, 0.48, 0.76), round_section(-0.62, 0.32, 0.40, 0.48, 0.70)], 'Paint')
body.stencil([(-0.07, -1), (0.07, -1), (0.07, 2), (-0.07, 2)], 'top', 'White')
body.sink([(-0.33, -0.38), (0.33, -0.38), (0.30, 0.44), (-0.30, 0.44)], 'top', 'Gap', depth=0.42, limit=0.3, wall='Black')  # the cockpit
body.box((0.50, 0.10, 0.62), (0, -0.42, 0.72), 'Black', 0.06, (-12, 0, 0)).box((0.30, 0.11, 0.20), (0, -0.50, 1.08), 'Black', 0.05, (-12, 0, 0))  # the seat
body.tube([(0, 0.46, 0.72), (0, 0.26, 0.80)], 0.018, 'Steel', 6)
body.lathe([(0.125, -0.014), (0.15, -0.014), (0.15, 0.014), (0.125, 0.014), (0.125, -0.014)], (0, 0.24, 0.81), 'Black', 16, 'y', turn=(-25, 0, 0))
# The engine, out in the open.
body.box((0.44, 0.52, 0.34), (0, -1.02, 0.62), 'Grey', 0.04).box((0.26, 0.34, 0.14), (0, -1.00, 0.86), 'Red', 0.03)
for side, _ in SIDES:
    for k in range(4): body.lathe([(0.035, 0), (0.035, 0.20)], (side * 0.10, -0.86 - 0.095 * k, 0.92), 'Chrome', 8, 'z').lathe([(0.05, 0), (0.056, 0.03), (0.03, 0.03)], (side * 0.10, -0.86 - 0.095 * k, 1.11), 'Chrome', 8, 'z')
    body.box((0.10, 0.48, 0.16), (side * 0.27, -1.02, 0.72), 'Steel', 0.02, (0, side * 25, 0))
for k in range(5): body.box((0.46, 0.02, 0.02), (0, -0.84 - 0.09 * k, 0.47), 'Steel', 0, segments=1)
body.lathe([(0.14, -0.28), (0.16, -0.24), (0.16, 0.24), (0.14, 0.28), (0, 0.28), (0, -0.28), (0.14, -0.28)], (0, -0.70, 1.10), 'Teal', 14)  # the nitro bottle

for side, letter in SIDES:  # suspension and lamps
    for y, r, x in ((FRONT, FRONT_RADIUS, 0.84), (REAR, REAR_RADIUS, 0.66)):
        for z, fore in ((-0.09, 0.16), (0.08, 0.12)):
            body.tube([(side * 0.28, y + fore, 0.44 + z), (side * x, y, r + z), (side * 0.28, y - fore, 0.44 + z)], 0.02, 'Steel', 6)
        body.tube([(side * x * 0.86, y, r), (side * 0.34, y + 0.02, 0.92 if y < 0 else 0.80)], 0.035, 'Hazard', 8)
    body.lathe([(0.085, -0.06), (0.09, 0.03), (0.075, 0.035), (0, 0.055)], (side * 0.24, 1.44, 0.76), 'Chrome', 14, 'y', colours=['Chrome', 'Chrome', 'Lamp'])
    body.tube([(side * 0.24, 1.38, 0.72), (side * 0.22, 1.34, 0.56)], 0.015, 'Steel', 6)
    body.lathe([(0.05, -0.03), (0.05, 0.02), (0, 0.025)], (side * 0.40, -1.36, 0.90), 'TailLamp', 12, 'y', turn=(0, 0, 180))

cage = Part('RollBar', breakable=True)
for side, _ in SIDES:
    cage.tube([(side * 0.38, 0.80, 0.72), (side * 0.42, 0.40, 1.16), (side * 0.34, 0.08, 1.50), (side * 0.34, -0.50, 1.52), (side * 0.40, -0.98, 1.06), (side * 0.40, -1.34, 0.74)], 0.030, 'Paint')
    cage.tube([(side * 0.46, -0.54, 0.50), (side * 0.42, -0.54, 1.10), (side * 0.34, -0.50, 1.52)], 0.030, 'Paint')
    cage.tube([(side * 0.46, 0.10, 0.56), (side * 0.56, 0.02, 0.70), (side * 0.56, -0.52, 0.70), (side * 0.46, -0.58, 0.56)], 0.030, 'Paint')
    cage.tube([(side * 0.42, 0.40, 1.16), (side * 0.42, -0.54, 1.10)], 0.022, 'Paint', 6)
for y, z, half in ((0.08, 1.50, 0.34), (-0.50, 1.52, 0.34), (0.40, 1.16, 0.42), (-1.34, 0.74, 0.40)): cage.tube([(-half, y, z), (half, y, z)], 0.026, 'Paint')
cage.tube([(-0.34, 0.08, 1.50), (0.34, -0.50, 1.52)], 0.020, 'Paint', 6)
for x in (-0.21, -0.07, 0.07, 0.21): cage.box((0.12, 0.07, 0.11), (x, 0.13, 1.575), 'Black', 0.02).box((0.09, 0.02, 0.08), (x, 0.17, 1.575), 'Lamp', 0.01)
cage.tube([(0.36, -1.20, 0.90), (0.40, -1.34, 1.50), (0.42, -1.44, 2.10)], 0.008, 'Black', 5).loft([[(0.42, -1.44, 2.08), (0.42, -1.80, 1.98), (0.42, -1.42, 1.88)], [(0.424, -1.44, 2.08), (0.424, -1.80, 1.98), (0.424, -1.42, 1.88)]], 'Orange')  # a pennant
parts = [body, cage]

for side, letter in SIDES:
    pipe = Part('Exhaust' + letter, breakable=True)
    pipe.tube([(side * 0.30, -0.90, 0.66), (side * 0.46, -1.08, 0.64), (side * 0.36, -1.40, 0.72), (side * 0.28, -1.66, 0.96)], 0.055, 'Chrome', 10)
    pipe.lathe([(0.042, 0), (0, 0)], (side * 0.278, -1.664, 0.966), 'Gap', 10, 'z', turn=(46, 0, 0))
    parts.append(pipe)
    anchor('ExhaustFlame' + letter, (side * 0.27, -1.69, 0.99), (45, 0, 180))
    mudguard = Part('Mudguard' + letter, breakable=True)
    mudguard.lathe([(0.42, side * 0.82), (0.42, side * 1.10), (0.44, side * 1.11), (0.445, side * 0.81), (0.42, side * 0.82)], (0, FRONT, FRONT_RADIUS), 'Paint', 12, arc=(25, 140), bevel=0.006)
    parts.append(mudguard)
front = Part('BumperFront', breakable=True)
front.tube([(-0.36, 1.42, 0.34), (-0.34, 1.78, 0.38), (0.34, 1.78, 0.38), (0.36, 1.42, 0.34)], 0.034, 'Steel')
front.tube([(-0.22, 1.50, 0.52), (-0.22, 1.76, 0.58), (0.22, 1.76, 0.58), (0.22, 1.50, 0.52)], 0.028, 'Steel')
for x in (-0.22, 0.22): front.tube([(x, 1.78, 0.38), (x, 1.76, 0.58)], 0.026, 'Steel')
rear = Part('BumperRear', breakable=True)
rear.tube([(-0.40, -1.28, 0.42), (-0.42, -1.66, 0.46), (0.42, -1.66, 0.46), (0.40, -1.28, 0.42)], 0.034, 'Steel')
wing = Part('Spoiler', breakable=True)
wing.prism([(-1.60, 1.62), (-1.62, 1.67), (-1.22, 1.57), (-1.20, 1.54)], 1.16, 'Paint', 0.012)
for side, _ in SIDES:
    wing.prism([(-1.66, 1.48), (-1.66, 1.72), (-1.16, 1.62), (-1.12, 1.46)], 0.025, 'Black', 0.006, x=side * 0.59)
    wing.tube([(side * 0.36, -1.20, 0.88), (side * 0.34, -1.40, 1.58)], 0.02, 'Steel', 6)
parts += [front, rear, wing]

wheel_anchors(FRONT_RADIUS, FRONT, REAR, track=0.92, rear_radius=REAR_RADIUS, rear_track=0.74)
parts.append(driver(SEAT, 'White', 'Paint'))
places(front=(0.80, 1.56, 0.46), rear=(0.90, -1.40, 0.46), exhaust=(0.80, -1.36, 0.60), spoiler=(1.00, -1.22, 1.06), roof=(0.72, -0.20, 1.545), bonnet=(0.60, 0.98, 0.745, -10),
       seat=SEAT, engine=(-1.02, 0.70), flag=(-0.5, 1.5))
collider('ColliderHull', whole([*bumper(0.36, 1.82, 0.30, 0.52), (0.56, 0.60, 0.78), (0.58, -0.60, 0.78), *bumper(0.44, -1.70, 0.34, 0.56), *bumper(0.88, FRONT, 0.28, 0.44), *bumper(0.72, REAR, 0.28, 0.44)]))
collider('ColliderCage', whole([(0.42, 0.44, 0.78), (0.36, 0.08, 1.54), (0.36, -0.52, 1.56), (0.42, -1.10, 0.80)]))
finish_model('Cars/Skitter', parts)
