"""Wheels, one model each.  A wheel turns about X and shows its outer face to +X; the left side's anchors turn it round."""
from kit import *


def wheel(radius, width, rim, spokes, hub, stripe='Rubber', knobs=0):
    """hub: the rim's share of the radius; stripe: the colour of a ring on the tyre; knobs: blocks on its tread."""
    w, r, h, part = width / 2, radius, radius * hub, Part('Wheel')
    part.lathe([(h, -w * 0.75), (h + 0.02, -w * 0.95), (r - 0.05, -w), (r - 0.012, -w * 0.82), (r, -w * 0.55), (r, w * 0.55), (r - 0.012, w * 0.82),
                (r - 0.05, w), (h + 0.05, w * 1.02), (h + 0.02, w * 0.98), (h, w * 0.8), (h, -w * 0.75)],
               (0, 0, 0), 'Rubber', 28, colours=['Rubber'] * 7 + [stripe] + ['Rubber'] * 3)
    part.lathe([(0, -w * 0.6), (h, -w * 0.75), (h, w * 0.8), (h - 0.025, w * 0.86), (h - 0.04, w * 0.7), (h - 0.05, w * 0.1), (0, w * 0.1)],
               (0, 0, 0), rim, 28, colours=['Black', 'Gap', rim, rim, rim, 'Gap'])
    part.lathe([(0.075, w * 0.5), (0.075, w * 0.86), (0.055, w * 0.96), (0, w * 0.96)], (0, 0, 0), rim, 12)
    for k in range(spokes):
        spoke = bmesh.new()
        bmesh.ops.create_cube(spoke, size=1)
        for v in spoke.verts:  # from the hub out to the rim, widening
            reach, lean, breadth = (h - 0.035, 0.62, 0.23) if v.co.z > 0 else (0.03, 0.78, 0.16)
            v.co = (v.co.x * 0.05 + w * lean, v.co.y * breadth * r, reach)
        part.add(spoke, rim, 0.008, 1, turn=(360 * k / spokes, 0, 0))
    for k in range(2 * knobs):
        angle = math.tau * k / (2 * knobs)
        part.box((w * 0.95, 0.07, 0.05), ((k % 2 - 0.5) * w, -math.sin(angle) * r, math.cos(angle) * r), 'Rubber', 0.008, (math.degrees(angle), 0, 0), 1)
    return part


def dish(radius, width):
    """A pressed steel wheel with a domed cap."""
    part = wheel(radius, width, 'White', 0, 0.60, stripe='White')
    w, r = width / 2, radius
    part.lathe([(r * 0.56, w * 0.30), (r * 0.46, w * 0.62), (r * 0.34, w * 0.50), (0, w * 0.50)], (0, 0, 0), 'White', 24)
    part.lathe([(r * 0.34, w * 0.50), (r * 0.33, w * 0.72), (r * 0.24, w * 0.98), (r * 0.10, w * 1.10), (0, w * 1.12)], (0, 0, 0), 'Chrome', 20)
    for k in range(8): part.box((0.02, 0.03, 0.045), (w * 0.60, *(r * 0.45 * f(math.tau * k / 8) for f in (math.sin, math.cos))), 'Gap', 0, (-45 * k, 0, 0))
    return part


def steel(radius, width):
    """A lorry's wheel: a deep steel disc with round holes and big nuts."""
    part = wheel(radius, width, 'White', 0, 0.56, stripe='Rubber', knobs=18)
    w, r = width / 2, radius
    part.lathe([(r * 0.52, w * 0.70), (r * 0.44, w * 0.42), (r * 0.24, w * 0.42), (r * 0.22, w * 0.80), (r * 0.18, w * 0.94), (0, w * 0.94)], (0, 0, 0), 'White', 24,
               colours=['White', 'White', 'Red', 'Red', 'Red'])
    for k in range(8):
        y, z = (f(math.tau * k / 8) for f in (math.sin, math.cos))
        part.lathe([(0.034, 0), (0, 0)], (w * 0.50, y * r * 0.41, z * r * 0.41), 'Gap', 10)
        part.lathe([(0.016, 0), (0.016, 0.03), (0, 0.03)], (w * 0.42, y * r * 0.29, z * r * 0.29), 'Chrome', 6)
    return part


def wagon(radius, width):
    """Wooden spokes and a broad white wall, for a car with a past."""
    part = wheel(radius, width, 'Plank', 10, 0.58, stripe='White')
    part.lathe([(radius * 0.60, width * 0.46), (radius * 0.88, width * 0.52)], (0, 0, 0), 'White', 28)
    part.lathe([(0.095, width * 0.38), (0.085, width * 0.50), (0.04, width * 0.56), (0, width * 0.57)], (0, 0, 0), 'Brass', 16)
    return part


# Modelled at the size they had on their first car, written 1 m high: each car's anchors make them fit.
for name, radius, make in (('Street', 0.38, lambda r: wheel(r, 0.30, 'Chrome', 5, 0.62, stripe='White')),
                           ('Dish', 0.34, lambda r: dish(r, 0.24)), ('Van', 0.42, lambda r: dish(r, 0.28)), ('Steel', 0.52, lambda r: steel(r, 0.40)),
                           ('Truck', 0.47, lambda r: wheel(r, 0.36, 'White', 6, 0.52, knobs=14)), ('Boot', 0.58, lambda r: wheel(r, 0.44, 'Steel', 8, 0.46, knobs=16)),
                           ('Sand', 0.42, lambda r: wheel(r, 0.32, 'Hazard', 4, 0.50, knobs=11)), ('Wagon', 0.37, lambda r: wagon(r, 0.26))):
    start()
    made = make(radius)
    size = 2 * max(math.hypot(v.co.y, v.co.z) for v in made.bm.verts)
    bmesh.ops.scale(made.bm, vec=(1 / size,) * 3, verts=made.bm.verts)
    finish_model('Wheels/' + name, [made], reach=0.4, car=False)
