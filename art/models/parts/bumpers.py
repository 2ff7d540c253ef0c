"""Bumpers for both ends.  1 m wide, since a car's anchor makes them fit; +Y points away from the car, and the beam that they are
screwed to lies at the origin."""
from kit import *


def brackets(part, x=0.30, length=0.14):
    for side in (-1, 1): part.box((0.05, length, 0.05), (side * x, -length / 2 + 0.02, 0), 'Black', 0.008)


def tyre(part, at, radius, width, turn=(0, 0, 0), colour='Rubber'):
    r, w = radius, width / 2
    part.lathe([(r * 0.52, -w), (r * 0.9, -w), (r, -w * 0.6), (r, w * 0.6), (r * 0.9, w), (r * 0.52, w), (r * 0.52, -w)], at, colour, 22, 'y', turn=turn)


def scaffold_plank(part):
    part.box((1.0, 0.030, 0.125), (0, 0.055, 0.01), 'Wood', 0.006)
    for x in (-0.47, 0.47): part.box((0.035, 0.036, 0.131), (x, 0.055, 0.01), 'Steel', 0.004)
    for x in (-0.30, 0.30):
        for z in (-0.02, 0.04): part.lathe([(0.012, 0.068), (0.012, 0.078), (0, 0.078)], (x, 0, z), 'Steel', 6, 'y')
    part.letters('HIRE CO', 0.045, (0, 0.072, 0.01), 'Orange', turn=(90, 0, 180))
    brackets(part)


def bull_bar(part):
    part.tube([(-0.50, -0.07, 0.0), (-0.44, 0.05, 0.0), (-0.34, 0.08, 0.0), (0.34, 0.08, 0.0), (0.44, 0.05, 0.0), (0.50, -0.07, 0.0)], 0.026, 'Steel', 10)
    part.tube([(-0.30, 0.08, -0.05), (-0.29, 0.09, 0.14), (-0.22, 0.08, 0.235), (-0.14, 0.075, 0.255), (0.14, 0.075, 0.255), (0.22, 0.08, 0.235), (0.29, 0.09, 0.14), (0.30, 0.08, -0.05)], 0.022, 'Steel', 10)
    part.tube([(-0.285, 0.088, 0.13), (0.285, 0.088, 0.13)], 0.016, 'Steel')
    for x in (-0.10, 0.10): part.tube([(x, 0.08, -0.04), (x, 0.078, 0.25)], 0.014, 'Steel')
    for x in (-0.17, 0.17): part.lathe([(0.050, 0.09), (0.050, 0.125), (0.040, 0.135), (0, 0.14)], (x, 0, 0.19), 'Black', 16, 'y', colours=['Black', 'Lamp', 'Lamp'])
    brackets(part)


def tyre_wall(part):
    part.box((0.96, 0.04, 0.07), (0, 0.0, 0), 'Hazard', 0.008)
    for k in range(5): tyre(part, (-0.40 + 0.20 * k, 0.065, 0.01 + 0.012 * (k % 2)), 0.104, 0.085, colour='White' if k % 2 else 'Rubber')
    for x in (-0.30, -0.10, 0.10, 0.30): part.tube([(x, 0.02, 0.06), (x, 0.115, 0.03), (x, 0.115, -0.02), (x, 0.02, -0.05)], 0.008, 'Steel', 6)
    brackets(part)


def snow_plough(part):
    profile = [(0.050, -0.125), (0.010, -0.06), (0.0, 0.02), (0.018, 0.10), (0.060, 0.165)]  # y, z of the hollow front
    rings = []
    for x in (-0.50, -0.25, 0, 0.25, 0.50):
        nose = 0.17 * (1 - abs(x) / 0.5) + 0.02
        rings.append([(x, y + nose, z) for y, z in profile] + [(x, y + nose - 0.022, z) for y, z in profile[::-1]])
    part.loft(rings, 'Hazard', 0.004)
    for side in (-1, 1):
        for k in range(4): part.stencil([(side * (0.04 + 0.12 * k), -0.2), (side * (0.10 + 0.12 * k), -0.2), (side * (0.18 + 0.12 * k), 0.2), (side * (0.12 + 0.12 * k), 0.2)], 'front', 'Black', over='Hazard')
        part.box((0.04, 0.20, 0.045), (side * 0.18, 0.04, 0), 'Black', 0.006)
        part.tube([(side * 0.18, -0.04, 0.02), (side * 0.12, 0.12, 0.09)], 0.012, 'Steel')
    part.box((0.62, 0.05, 0.06), (0, -0.01, 0), 'Black', 0.008)


def buffer(part, x, colour):
    part.lathe([(0.062, 0.03), (0.062, 0.045), (0.046, 0.05), (0.040, 0.12), (0.026, 0.12), (0.026, 0.175), (0.082, 0.175), (0.086, 0.19), (0.070, 0.202), (0, 0.208)],
               (x, 0, 0.01), colour, 22, 'y', colours=[colour] * 4 + ['Chrome'] + ['Steel'] * 4)


def buffer_beam(part):
    part.box((1.0, 0.06, 0.14), (0, 0.0, 0.01), 'Red', 0.01)
    for x in (-0.32, 0.32): buffer(part, x, 'Black')
    part.tube([(0, 0.02, 0.02), (0, 0.10, 0.02), (0, 0.125, 0.0), (0, 0.115, -0.035), (0, 0.08, -0.04)], 0.014, 'Steel')
    for x in (-0.46, -0.18, 0.18, 0.46):
        for z in (-0.035, 0.055): part.lathe([(0.010, 0.028), (0.010, 0.038), (0, 0.038)], (x, 0, z), 'White', 6, 'y')
    brackets(part)


def scaffold_tube(part):
    for z in (-0.045, 0.055): part.tube([(-0.50, 0.05, z), (0.50, 0.05, z)], 0.024, 'Steel', 12)
    for x in (-0.34, 0.0, 0.34):
        part.tube([(x, 0.095, -0.09), (x, 0.095, 0.10)], 0.022, 'Steel', 12)
        for z in (-0.045, 0.055): part.box((0.07, 0.05, 0.05), (x, 0.072, z), 'Orange', 0.010)
    for side in (-1, 1):
        for z in (-0.045, 0.055): part.lathe([(0.026, 0), (0.026, 0.012), (0, 0.012)], (side * 0.495, 0.05, z), 'Red', 12, 'x', turn=(0, 0, 0 if side > 0 else 180))
    brackets(part)


def spare_tyres(part):
    part.tube([(-0.48, 0.04, 0.01), (0.48, 0.04, 0.01)], 0.020, 'Black', 10)
    for k in range(4):
        x = -0.36 + 0.24 * k
        tyre(part, (x, 0.07, 0.01), 0.118, 0.10)
        part.lathe([(0.062, 0.045), (0.050, 0.095), (0.020, 0.095), (0, 0.11)], (x, 0.01, 0.01), ('White', 'Hazard', 'Teal', 'Red')[k], 16, 'y')
    brackets(part)


def girder(part):
    part.loft([[(x, y + 0.05, z + 0.01) for y, z in ((-0.045, -0.075), (0.045, -0.075), (0.045, -0.058), (0.009, -0.052), (0.009, 0.052), (0.045, 0.058), (0.045, 0.075),
                                                      (-0.045, 0.075), (-0.045, 0.058), (-0.009, 0.052), (-0.009, -0.052), (-0.045, -0.058))] for x in (-0.50, 0.50)], 'Rust', 0.003)
    for k in range(9):
        for z in (-0.062, 0.082): part.lathe([(0.010, 0), (0.008, 0.007), (0, 0.008)], (-0.44 + 0.11 * k, 0.074, z + 0.003), 'RustDark', 8, 'z')
    for x in (-0.25, 0.25): part.box((0.012, 0.08, 0.11), (x, 0.05, 0.01), 'RustDark', 0.002)
    part.letters('MIND YOUR HEAD', 0.05, (0, 0.0605, 0.01), 'White', turn=(90, 0, 180))
    brackets(part)


def railway_buffers(part):
    part.box((0.98, 0.055, 0.11), (0, 0.0, 0.01), 'Teal', 0.01)
    for x in (-0.33, 0.33): buffer(part, x, 'Teal')
    for side in (-1, 1): part.lathe([(0.026, 0.02), (0.026, 0.055), (0, 0.06)], (side * 0.13, 0, 0.02), 'TailLamp', 12, 'y')
    part.tube([(0, 0.02, 0.0), (0.012, 0.06, -0.03), (0, 0.07, -0.07), (-0.012, 0.06, -0.03), (0, 0.02, 0.0)], 0.009, 'Steel', 6)
    brackets(part)


for folder, builds in {'FrontBumpers': (scaffold_plank, bull_bar, tyre_wall, snow_plough, buffer_beam),
                       'RearBumpers': (scaffold_tube, spare_tyres, girder, railway_buffers)}.items():
    for build in builds:
        start()
        made = Part('Part')
        build(made)
        finish_model(f'Parts/{folder}/' + build.__name__.title().replace('_', ''), [made], reach=0.3, car=False)
