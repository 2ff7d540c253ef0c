"""Spoilers.  1 m wide, since a car's anchor makes them fit; they stand at the origin on the boot, and +Y points to the bonnet."""
from kit import *


def feet(part, x, height, lean=0.05, colour='Black', width=0.014):
    for side in (-1, 1):
        part.loft([[(side * x + a * width / 2, y + lean * z / height, z) for y in (-0.05, 0.05)] + [(side * x - a * width / 2, y + lean * z / height, z) for y in (0.05, -0.05)]
                   for z in (-0.03, height) for a in (1,)], colour, 0.003)


def wing(part, y, z, chord, thick, colour, span=0.5, rise=14):
    section = [(0.0, 0.0), (0.12, 0.55), (0.35, 0.75), (0.65, 0.5), (1.0, 0.05), (0.65, -0.05), (0.3, -0.35), (0.1, -0.35)]
    lift = math.tan(math.radians(rise))
    part.loft([[(x, y + chord * (0.5 - u), z + thick * v + chord * u * lift) for u, v in section] for x in (-span, -span / 2, 0, span / 2, span)], colour, 0.002)


def ironing_board(part):
    outline = [(x, 0.085 + 0.02 * (x < 0)) for x in (-0.46, -0.3, 0, 0.2)] + [(0.34, 0.075), (0.44, 0.045), (0.50, 0.0)]
    ring = [(x, y) for x, y in outline] + [(x, -y) for x, y in outline[::-1] if y]
    part.loft([[(x, y, z) for x, y in ring] for z in (0.170, 0.195)], 'Teal', 0.008)
    for k in range(5): part.stencil(rectangle(-0.36 + 0.18 * k, 0, 0.07, 0.4), 'top', 'White', over='Teal')
    for side in (-1, 1):
        for a in (-1, 1): part.tube([(side * 0.30 - a * 0.09, side * 0.03, -0.02), (side * 0.30 + a * 0.09, side * 0.03, 0.172)], 0.011, 'Chrome')
    part.prism([(0.09, 0.195), (0.02, 0.195), (-0.05, 0.195), (-0.03, 0.235), (0.04, 0.245)], 0.07, 'Chrome', 0.006, x=-0.28)
    part.tube([(-0.28, -0.02, 0.235), (-0.28, -0.025, 0.275), (-0.28, 0.035, 0.278), (-0.28, 0.04, 0.24)], 0.010, 'Black', 6)


def duck_tail(part):
    section = [(0.10, -0.03), (0.09, 0.008), (0.0, 0.035), (-0.09, 0.11), (-0.115, 0.108), (-0.08, 0.02), (-0.07, -0.03)]
    part.loft([[(x, y * (1 - 0.25 * abs(x) ** 3 * 8), z * s) for y, z in section] for x, s in ((-0.5, 0.55), (-0.42, 0.9), (-0.2, 1), (0, 1.06), (0.2, 1), (0.42, 0.9), (0.5, 0.55))], 'Paint', 0.006)


def park_bench(part):
    for k in range(3): part.box((1.0, 0.040, 0.014), (0, 0.055 - 0.052 * k, 0.12), 'Plank', 0.004)
    for k in range(3): part.box((1.0, 0.012, 0.040), (0, -0.088 - 0.012 * k, 0.155 + 0.052 * k), 'Plank', 0.004, (16, 0, 0))
    for x in (-0.38, 0.0, 0.38):
        part.tube([(x, 0.06, -0.03), (x, 0.055, 0.10), (x, -0.06, 0.105), (x, -0.085, 0.13), (x, -0.125, 0.29)], 0.011, 'Black', 8)
        part.tube([(x, -0.06, -0.03), (x, -0.055, 0.10)], 0.011, 'Black')
    for x in (-0.44, 0.44): part.tube([(x, 0.06, 0.12), (x, 0.065, 0.18), (x, 0.0, 0.195), (x, -0.09, 0.19)], 0.011, 'Black', 8)
    part.box((0.10, 0.004, 0.025), (0, -0.094, 0.207), 'Brass', 0.001, (16, 0, 0))


def biplane(part):
    feet(part, 0.26, 0.12)
    wing(part, -0.03, 0.10, 0.20, 0.030, 'Paint', rise=6)
    wing(part, 0.01, 0.26, 0.19, 0.030, 'Paint', rise=6)
    for side in (-1, 1):
        for x in (0.20, 0.44):
            for y in (-0.07, 0.05): part.tube([(side * x, y, 0.115), (side * x, y + 0.03, 0.27)], 0.008, 'Wood', 6)
            part.tube([(side * 0.20, 0.05 * (x > 0.3), 0.12), (side * 0.44, 0.05 * (x > 0.3), 0.27)], 0.003, 'Steel', 4)
        part.stencil([(side * 0.32 + 0.055 * math.cos(a), -0.01 + 0.055 * math.sin(a)) for a in (math.tau * k / 14 for k in range(14))], 'top', 'White')
        part.stencil([(side * 0.32 + 0.028 * math.cos(a), -0.01 + 0.028 * math.sin(a)) for a in (math.tau * k / 12 for k in range(12))], 'top', 'Red', over='White')


def barn_door(part):
    def plank(size, x, z, y=0.0, colour='Red', roll=0):
        part.box(size, (x, -0.02 - 0.42 * (z - 0.05) + y * 0.92, z + y * 0.4), colour, 0.004, (22.8, 0, 0) if not roll else (22.8, roll, 0))
    for k in range(8): plank((0.119, 0.016, 0.26), -0.4375 + 0.125 * k, 0.20)
    for z in (0.10, 0.30): plank((1.0, 0.012, 0.035), 0, z, 0.015, 'White')
    for x in (-0.482, 0, 0.482): plank((0.035, 0.012, 0.26), x, 0.20, 0.015, 'White')
    for side in (-1, 1):
        plank((0.50, 0.010, 0.030), side * 0.25, 0.20, 0.014, 'White', side * 25)
        part.tube([(side * 0.30, 0.05, -0.03), (side * 0.30, -0.06, 0.17)], 0.013, 'Black')
        part.tube([(side * 0.30, -0.05, -0.03), (side * 0.30, -0.03, 0.09)], 0.013, 'Black')


for build in (ironing_board, duck_tail, park_bench, biplane, barn_door):
    start()
    made = Part('Part')
    build(made)
    finish_model('Parts/Spoilers/' + build.__name__.title().replace('_', ''), [made], reach=0.3, car=False)
