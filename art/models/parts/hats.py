"""Hats for cars.  They fit a roof 1 m wide, since a car's anchor makes them fit, and stand at the origin."""
from kit import *


def traffic_cone(part):
    part.box((0.40, 0.40, 0.03), (0, 0, 0.01), 'Black', 0.012)
    part.lathe([(0.150, 0.02), (0.118, 0.14), (0.086, 0.26), (0.058, 0.365), (0.030, 0.47), (0.018, 0.48), (0, 0.48)], (0, 0, 0), 'Orange', 28, 'z',
               colours=['Orange', 'White', 'Orange', 'White', 'Orange', 'Gap'])


def party_hat(part):
    part.lathe([(0.165, -0.01), (0.128, 0.105), (0.092, 0.22), (0.055, 0.335), (0.006, 0.47)], (0, 0, 0), 'Teal', 28, 'z', colours=['Teal', 'Hazard', 'Red', 'Teal'], turn=(0, 6, 0))
    for k in range(14):
        a = math.tau * k / 14
        part.lathe([(0, -0.028), (0.024, -0.014), (0.028, 0), (0.024, 0.014), (0, 0.028)], (0.166 * math.cos(a), 0.166 * math.sin(a), 0.01), 'White', 8, 'z')
    for k in range(9): part.lathe([(0, -0.030), (0.010, 0), (0, 0.045)], (0.050, 0, 0.475), ('Red', 'Hazard', 'White')[k % 3], 6, 'z', turn=(40 * math.sin(k * 2.4), 40 * math.cos(k * 2.4), 0))


def fez(part):
    part.lathe([(0.178, -0.01), (0.174, 0.02), (0.128, 0.255), (0.118, 0.265), (0, 0.268)], (0, 0, 0), 'Red', 32, 'z', turn=(0, -4, 0))
    part.tube([(-0.018, 0, 0.268), (-0.07, 0.05, 0.278), (-0.14, 0.09, 0.25), (-0.165, 0.10, 0.17)], 0.006, 'Black', 6)
    part.lathe([(0.006, 0.04), (0.018, 0.03), (0.016, 0.02), (0.026, -0.06), (0, -0.06)], (-0.165, 0.10, 0.14), 'Black', 12, 'z')


def bowler(part):
    part.lathe([(0.16, 0.006), (0.235, 0.000), (0.262, 0.022), (0.268, 0.034), (0.258, 0.036), (0.235, 0.016), (0.178, 0.020), (0.180, 0.055), (0.180, 0.07), (0.176, 0.14), (0.155, 0.20), (0.105, 0.245), (0.05, 0.262), (0, 0.265)],
               (0, 0, 0), 'Black', 36, 'z', colours=['Black'] * 6 + ['Grey'] * 2 + ['Black'] * 5)


def chef_hat(part):
    part.lathe([(0.150, -0.01), (0.156, 0.10), (0.150, 0.115)], (0, 0, 0), 'White', 32, 'z')
    rings = []
    for z, r, fold in ((0.105, 0.150, 0), (0.15, 0.172, 0.04), (0.22, 0.215, 0.08), (0.29, 0.235, 0.09), (0.345, 0.215, 0.09), (0.375, 0.15, 0.08), (0.385, 0.06, 0.05), (0.37, 0.01, 0)):
        rings.append([(r * (1 + fold * math.cos(9 * a)) * math.sin(a) + 0.05 * z, r * (1 + fold * math.cos(9 * a)) * math.cos(a), z) for a in (math.tau * k / 54 for k in range(54))])
    part.loft(rings, 'White')


def teapot(part):
    part.lathe([(0, 0.0), (0.105, 0.0), (0.11, 0.012), (0.165, 0.06), (0.192, 0.13), (0.180, 0.20), (0.125, 0.255), (0.098, 0.265), (0.10, 0.275), (0.085, 0.30), (0.03, 0.322), (0.016, 0.325), (0.026, 0.345), (0.020, 0.365), (0, 0.37)],
               (0, 0, 0), 'White', 32, 'z', colours=['White'] * 3 + ['Blue'] + ['White'] * 4 + ['Blue'] + ['White'] * 5)
    for k in range(8):
        a = math.tau * k / 8
        part.lathe([(0.020, 0.188), (0, 0.196)], (0, 0, 0.135), 'Red', 8, 'y', turn=(0, 0, math.degrees(a)))
    spout = [(0.15, 0, 0.08), (0.22, 0, 0.12), (0.25, 0, 0.19), (0.285, 0, 0.245)]
    for (a, b), r in zip(zip(spout, spout[1:]), (0.040, 0.030, 0.022)): part.tube([a, b], r, 'White', 12)
    part.tube([(-0.16, 0, 0.21), (-0.23, 0, 0.235), (-0.27, 0, 0.18), (-0.25, 0, 0.11), (-0.17, 0, 0.07)], 0.016, 'White', 10)


def rubber_duck(part):
    rings = []
    for y, w, low, high in ((-0.235, 0.015, 0.175, 0.20), (-0.20, 0.07, 0.08, 0.20), (-0.13, 0.14, 0.02, 0.19), (-0.04, 0.172, 0.0, 0.185), (0.06, 0.170, 0.0, 0.18), (0.14, 0.135, 0.015, 0.17), (0.195, 0.07, 0.05, 0.14), (0.215, 0.01, 0.085, 0.10)):
        rings.append([(w * math.sin(a), y, (low + high) / 2 + (high - low) / 2 * math.cos(a)) for a in (math.tau * k / 24 for k in range(24))])
    part.loft(rings, 'Hazard')
    part.lathe([(0, -0.11), (0.06, -0.092), (0.096, -0.055), (0.11, 0), (0.096, 0.055), (0.06, 0.092), (0, 0.11)], (0, 0.09, 0.275), 'Hazard', 24, 'z')
    part.box((0.10, 0.09, 0.022), (0, 0.215, 0.262), 'Orange', 0.010, taper=(0.7, 0.9))
    part.box((0.085, 0.075, 0.018), (0, 0.205, 0.245), 'Red', 0.008)
    for side, _ in SIDES:
        part.lathe([(0.020, -0.006), (0.020, 0.006), (0.012, 0.010), (0, 0.012)], (side * 0.060, 0.173, 0.305), 'White', 12, 'y', colours=['White', 'White', 'Black'], turn=(8, 0, -side * 34))
        part.loft([[(side * (0.155 + 0.03 * math.sin(a) * s), y, 0.125 + 0.045 * math.cos(a) * s) for a in (math.tau * k / 14 for k in range(14))] for y, s in ((-0.16, 0.1), (-0.10, 0.8), (0.0, 1), (0.07, 0.7), (0.10, 0.1))], 'Hazard')


def cactus(part):
    part.lathe([(0, 0.0), (0.105, 0.0), (0.135, 0.115), (0.150, 0.115), (0.152, 0.145), (0.132, 0.145), (0.128, 0.130), (0, 0.130)], (0, 0, 0), 'Orange', 24, 'z', colours=['Orange'] * 6 + ['Plank'])
    def ribbed(at, radius, height, colour='Leaf'):
        part.loft([[(at[0] + radius * s * (1 + 0.09 * math.cos(9 * a)) * math.sin(a), at[1] + radius * s * (1 + 0.09 * math.cos(9 * a)) * math.cos(a), at[2] + height * t) for a in (math.tau * k / 36 for k in range(36))]
                   for t, s in ((0, 0.85), (0.2, 1), (0.75, 1), (0.9, 0.8), (0.98, 0.4), (1, 0.05))], colour)
    ribbed((0, 0, 0.12), 0.072, 0.36)
    for side, z, height in ((1, 0.24, 0.17), (-1, 0.30, 0.13)):
        part.tube([(side * 0.05, 0, z), (side * 0.12, 0, z), (side * 0.145, 0, z + 0.03)], 0.036, 'Leaf', 12)
        ribbed((side * 0.145, 0, z + 0.01), 0.042, height)
    for k in range(5): part.lathe([(0, 0), (0.020, 0.018), (0.012, 0.032), (0, 0.03)], (0.018 * math.cos(k * 1.26), 0.018 * math.sin(k * 1.26), 0.475), 'Red', 6, 'z', turn=(30 * math.sin(k * 1.26), -30 * math.cos(k * 1.26), 0))


def disco_ball(part):
    part.lathe([(0.09, -0.01), (0.09, 0.012), (0.02, 0.02), (0.016, 0.07), (0, 0.07)], (0, 0, 0), 'Black', 18, 'z')
    radius, rows = 0.175, 12
    part.lathe([(radius * 0.97 * math.sin(math.pi * k / 16), -radius * 0.97 * math.cos(math.pi * k / 16)) for k in range(17)], (0, 0, 0.235), 'Grey', 24, 'z')
    for row in range(1, rows):
        tilt = math.pi * row / rows
        count = max(4, round(24 * math.sin(tilt)))
        for k in range(count):
            a = math.tau * (k + 0.5 * (row % 2)) / count
            at = (radius * math.sin(tilt) * math.cos(a), radius * math.sin(tilt) * math.sin(a), 0.235 + radius * math.cos(tilt))
            part.box((0.040, 0.040, 0.008), at, 'Lamp' if (row * 5 + k * 3) % 11 == 0 else 'Chrome', 0, (0, math.degrees(tilt), math.degrees(a)))
    part.lathe([(0.014, 0.40), (0.014, 0.425), (0, 0.425)], (0, 0, 0), 'Steel', 8, 'z')


def crown(part):
    part.lathe([(0.178, -0.01), (0.186, 0.0), (0.186, 0.05), (0.178, 0.058), (0.168, 0.05), (0.168, -0.01)], (0, 0, 0), 'Brass', 40, 'z')
    for k in range(8):
        a = math.tau * k / 8
        c, s = math.cos(a), math.sin(a)
        part.loft([[(r * math.cos(a + b), r * math.sin(a + b), z) for r, b in ((0.172, -w), (0.182, -w), (0.186, 0), (0.182, w), (0.172, w))] for z, w in ((0.045, 0.38), (0.10, 0.20), (0.215, 0.03))], 'Brass', 0)
        part.lathe([(0, -0.020), (0.018, -0.008), (0.018, 0.008), (0, 0.020)], (0.180 * c, 0.180 * s, 0.232), 'Chrome', 10, 'z')
        part.lathe([(0.016, 0.184), (0.010, 0.194), (0, 0.196)], (0, 0, 0.028), ('Red', 'Teal')[k % 2], 8, 'y', turn=(0, 0, math.degrees(a)))
    part.lathe([(0.166, 0.0), (0.160, 0.08), (0.125, 0.145), (0.06, 0.17), (0, 0.172)], (0, 0, 0), 'Red', 28, 'z')


for build in (traffic_cone, party_hat, fez, bowler, chef_hat, teapot, rubber_duck, cactus, disco_ball, crown):
    start()
    made = Part('Part')
    build(made)
    finish_model('Parts/Hats/' + build.__name__.title().replace('_', ''), [made], reach=0.3, car=False)
