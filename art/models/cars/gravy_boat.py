"""A very long family estate with wooden flanks, a roof box and racing dreams."""
from kit import *
from cars.inside import driver, engine, seats

RADIUS, FRONT, REAR = 0.37, 1.70, -1.55  # of the wheels and their axles
SEAT = (-0.36, -0.05, 0.46)  # where the driver's hips are

start()
body = Part('Body')
body.loft([section(2.68, 0.36, 0.90, 0.60, 0.78, 0.02, 0.16), section(2.48, 0.28, 0.95, 0.62, 0.85, 0.02, 0.08), section(1.70, 0.25, 0.97, 0.64, 0.89, 0.03), section(0.95, 0.24, 0.96, 0.64, 0.91, 0.02),
           section(-0.70, 0.24, 0.96, 0.64, 0.92, 0), section(-1.60, 0.26, 0.97, 0.66, 0.94, 0), section(-2.40, 0.34, 0.95, 0.66, 0.94, 0, -0.02), section(-2.62, 0.42, 0.91, 0.66, 0.92, 0, -0.04)], 'Paint', bevel=0.035, angle=16)
for y in (FRONT, REAR):
    for side, _ in SIDES: body.hole(Part('arch').lathe([(0, side * 0.48), (0.435, side * 0.48), (0.435, side * 2), (0, side * 2)], (0, y, RADIUS), 'Gap', 24))
body.cockpit((1.26, 2.10, 0.80), (0, 0.02, 0.72))
body.slice('y', [-2.1, -1.0, -0.3, 0.0, 0.3, 0.6, 1.2, 2.1]).slice('x', [-0.45, 0.45])
for side, _ in SIDES:  # planks, framed by a lighter wood
    for first, last in ((-2.42, -2.02), (-1.07, 1.20), (2.18, 2.44)):
        body.stencil([(first, 0.47), (last, 0.47), (last, 0.80), (first, 0.80)], 'side', 'Crust', side)
        body.stencil([(first + 0.035, 0.50), (last - 0.035, 0.50), (last - 0.035, 0.77), (first + 0.035, 0.77)], 'side', 'Plank', side, 'Crust')

cabin = Part('Cabin')
cabin.loft([cabin_ring(0.88, 0.96, -2.50, 0.86), cabin_ring(1.30, 0.36, -2.34, 0.75), cabin_ring(1.40, 0.18, -2.22, 0.65)], 'Paint', bevel=0.03, angle=20)
cabin.hollow()
windows = [cabin.panes('Windscreen', [[(-0.64, 0.94), (0.64, 0.94), (0.56, 1.27), (-0.56, 1.27)]], 'front'),
           cabin.panes('RearWindow', [[(-0.62, 0.98), (0.62, 0.98), (0.56, 1.26), (-0.56, 1.26)]], 'front', -1)]
for side, letter in SIDES:
    windows.append(cabin.panes('Window' + letter, [[(0.66, 0.95), (0.28, 1.27), (-0.18, 1.27), (-0.18, 0.95)], rectangle(-0.66, 1.11, 0.82, 0.32),
                                                   [(-1.16, 0.95), (-1.16, 1.27), (-2.12, 1.27), (-2.24, 0.95)]], 'side', side))
body.join(cabin.bm)
for x, width in ((-0.10, 0.30), (0.18, 0.10)): body.stencil(rectangle(x, 0, width, 6), 'top', 'White')  # one broad stripe, one thin

body.sink([(-0.80, 0.50), (0.80, 0.50), (0.80, 0.73), (-0.80, 0.73)], 'front', 'Gap', depth=0.06)
for k in range(11): body.box((0.02, 0.03, 0.19), (0.09 * k - 0.45, 2.655, 0.615), 'Chrome', 0.005, (-8, 0, 0), 1)
for side, _ in SIDES:
    for x in (0.58, 0.74): body.box((0.145, 0.05, 0.145), (side * x, 2.655, 0.615), 'Chrome', 0.02, (-8, 0, 0)).box((0.11, 0.03, 0.11), (side * x, 2.685, 0.62), 'Lamp', 0.02, (-8, 0, 0))
    body.box((0.09, 0.05, 0.34), (side * 0.82, -2.63, 0.72), 'TailLamp', 0.02).box((0.09, 0.052, 0.08), (side * 0.82, -2.632, 0.60), 'Amber', 0.015)
    body.box((0.08, 2.35, 0.08), (side * 0.94, 0.08, 0.275), 'Chrome', 0.02)  # sill
    body.box((0.03, 4.9, 0.025), (side * 0.968, 0, 0.835), 'Chrome', 0.006)
    for y in (FRONT, REAR):
        flare = [(0.42, 0.78), (0.42, 0.985), (0.445, 1.00), (0.495, 0.97), (0.485, 0.78), (0.42, 0.78)]
        body.lathe([(r, side * x) for r, x in flare], (0, y, RADIUS), 'Paint', 16, arc=(-6, 186))

bonnet = body.take('Bonnet', [(-0.74, 1.04), (0.74, 1.04), (0.70, 2.44), (-0.70, 2.44)], 'top', limit=0.6, depth=0.27)
engine(body, 1.72, 0.62, 1.05)
bonnet.prism([(1.55, 0.90), (1.60, 1.02), (2.06, 0.97), (2.12, 0.88)], 0.44, 'Paint', 0.03, x=-0.10).box((0.36, 0.03, 0.055), (-0.10, 2.10, 0.93), 'Gap', 0.005, (30, 0, 0))
tailgate = body.take('Tailgate', [(-0.72, 0.50), (0.72, 0.50), (0.72, 0.90), (-0.72, 0.90)], 'front', -1, thickness=0.05)
tailgate.box((0.40, 0.03, 0.12), (0, -2.65, 0.70), 'White', 0.01).box((0.22, 0.04, 0.03), (0, -2.655, 0.85), 'Chrome', 0.008)
seats(body, SEAT)
parts = [body, bonnet, tailgate, *windows]
for side, letter in SIDES:
    door = body.take('Door' + letter, [(0.92, 0.36), (0.92, 0.88), (-0.20, 0.88), (-0.20, 0.36)], 'side', side, depth=0.31, through=True)
    door.box((0.03, 0.15, 0.03), (side * 0.955, -0.06, 0.86), 'Chrome', 0.008)
    door.box((0.14, 0.09, 0.09), (side * 1.00, 0.72, 0.98), 'Chrome', 0.025).box((0.10, 0.04, 0.03), (side * 0.92, 0.72, 0.92), 'Black', 0.01)
    parts.append(door)
    pipes = Part('Exhaust' + letter, breakable=True)  # side pipes: somebody had a word with the garage
    pipes.tube([(side * 0.96, 1.05, 0.20), (side * 1.01, 0.95, 0.19), (side * 1.01, -0.88, 0.19), (side * 1.08, -1.02, 0.19)], 0.05, 'Chrome', 10)
    pipes.lathe([(0.036, 0), (0, 0)], (side * 1.085, -1.026, 0.19), 'Gap', 10, 'y', turn=(0, 0, side * 150))
    parts.append(pipes)
    anchor('ExhaustFlame' + letter, (side * 1.09, -1.06, 0.19), (0, 0, side * -150))

front = Part('BumperFront', breakable=True)
front.prism([(2.58, 0.34), (2.76, 0.34), (2.80, 0.38), (2.80, 0.46), (2.58, 0.48)], 1.92, 'Chrome', 0.025)
for side, _ in SIDES: front.box((0.09, 0.08, 0.20), (side * 0.40, 2.81, 0.42), 'Rubber', 0.025)
rear = Part('BumperRear', breakable=True)
rear.prism([(-2.54, 0.38), (-2.74, 0.38), (-2.78, 0.42), (-2.76, 0.50), (-2.54, 0.50)], 1.90, 'Chrome', 0.025)
rear.tube([(0, -2.70, 0.36), (0, -2.92, 0.36), (0, -2.94, 0.44)], 0.022, 'Steel').lathe([(0, -0.04), (0.04, 0), (0, 0.04)], (0, -2.94, 0.47), 'Chrome', 10, 'z')  # for the caravan
rack = Part('RoofRack', breakable=True)
for side, _ in SIDES: rack.tube([(side * 0.56, 0.10, 1.38), (side * 0.56, 0.04, 1.47), (side * 0.56, -2.10, 1.47), (side * 0.56, -2.16, 1.37)], 0.018, 'Chrome', 6)
for k in range(5): rack.tube([(-0.56, -0.10 - 0.46 * k, 1.47), (0.56, -0.10 - 0.46 * k, 1.47)], 0.016, 'Chrome', 6)
load = Part('RoofLoad', breakable=True)  # the holidays are in it
load.box((0.52, 1.00, 0.24), (-0.22, -0.62, 1.62), 'Teal', 0.04).box((0.50, 0.62, 0.20), (0.28, -0.50, 1.60), 'Crust', 0.03)
for y in (-0.34, -0.90): load.box((0.535, 0.05, 0.255), (-0.22, y, 1.62), 'Black', 0.01, segments=1)
for y in (-0.36, -0.64): load.box((0.515, 0.04, 0.215), (0.28, y, 1.60), 'Plank', 0.01, segments=1)
load.lathe([(0.10, -0.24), (0.17, -0.22), (0.20, 0), (0.17, 0.22), (0.10, 0.24), (0, 0.24)], (0.22, -1.28, 1.66), 'Red', 12, 'x')
parts += [front, rear, rack, load]

wheel_anchors(RADIUS, FRONT, REAR, track=0.95, rear_track=0.86)
parts.append(driver(SEAT, 'Teal', 'White'))
places(front=(1.92, 2.62, 0.41), rear=(1.90, -2.58, 0.44), exhaust=(1.50, -2.56, 0.34), spoiler=(1.30, -2.12, 1.40), roof=(1.26, -0.85, 1.405), bonnet=(1.40, 1.32, 0.94, -1),
       seat=SEAT, engine=(1.75, 0.62), flag=(-2.2, 1.35))
collider('ColliderHull', whole([*bumper(0.92, 2.80, 0.34, 0.56), (0.94, 0.95, 0.94), (0.93, -2.62, 0.94), *bumper(0.93, -2.78, 0.36, 0.58), *bumper(1.05, FRONT, 0.25, 0.46), *bumper(0.98, REAR, 0.25, 0.46)]))
collider('ColliderCabin', whole([(0.80, 0.92, 0.90), (0.66, 0.22, 1.42), (0.66, -2.24, 1.42), (0.82, -2.50, 0.90)]))
finish_model('Cars/GravyBoat', parts)
