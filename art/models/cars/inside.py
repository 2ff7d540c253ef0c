"""What one sees through the windows, behind a lost door and under a lost bonnet."""
import math
from kit import PALETTE, SIDES, Part


def seats(body, seat, both=True):
    """Behind the wheel, and beside it."""
    x, y, z = seat
    for side in {x, -x} if both else {x}:
        body.box((0.46, 0.46, 0.16), (side, y + 0.04, z - 0.10), 'Leather', 0.05).box((0.46, 0.13, 0.60), (side, y - 0.22, z + 0.22), 'Leather', 0.05, (-12, 0, 0))
        body.box((0.26, 0.11, 0.17), (side, y - 0.31, z + 0.60), 'Leather', 0.04, (-12, 0, 0))
    body.tube([(x, y + 0.78, z + 0.20), (x, y + 0.56, z + 0.29)], 0.018, 'Steel', 6)
    body.lathe([(0.125, -0.014), (0.15, -0.014), (0.15, 0.014), (0.125, 0.014), (0.125, -0.014)], (x, y + 0.54, z + 0.30), 'Black', 16, 'y', turn=(-25, 0, 0))


def driver(seat, overalls, helmet):
    """An object of its own, who can leave: overalls, gloves on the wheel, a helmet.  It tells the colours of both, unless the car's paint decides."""
    x, y, z = seat
    colours = {what: PALETTE[name][0] for what, name in (('overalls', overalls), ('helmet', helmet)) if name != 'Paint'}
    figure = Part('Figure', **colours).box((0.40, 0.24, 0.46), (x, y + 0.04, z + 0.21), overalls, 0.09, (-12, 0, 0), 3)
    for side, _ in SIDES:
        figure.tube([(x + side * 0.20, y + 0.02, z + 0.36), (x + side * 0.26, y + 0.26, z + 0.24), (x + side * 0.13, y + 0.50, z + 0.30)], 0.05, overalls, 8)
        figure.box((0.07, 0.09, 0.07), (x + side * 0.13, y + 0.51, z + 0.31), 'Black', 0.02)
        figure.tube([(x + side * 0.10, y + 0.02, z + 0.04), (x + side * 0.12, y + 0.40, z + 0.08), (x + side * 0.12, y + 0.62, z - 0.16)], 0.07, overalls, 8)
    figure.lathe([(0, -0.13), (0.10, -0.12), (0.155, -0.05), (0.165, 0.04), (0.12, 0.13), (0.05, 0.165), (0, 0.17)], (x, y, z + 0.60), helmet, 18, 'z')
    return figure.box((0.27, 0.08, 0.105), (x, y + 0.125, z + 0.61), 'Black', 0.035).box((0.20, 0.06, 0.05), (x, y + 0.13, z + 0.515), helmet, 0.02)


def engine(body, y, z, size=1.0):
    """Stands on z: a block with two red covers, a filter, pipes, a fan before its radiator, a battery and hoses."""
    s = size
    body.box((0.62 * s, 0.05, 0.19 * s), (0, y + 0.46 * s, z + 0.09 * s), 'Steel', 0.01, segments=1)
    for k in range(5): body.box((0.54 * s, 0.06, 0.012), (0, y + 0.46 * s, z + (0.03 + 0.032 * k) * s), 'Gap', 0)
    for turn in (0, 60, 120): body.box((0.24 * s, 0.015, 0.035 * s), (0, y + 0.36 * s, z + 0.10 * s), 'Hazard', 0, (0, turn, 0))
    for side, _ in SIDES:
        for k in range(4): body.tube([(side * 0.2 * s, y + (0.17 - 0.11 * k) * s, z + 0.13 * s), (side * 0.31 * s, y + (0.17 - 0.11 * k) * s, z + 0.12 * s), (side * 0.35 * s, y + (0.14 - 0.11 * k) * s, z + 0.03 * s)], 0.02 * s, 'Chrome', 5)
    body.box((0.52 * s, 0.56 * s, 0.16 * s), (0, y, z + 0.08 * s), 'Grey', 0.02)
    for side, _ in SIDES:
        body.box((0.13 * s, 0.50 * s, 0.07 * s), (side * 0.17 * s, y, z + 0.17 * s), 'Red', 0.02, (0, side * 20, 0))
        body.tube([(side * 0.30 * s, y + 0.2 * s, z + 0.12 * s), (side * 0.42 * s, y + 0.1 * s, z + 0.10 * s), (side * 0.42 * s, y - 0.2 * s, z + 0.04 * s)], 0.022 * s, 'Rubber', 6)
    body.lathe([(0.15 * s, 0), (0.16 * s, 0.05 * s), (0.05 * s, 0.07 * s), (0, 0.07 * s)], (0, y, z + 0.16 * s), 'Chrome', 16, 'z')
    body.box((0.20 * s, 0.14 * s, 0.14 * s), (0.40 * s, y + 0.30 * s, z + 0.07 * s), 'Hazard', 0.01)
