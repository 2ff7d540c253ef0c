"""A low muscle coupe with a shark nose and wide hips."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.38, 1.42, -1.48  # of the wheels and their axles
SEAT = (-0.34, -0.42, 0.42)  # where the driver's hips are

start()
body = Part('Body')
body.loft([section(2.30, 0.30, 0.86, 0.56, 0.74, 0.01, 0.22), section(2.05, 0.24, 0.93, 0.60, 0.80, 0.02, 0.12),
           section(1.42, 0.22, 0.97, 0.62, 0.86), section(0.80, 0.20, 0.92, 0.60, 0.88), section(-0.55, 0.20, 0.93, 0.60, 0.90),
           section(-1.45, 0.24, 1.01, 0.68, 0.97), section(-1.95, 0.40, 0.97, 0.70, 0.96, 0.02, -0.05),
           section(-2.16, 0.48, 0.91, 0.70, 0.93, 0.01, -0.12)], 'Paint', bevel=0.035, angle=16)
for y in (FRONT, REAR):
    for side, _ in SIDES: body.hole(Part('arch').lathe([(0, side * 0.5), (0.45, side * 0.5), (0.45, side * 2), (0, side * 2)], (0, y, RADIUS), 'Gap', 24))
body.cockpit((1.16, 1.50, 0.80), (0, -0.10, 0.72))
body.slice('y', [-1.75, -1.0, -0.3, 0.0, 0.3, 0.6, 1.05, 1.7]).slice('x', [-0.45, 0.45])

cabin = Part('Cabin')
cabin.loft([cabin_ring(0.86, 0.74, -1.62, 0.80), cabin_ring(1.22, 0.10, -0.98, 0.67), cabin_ring(1.30, -0.06, -0.82, 0.57)], 'Paint', bevel=0.03, angle=20)
cabin.hollow()
windows = [cabin.panes('Windscreen', [[(-0.58, 0.89), (0.58, 0.89), (0.50, 1.195), (-0.50, 1.195)]], 'front'),
           cabin.panes('RearWindow', [[(-0.58, 0.96), (0.58, 0.96), (0.48, 1.19), (-0.48, 1.19)]], 'front', -1)]
for side, letter in SIDES:
    windows.append(cabin.panes('Window' + letter, [[(0.46, 0.92), (0.02, 1.19), (-0.32, 1.19), (-0.32, 0.92)], [(-0.40, 0.94), (-0.40, 1.19), (-0.80, 1.19), (-1.10, 0.98)]], 'side', side))
body.join(cabin.bm)
for x in (-0.19, 0.19): body.stencil(rectangle(x, 0, 0.22, 5), 'top', 'White')  # twin stripes from nose to tail

# Nose: a dark mouth with four round lamps.  Tail: a dark panel with two wide lamps.
body.sink([(-0.76, 0.50), (0.76, 0.50), (0.78, 0.70), (-0.78, 0.70)], 'front', 'Gap', depth=0.07)
body.sink([(-0.80, 0.66), (0.80, 0.66), (0.78, 0.88), (-0.78, 0.88)], 'front', 'Black', depth=0.03, facing=-1)
for side, _ in SIDES:
    for x in (0.42, 0.63):
        body.lathe([(0.088, -0.05), (0.088, 0.03), (0.072, 0.035), (0.070, 0.015), (0, 0.03)], (side * x, 2.275, 0.60), 'Chrome', 14, 'y',
                   colours=['Chrome', 'Chrome', 'Chrome', 'Lamp'])
    body.box((0.44, 0.04, 0.13), (side * 0.49, -2.165, 0.77), 'TailLamp', 0.015, (-6, 0, 0))
    body.box((0.10, 1.72, 0.10), (side * 0.90, 0.03, 0.235), 'Black', 0.025)  # sill
    body.box((0.03, 0.30, 0.05), (side * 0.965, 0.92, 0.68), 'Gap', 0.01)  # vent behind the front wheel
    for y, w in ((FRONT, 0.99), (REAR, 1.03)):  # flared arches
        flare = [(0.435, w - 0.22), (0.435, w + 0.035), (0.465, w + 0.045), (0.525, w - 0.03), (0.50, w - 0.22), (0.435, w - 0.22)]
        body.lathe([(r, side * x) for r, x in flare], (0, y, RADIUS), 'Paint', 16, arc=(-8, 188))
for z in (0.555, 0.60, 0.645): body.box((0.56, 0.03, 0.014), (0, 2.27, z), 'Steel', 0.004, segments=1)  # grille
body.box((0.34, 0.02, 0.11), (0, -2.185, 0.77), 'White', 0.01)

bonnet = body.take('Bonnet', [(-0.70, 0.86), (0.70, 0.86), (0.66, 2.04), (-0.66, 2.04)], 'top', limit=0.6, depth=0.26)
engine(body, 1.45, 0.6, 1.0)
bonnet.prism([(0.98, 0.86), (1.02, 0.93), (1.50, 1.00), (1.60, 0.98), (1.62, 0.86)], 0.50, 'Black', 0.025)
bonnet.box((0.40, 0.03, 0.06), (0, 1.615, 0.93), 'Gap', 0.005)
boot = body.take('Boot', [(-0.68, -2.10), (0.68, -2.10), (0.64, -1.68), (-0.64, -1.68)], 'top', limit=0.6)
seats(body, SEAT)
parts = [body, bonnet, boot, *windows]
for side, letter in SIDES:
    door = body.take('Door' + letter, [(0.74, 0.33), (0.74, 0.85), (-0.44, 0.85), (-0.44, 0.33)], 'side', side, depth=0.33, through=True)
    door.box((0.03, 0.15, 0.03), (side * 0.925, -0.28, 0.74), 'Chrome', 0.008)
    door.box((0.14, 0.09, 0.09), (side * 0.98, 0.52, 0.95), 'Paint', 0.025).box((0.10, 0.04, 0.03), (side * 0.90, 0.52, 0.89), 'Black', 0.01)
    parts.append(door)
    exhaust = Part('Exhaust' + letter, breakable=True)
    exhaust.lathe([(0.05, 0.30), (0.055, 0), (0.04, 0), (0.035, 0.1), (0, 0.1)], (side * 0.46, -2.24, 0.42), 'Chrome', 12, 'y',
                  colours=['Chrome', 'Chrome', 'Gap', 'Gap'])
    parts.append(exhaust)
    anchor('ExhaustFlame' + letter, (side * 0.46, -2.28, 0.42), (0, 0, 180))

front = Part('BumperFront', breakable=True)
front.prism([(2.18, 0.30), (2.40, 0.30), (2.43, 0.36), (2.42, 0.46), (2.18, 0.48)], 1.70, 'Black', 0.03)
front.prism([(2.05, 0.20), (2.46, 0.20), (2.46, 0.235), (2.05, 0.30)], 1.70, 'Black', 0.01)  # splitter
for side, _ in SIDES: front.box((0.20, 0.04, 0.07), (side * 0.62, 2.42, 0.39), 'Amber', 0.012)
rear = Part('BumperRear', breakable=True)
rear.prism([(-2.06, 0.50), (-2.24, 0.50), (-2.28, 0.54), (-2.26, 0.62), (-2.06, 0.64)], 1.76, 'Chrome', 0.025)
for x in (-0.3, 0, 0.3): rear.prism([(-1.95, 0.34), (-2.20, 0.42), (-2.20, 0.52), (-1.95, 0.52)], 0.03, 'Black', 0, x=x)  # diffuser
spoiler = Part('Spoiler', breakable=True)
spoiler.prism([(-2.32, 1.22), (-2.34, 1.27), (-2.00, 1.19), (-1.98, 1.16)], 1.78, 'Paint', 0.012)
for side, _ in SIDES:
    spoiler.prism([(-2.38, 1.12), (-2.38, 1.32), (-1.98, 1.24), (-1.94, 1.10)], 0.03, 'Black', 0.008, x=side * 0.90)
    spoiler.prism([(-2.08, 0.94), (-2.22, 1.21), (-2.06, 1.18), (-1.88, 0.94)], 0.035, 'Black', 0.008, x=side * 0.52)
parts += [front, rear, spoiler]

wheel_anchors(RADIUS, FRONT, REAR, track=1.02, rear_track=0.90)
parts.append(driver(SEAT, 'Red', 'White'))
places(front=(1.70, 2.24, 0.38), rear=(1.76, -2.12, 0.56), exhaust=(1.40, -2.10, 0.36), spoiler=(1.70, -2.0, 0.95), roof=(1.10, -0.44, 1.305), bonnet=(1.30, 1.45, 0.89, -2),
       seat=SEAT, engine=(1.45, 0.62), flag=(-0.95, 1.25))
collider('ColliderHull', whole([*bumper(0.84, 2.40, 0.28, 0.52), (0.93, 1.42, 0.86), (0.93, -1.45, 0.96), *bumper(0.90, -2.30, 0.40, 0.60), *bumper(1.08, FRONT, 0.22, 0.44), *bumper(0.98, REAR, 0.22, 0.44)]))
collider('ColliderCabin', whole([(0.70, 0.70, 0.88), (0.56, -0.10, 1.30), (0.56, -0.80, 1.30), (0.68, -1.60, 0.90)]))
finish_model('Cars/Strut', parts)
