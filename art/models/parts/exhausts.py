"""Exhausts: both pipes are one part.  1 m wide as all parts, since a car's anchor makes them fit; +Y points away from the car."""
from kit import *


def straight_pipes(part, side):
    part.lathe([(0.036, -0.20), (0.036, 0.16), (0.044, 0.16), (0.044, 0.22), (0.034, 0.22), (0.030, 0.05), (0, 0.05)], (side * 0.34, 0, 0), 'Chrome', 16, 'y',
               colours=['Chrome'] * 4 + ['Gap'] * 2)


def twin_trumpets(part, side):
    part.lathe([(0.026, -0.20), (0.026, 0.04), (0.034, 0.12), (0.052, 0.19), (0.086, 0.245), (0.090, 0.25), (0.082, 0.25), (0.045, 0.18), (0.02, 0.08), (0, 0.08)],
               (side * 0.33, 0, 0), 'Brass', 24, 'y', colours=['Brass'] * 8 + ['Gap'])
    part.tube([(side * 0.33, -0.05, 0), (side * 0.33, -0.02, 0.07), (side * 0.33, 0.06, 0.07), (side * 0.33, 0.09, 0.01)], 0.012, 'Brass')
    for k in range(3): part.lathe([(0.012, 0), (0.012, 0.025), (0, 0.025)], (side * 0.33, -0.01 + 0.03 * k, 0.08), 'White', 8, 'z')


def stove_pipes(part, side):
    part.tube([(side * 0.35, -0.20, 0), (side * 0.35, 0.12, 0), (side * 0.35, 0.19, 0.04), (side * 0.35, 0.22, 0.12), (side * 0.35, 0.22, 0.34)], 0.042, 'Black', 12)
    for z in (0.12, 0.24): part.lathe([(0.048, -0.008), (0.048, 0.008)], (side * 0.35, 0.22, z), 'Steel', 14, 'z')
    part.lathe([(0.085, 0.375), (0.02, 0.425), (0, 0.425), (0, 0.40), (0.085, 0.375)], (side * 0.35, 0.22, 0), 'Black', 14, 'z')
    for k in range(3): part.box((0.008, 0.008, 0.05), (side * 0.35 + 0.038 * math.sin(k * 2.1), 0.22 + 0.038 * math.cos(k * 2.1), 0.36), 'Steel', 0)


def drainpipes(part, side):
    part.tube([(side * 0.34, -0.20, 0.02), (side * 0.34, 0.08, 0.02), (side * 0.37, 0.16, 0.0), (side * 0.43, 0.25, -0.05)], 0.040, 'Teal', 10)
    for at, turn in (((side * 0.34, 0.06, 0.02), (0, 0, 0)), ((side * 0.425, 0.243, -0.045), (-28, 0, -side * 33))):
        part.lathe([(0.040, -0.016), (0.052, -0.016), (0.052, 0.016), (0.040, 0.016)], at, 'Teal', 12, 'y', turn=turn)
    part.lathe([(0.041, 0), (0, 0)], (side * 0.431, 0.2515, -0.051), 'Gap', 12, 'y', turn=(-28, 0, -side * 33))


def bazookas(part, side):
    part.lathe([(0.058, -0.18), (0.058, 0.24), (0.074, 0.27), (0.074, 0.33), (0.058, 0.33), (0.052, 0.10), (0, 0.10)], (side * 0.36, 0, 0.01), 'LeafDark', 18, 'y',
               colours=['LeafDark'] * 4 + ['Gap'] * 2)
    for y in (-0.04, 0.16): part.lathe([(0.064, y - 0.012), (0.064, y + 0.012)], (side * 0.36, 0, 0.01), 'Hazard', 18, 'y')
    part.box((0.018, 0.06, 0.05), (side * 0.36, 0.05, 0.085), 'Black', 0.005)


def church_organ(part, side):
    for k in range(4):
        x, long = side * (0.065 + 0.115 * k), 0.40 - 0.075 * k
        part.lathe([(0.014, 0), (0.040, 0.05), (0.040, long), (0.034, long), (0.030, long - 0.06), (0, long - 0.06)], (x, 0.05, 0.03), 'Brass', 14, 'z',
                   colours=['Brass'] * 3 + ['Gap'] * 2, turn=(-38, 0, 0))
        part.box((0.036, 0.006, 0.02), (x, 0.05 + 0.085 * math.sin(math.radians(38)) + 0.032, 0.03 + 0.075), 'Gap', 0, (-38, 0, 0))
    if side > 0:
        part.box((0.94, 0.13, 0.07), (0, 0.03, 0), 'Plank', 0.015)
        part.box((0.98, 0.15, 0.018), (0, 0.03, 0.04), 'Wood', 0.006)
        for x in (-0.3, 0.3): part.box((0.05, 0.22, 0.04), (x, -0.10, 0), 'Black', 0.008)


for build in (straight_pipes, twin_trumpets, stove_pipes, drainpipes, bazookas, church_organ):
    start()
    made = Part('Part')
    for side, _ in SIDES: build(made, side)
    finish_model('Parts/Exhausts/' + build.__name__.title().replace('_', ''), [made], reach=0.3, car=False)
