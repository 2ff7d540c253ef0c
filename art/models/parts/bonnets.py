"""Things that grow out of a bonnet.  1 m wide, since a car's anchor makes them fit; they stand at the origin on the bonnet, and +Y
points forward."""
from kit import *


def trumpet(part, at, height, radius, colour='Chrome', turn=(0, 0, 0)):
    part.lathe([(radius * 0.62, 0), (radius * 0.62, height * 0.7), (radius * 0.8, height * 0.92), (radius * 1.12, height), (radius * 0.95, height), (radius * 0.5, height * 0.75), (0, height * 0.75)],
               at, colour, 16, 'z', colours=[colour] * 4 + ['Gap'] * 2, turn=turn)


def scoop(part, x, width, length, height, colour='Paint'):
    outline = [(-length / 2, -0.03), (-length / 2, 0.0), (-length * 0.1, height * 0.82), (length * 0.38, height), (length / 2, height * 0.96), (length * 0.44, -0.03)]
    part.prism(outline, width, colour, 0.012, x=x)
    part.box((width * 0.84, 0.02, height * 0.62), (x, length * 0.478, height * 0.50), 'Gap', 0.003, (-4, 0, 0))


def letterbox_scoop(part):
    scoop(part, 0, 0.46, 0.44, 0.115)
    part.box((0.40, 0.012, 0.010), (0, 0.225, 0.058), 'Chrome', 0.002)


def twin_nostrils(part):
    for side, _ in SIDES:
        part.loft([[(side * 0.20 + r * s * math.sin(a), y, h * max(math.cos(a), -0.2)) for a in (math.tau * k / 20 for k in range(20))]
                   for y, r, h, s in ((-0.24, 0.02, 0.015, 1), (-0.14, 0.085, 0.055, 1), (0, 0.115, 0.095, 1), (0.12, 0.125, 0.110, 1), (0.17, 0.122, 0.108, 1))], 'Paint', 0)
        part.lathe([(0.098, 0.16), (0.112, 0.172), (0.128, 0.178), (0.130, 0.165)], (side * 0.20, 0, 0), 'Chrome', 22, 'y', arc=(-8, 188))
        part.loft([[(side * 0.20 + 0.108 * math.sin(a), y, 0.094 * max(math.cos(a), -0.1)) for a in (math.tau * k / 20 for k in range(20))] for y in (0.160, 0.175)], 'Gap')


def velocity_stacks(part):
    part.box((0.34, 0.36, 0.06), (0, 0, 0.01), 'Grey', 0.012)
    part.box((0.38, 0.40, 0.015), (0, 0, -0.008), 'Black', 0.004)
    for side in (-1, 1):
        for k in range(3): trumpet(part, (side * 0.085, -0.115 + 0.115 * k, 0.035), 0.17, 0.048, turn=(0, side * 12, 0))
    part.tube([(0, -0.16, 0.055), (0, 0.16, 0.055)], 0.010, 'Brass', 8)


def blower(part):
    part.box((0.30, 0.40, 0.10), (0, -0.02, 0.02), 'Grey', 0.015)
    part.loft([[(0.165 * math.copysign(abs(math.sin(a)) ** 0.6, math.sin(a)), y, 0.14 + 0.075 * math.copysign(abs(math.cos(a)) ** 0.8, math.cos(a))) for a in (math.tau * k / 24 for k in range(24))] for y in (-0.20, 0.13)], 'Chrome', 0.006)
    for k in range(6): part.box((0.345, 0.010, 0.09), (0, -0.17 + 0.055 * k, 0.14), 'Steel', 0.003)
    for x, z, r in ((0, 0.15, 0.060), (0, 0.015, 0.045)): part.lathe([(0, 0.14), (r, 0.14), (r, 0.185), (0, 0.185)], (x, 0, z), 'Black', 18, 'y')
    for side in (-1, 1): part.box((0.010, 0.036, 0.14), (side * 0.054, 0.163, 0.083), 'Rubber', 0.002, (0, side * 6, 0))
    part.prism([(-0.17, 0.20), (-0.17, 0.27), (-0.05, 0.335), (0.10, 0.345), (0.12, 0.33), (0.07, 0.21)], 0.27, 'Red', 0.012)
    for k in (-1, 0, 1): part.lathe([(0.036, 0), (0.030, 0.012), (0, 0.012)], (0.085 * k, 0.098, 0.278), 'Gap', 14, 'y', turn=(-22, 0, 0))


for build in (letterbox_scoop, twin_nostrils, velocity_stacks, blower):
    start()
    made = Part('Part')
    build(made)
    finish_model('Parts/Bonnets/' + build.__name__.title().replace('_', ''), [made], reach=0.3, car=False)
