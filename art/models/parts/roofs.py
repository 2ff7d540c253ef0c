"""Things for the roof.  1 m wide, since a car's anchor makes them fit; they stand at the origin, and +Y points forward."""
from kit import *


def rails(part, length=0.56, height=0.06, x=0.42):
    for side in (-1, 1):
        part.tube([(side * x, y, z) for y, z in ((-length / 2, -0.03), (-length / 2 + 0.02, height), (length / 2 - 0.02, height), (length / 2, -0.03))], 0.014, 'Black')
    for y in (-length / 2 + 0.07, length / 2 - 0.07): part.tube([(-x, y, height), (x, y, height)], 0.012, 'Black')


def suitcase(part, size, at, colour, turn=0):
    part.box(size, at, colour, 0.018, (0, 0, turn))
    w, d, h = size
    for side in (-1, 1):
        c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
        x = side * w * 0.30
        part.box((0.025, d + 0.008, h + 0.008), (at[0] + x * c, at[1] + x * s, at[2]), 'Plank', 0.004, (0, 0, turn))


def luggage_rack(part):
    rails(part)
    for k in range(6): part.tube([(-0.35 + 0.14 * k, -0.24, 0.062), (-0.35 + 0.14 * k, 0.24, 0.062)], 0.008, 'Steel', 6)
    suitcase(part, (0.42, 0.34, 0.14), (-0.16, -0.02, 0.145), 'Wood', 4)
    suitcase(part, (0.30, 0.26, 0.11), (0.23, 0.05, 0.13), 'Teal', -6)
    suitcase(part, (0.26, 0.20, 0.09), (-0.13, 0.0, 0.26), 'Red', 14)
    part.tube([(0.30, -0.20, 0.10), (0.27, 0.18, 0.105)], 0.034, 'Blue', 10)
    part.lathe([(0.012, 0.26), (0.03, 0.24), (0.16, 0.21), (0.155, 0.205), (0, 0.22)], (0.23, 0.04, 0), 'Hazard', 16, 'z')


def lamp_bar(part):
    part.tube([(-0.46, 0.14, -0.03), (-0.45, 0.14, 0.05), (-0.38, 0.14, 0.075), (0.38, 0.14, 0.075), (0.45, 0.14, 0.05), (0.46, 0.14, -0.03)], 0.018, 'Black', 10)
    for k in range(6):
        x = -0.375 + 0.15 * k
        part.lathe([(0.025, -0.055), (0.058, -0.02), (0.066, 0.03), (0.066, 0.04), (0.056, 0.045), (0, 0.052)], (x, 0.15, 0.145), 'Chrome', 18, 'y', colours=['Chrome'] * 4 + ['Lamp'])
        part.box((0.015, 0.015, 0.05), (x, 0.14, 0.09), 'Black', 0)
    for side in (-1, 1): part.tube([(side * 0.36, 0.13, 0.07), (side * 0.38, -0.16, -0.03)], 0.011, 'Black')


def ladders(part):
    rails(part)
    for x, z, colour, turn in ((-0.20, 0.095, 'Steel', 0), (0.20, 0.095, 'Hazard', 0), (0.02, 0.155, 'Wood', 5)):
        c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
        for side in (-1, 1): part.box((0.028, 1.30, 0.045), (x + side * 0.14 * c, -0.04 + side * 0.14 * s, z), colour, 0.006, (0, 0, turn))
        for k in range(7):
            y = -0.54 + 0.18 * k
            part.tube([(x - 0.14 * c - y * s, y - 0.04 - 0.14 * s, z), (x + 0.14 * c - y * s, y - 0.04 + 0.14 * s, z)], 0.011, colour, 6)
    for y in (-0.21, 0.21): part.tube([(-0.42, y, 0.07), (-0.37, y, 0.185), (0.37, y, 0.185), (0.42, y, 0.07)], 0.007, 'Red', 6)


def canoe(part):
    rails(part)
    rings = []
    for y in (-0.80, -0.74, -0.60, -0.40, -0.15, 0.10, 0.35, 0.55, 0.69, 0.75):
        t = abs((y + 0.025) / 0.775)
        half, deep, lift = 0.235 * max(1 - t ** 2.6, 0.03), 0.165 * (1 - 0.35 * t ** 2), -0.05 * t ** 3
        rings.append([(half * math.sin(a), y, 0.085 + lift + deep * max(math.cos(a), 0) ** 0.8) for a in (math.radians(k) for k in range(-90, 91, 15))])
    part.loft(rings, 'Orange', 0)
    part.stencil(rectangle(0, 0, 0.03, 2), 'top', 'White', over='Orange')
    for side in (-1, 1): part.tube([(side * 0.235 * max(1 - abs((y + 0.025) / 0.775) ** 2.6, 0.03), y, 0.088 - 0.05 * abs((y + 0.025) / 0.775) ** 3) for y in (-0.80, -0.74, -0.6, -0.4, -0.15, 0.1, 0.35, 0.55, 0.69, 0.75)], 0.012, 'Wood', 6)
    part.tube([(0.33, -0.55, 0.085), (0.33, 0.30, 0.085)], 0.013, 'Wood', 8)
    part.box((0.10, 0.24, 0.014), (0.33, 0.40, 0.085), 'Wood', 0.005)
    for y in (-0.21, 0.21): part.tube([(-0.42, y, 0.07), (-0.16, y, 0.22), (0, y, 0.262), (0.16, y, 0.22), (0.42, y, 0.07)], 0.007, 'Black', 6)


def loudhailers(part):
    rails(part, length=0.40)
    part.box((0.22, 0.16, 0.10), (0, 0, 0.12), 'Black', 0.012)
    for side in (-1, 1):
        for facing in (-1, 1):
            part.lathe([(0.030, -0.04), (0.030, 0.04), (0.045, 0.12), (0.075, 0.19), (0.118, 0.235), (0.124, 0.235), (0.124, 0.245), (0.112, 0.245), (0.06, 0.17), (0.02, 0.10), (0, 0.13)],
                       (side * 0.25, 0, 0.185), 'White', 22, 'y', colours=['White'] * 5 + ['Red'] * 2 + ['Grey'] * 2 + ['Red'], turn=(6 * facing, 0, side * facing * -8 + (0 if facing > 0 else 180)))
        part.tube([(side * 0.25, 0, 0.06), (side * 0.25, 0, 0.16)], 0.014, 'Black')


for build in (luggage_rack, lamp_bar, ladders, canoe, loudhailers):
    start()
    made = Part('Part')
    build(made)
    finish_model('Parts/Roofs/' + build.__name__.title().replace('_', ''), [made], reach=0.3, car=False)
