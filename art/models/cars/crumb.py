"""A tiny round hatchback with a wind-up key in its back."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.34, 0.98, -0.94  # of the wheels and their axles
SEAT = (-0.30, -0.26, 0.52)  # where the driver's hips are

start()
body = Part('Body')
body.loft([round_section(*ring) for ring in (
    (1.55, 0.36, 0.48, 0.53, 0.68), (1.51, 0.29, 0.63, 0.52, 0.75), (1.40, 0.24, 0.72, 0.53, 0.82), (1.18, 0.22, 0.78, 0.55, 0.87),
    (0.85, 0.20, 0.80, 0.56, 0.91), (0.45, 0.20, 0.80, 0.57, 0.93), (0, 0.20, 0.80, 0.57, 0.94), (-0.45, 0.20, 0.81, 0.58, 0.95),
    (-0.85, 0.22, 0.82, 0.59, 0.96), (-1.16, 0.25, 0.79, 0.59, 0.94), (-1.34, 0.30, 0.72, 0.59, 0.89), (-1.44, 0.35, 0.62, 0.59, 0.83), (-1.49, 0.40, 0.50, 0.59, 0.77))], 'Paint')
for y in (FRONT, REAR):
    for side, _ in SIDES: body.hole(Part('arch').lathe([(0, side * 0.42), (0.40, side * 0.42), (0.40, side * 2), (0, side * 2)], (0, y, RADIUS), 'Gap', 24))
body.cockpit((1.02, 1.10, 0.80), (0, -0.02, 0.72))

cabin = Part('Cabin')
cabin.loft([round_cabin_ring(*ring) for ring in (
    (0.82, 0.74, -1.36, 0.75), (0.96, 0.66, -1.33, 0.745), (1.12, 0.50, -1.25, 0.71), (1.28, 0.33, -1.13, 0.655), (1.39, 0.18, -1.00, 0.58),
    (1.46, 0.01, -0.85, 0.48), (1.49, -0.16, -0.68, 0.33))], 'Paint')
paint([f for f in cabin.bm.faces if f.calc_center_median().z > 1.33], 'White')
cabin.hollow()
windows = [cabin.panes('Windscreen', [[(-0.58, 0.94), (0.58, 0.94), (0.51, 1.285), (-0.51, 1.285)]], 'front'),
           cabin.panes('RearWindow', [[(-0.50, 1.03), (0.50, 1.03), (0.44, 1.27), (-0.44, 1.27)]], 'front', -1)]
for side, letter in SIDES:
    windows.append(cabin.panes('Window' + letter, [[(0.42, 0.99), (0.19, 1.28), (-0.32, 1.28), (-0.32, 0.99)], [(-0.40, 0.99), (-0.40, 1.28), (-0.78, 1.28), (-1.04, 1.02)]], 'side', side))
    cabin.box((0.03, 0.022, 0.30), (side * 0.12, 0.62, 1.04), 'Black', 0.005, (52, 0, side * 14), 1)  # wipers
body.join(cabin.bm)

# The face: two big eyes and a smile.
for side, _ in SIDES:
    body.lathe([(0.165, -0.20), (0.165, 0.035), (0.145, 0.05), (0.130, 0.03), (0.09, 0.055), (0, 0.07)], (side * 0.53, 1.485, 0.68), 'Chrome', 20, 'y',
               colours=['Chrome'] * 3 + ['Lamp'] * 2, turn=(6, 0, 0))
    body.lathe([(0.055, -0.06), (0.055, 0.02), (0.03, 0.04), (0, 0.045)], (side * 0.57, 1.50, 0.455), 'Amber', 12, 'y')
    body.lathe([(0.085, -0.12), (0.085, 0.02), (0.07, 0.035), (0.065, 0.02), (0, 0.035)], (side * 0.57, -1.475, 0.70), 'Chrome', 16, 'y',
               colours=['Chrome'] * 3 + ['TailLamp'] * 2, turn=(0, 0, 180))
    body.lathe([(0.05, -0.08), (0.05, 0.02), (0, 0.03)], (side * 0.59, -1.46, 0.545), 'Amber', 12, 'y', turn=(0, 0, 180))
    body.box((0.08, 1.12, 0.07), (side * 0.79, 0.02, 0.235), 'Black', 0.02)  # sill
    for y, w in ((FRONT, 0.80), (REAR, 0.83)):  # fat round wings
        flare = [(0.385, w - 0.20), (0.385, w + 0.04), (0.41, w + 0.065), (0.455, w + 0.045), (0.50, w - 0.03), (0.47, w - 0.20), (0.385, w - 0.20)]
        body.lathe([(r, side * x) for r, x in flare], (0, y, RADIUS), 'Paint', 20, arc=(-4, 184))
body.sink([(-0.30, 0.42), (0.30, 0.42), (0.36, 0.52), (-0.36, 0.52)], 'front', 'Gap', depth=0.04)
for z in (0.45, 0.49): body.box((0.58, 0.03, 0.014), (0, 1.50, z), 'Chrome', 0.004, segments=1)

bonnet = body.take('Bonnet', [(-0.50, 0.72), (0.50, 0.72), (0.42, 1.40), (-0.42, 1.40)], 'top', limit=0.35, depth=0.28)
engine(body, 1.04, 0.58, 0.75)
bonnet.prism([(0.80, 0.90), (0.84, 0.935), (1.36, 0.86), (1.38, 0.82)], 0.05, 'Chrome', 0.012)  # a ridge down the middle
boot = body.take('Boot', [(-0.40, 0.50), (0.40, 0.50), (0.37, 0.86), (-0.37, 0.86)], 'front', -1, limit=0.2)
for k in range(4):
    for side in (-1, 1): boot.box((0.17, 0.02, 0.022), (side * 0.20, -1.495 + 0.006 * k, 0.755 - 0.035 * k), 'Gap', 0.004, segments=1)
seats(body, SEAT)
parts = [body, bonnet, boot, *windows]

for side, letter in SIDES:
    door = body.take('Door' + letter, [(0.50, 0.30), (0.50, 0.84), (-0.42, 0.84), (-0.42, 0.30)], 'side', side, depth=0.26, through=True)
    disc = [(0.04 + 0.20 * math.cos(a), 0.58 + 0.20 * math.sin(a)) for a in (math.tau * k / 16 for k in range(16))]
    door.stencil(disc, 'side', 'White', side)
    for y, z, width, height in ((0.04, 0.68, 0.16, 0.04), (0.05, 0.58, 0.14, 0.04), (0.04, 0.48, 0.16, 0.04), (0.04 + side * 0.07, 0.58, 0.04, 0.24)):  # a 3
        door.stencil(rectangle(y, z, width, height), 'side', 'Black', side, 'White')
    door.box((0.03, 0.12, 0.025), (side * 0.812, -0.30, 0.76), 'Chrome', 0.008)
    door.lathe([(0.07, -0.03), (0.075, 0.01), (0.05, 0.05), (0, 0.06)], (side * 0.87, 0.44, 0.98), 'Chrome', 12, 'y').tube([(side * 0.76, 0.42, 0.84), (side * 0.86, 0.43, 0.96)], 0.014, 'Chrome', 6)
    parts.append(door)

front = Part('BumperFront', breakable=True)
front.tube([(-0.78, 1.28, 0.36), (-0.70, 1.50, 0.36), (-0.40, 1.62, 0.36), (0.40, 1.62, 0.36), (0.70, 1.50, 0.36), (0.78, 1.28, 0.36)], 0.045, 'Chrome', 10)
rear = Part('BumperRear', breakable=True)
rear.tube([(-0.78, -1.28, 0.40), (-0.68, -1.46, 0.40), (-0.40, -1.56, 0.40), (0.40, -1.56, 0.40), (0.68, -1.46, 0.40), (0.78, -1.28, 0.40)], 0.045, 'Chrome', 10)
for side, _ in SIDES:
    front.tube([(side * 0.32, 1.62, 0.28), (side * 0.32, 1.65, 0.40), (side * 0.32, 1.58, 0.50)], 0.03, 'Chrome')
    rear.tube([(side * 0.32, -1.56, 0.32), (side * 0.32, -1.59, 0.44), (side * 0.32, -1.54, 0.52)], 0.03, 'Chrome')
exhaust = Part('ExhaustR', breakable=True)
exhaust.lathe([(0.045, 0.30), (0.05, 0), (0.036, 0), (0.03, 0.1), (0, 0.1)], (0.46, -1.60, 0.29), 'Chrome', 12, 'y', colours=['Chrome', 'Chrome', 'Gap', 'Gap'])
anchor('ExhaustFlameR', (0.46, -1.64, 0.29), (0, 0, 180))

key = Part('Key', breakable=True)  # winds it up
key.lathe([(0.035, 0.10), (0.035, -0.24), (0.065, -0.25), (0.065, -0.35), (0, -0.35)], (0, -1.50, 0.72), 'Brass', 12, 'y')
for side, _ in SIDES:
    key.lathe([(0.10, -0.03), (0.19, -0.03), (0.19, 0.03), (0.10, 0.03), (0.10, -0.03)], (side * 0.19, -1.80, 0.72), 'Brass', 20, 'y', bevel=0.008)
parts += [front, rear, exhaust, key]

wheel_anchors(RADIUS, FRONT, REAR, track=0.86, rear_track=0.74)
parts.append(driver(SEAT, 'Hazard', 'Red'))
places(front=(1.56, 1.50, 0.38), rear=(1.56, -1.46, 0.42), exhaust=(1.20, -1.46, 0.30), spoiler=(0.95, -0.90, 1.43), roof=(0.95, -0.42, 1.49), bonnet=(0.90, 1.08, 0.90, -8),
       seat=SEAT, engine=(1.05, 0.60), flag=(-1.0, 1.40))
collider('ColliderHull', whole([*bumper(0.56, 1.60, 0.28, 0.52), (0.80, 0.95, 0.86), (0.80, -0.95, 0.92), *bumper(0.54, -1.58, 0.30, 0.54), *bumper(0.98, FRONT, 0.22, 0.42), *bumper(0.88, REAR, 0.22, 0.42)]))
collider('ColliderCabin', whole([(0.66, 0.66, 0.88), (0.46, 0.04, 1.46), (0.46, -0.86, 1.46), (0.66, -1.32, 0.90)]))
finish_model('Cars/Crumb', parts)
