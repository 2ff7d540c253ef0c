"""What devices in the workshop move, switch on and throw about.  Each thing stands at the origin."""
from kit import *

start()
things = []


def thing(name):
    things.append(Part(name))
    return things[-1]


def sole(part, x):
    """Where a foot belongs."""
    for y, wide, long in ((0.1, 0.2, 0.3), (-0.17, 0.16, 0.14)): part.box((wide, long, 0.02), (x, y, 0.075), 'White', 0.06)


plate = thing('Plate').box((1.5, 1.5, 0.05), (0, 0, 0.025), 'Hazard', 0.02, segments=1).box((1.3, 1.3, 0.04), (0, 0, 0.055), 'Grey', 0.015, segments=1)
for x in (-0.2, 0.2): sole(plate, x)
for name in 'AB': thing('Plate' + name).box((2.2, 2.2, 0.05), (0, 0, 0.025), 'Hazard', 0.02, segments=1).box((2, 2, 0.04), (0, 0, 0.055), 'Grey', 0.015, segments=1).letters(name, 1.2, (0, 0, 0.08), 'White', 0.01, (0, 0, -90), 4)

shutter = thing('Shutter').box((3.6, 0.03, 3.2), (0, 0, 1.6), 'Black', 0)
for k in range(16): shutter.box((3.6, 0.1, 0.185), (0, 0, 0.1 + 0.2 * k), 'Steel', 0.03, segments=1)
shutter.box((3.6, 0.14, 0.12), (0, 0, 0.06), 'Hazard', 0.02, segments=1)

# The alarm.
thing('Mirror').box((1.0, 0.08, 1.0), (0, 0, 1.0), 'Chrome', 0.02, segments=1).box((1.1, 0.06, 1.1), (0, 0.04, 1.0), 'Black', 0.02, segments=1).box((0.12, 0.12, 0.6), (0, 0.03, 0.3), 'Black', 0.02).box((0.5, 0.4, 0.04), (0, 0, 0.02), 'Black', 0.01)
thing('Post').box((0.24, 0.24, 1.2), (0, 0, 0.6), 'Red', 0.03).box((0.14, 0.04, 0.14), (0, 0.12, 1.0), 'Black', 0.01).lathe([(0, 0.14), (0.04, 0.14), (0.04, 0.1)], (0, 0, 1.0), 'TailLamp', 10, 'y')
thing('Beacon').lathe([(0, 0.22), (0.2, 0.22), (0.2, 0.02), (0.14, 0), (0, 0)], (0, 0, 0), 'Black', 16, 'z').lathe([(0.15, 0), (0.15, -0.2), (0.1, -0.28), (0, -0.3)], (0, 0, 0), 'TailLamp', 16, 'z')
rays = thing('Rays')
for side in (-1, 1): rays.loft([[(side * x, r * math.cos(a), -0.14 + r * math.sin(a)) for a in (math.tau * k / 10 for k in range(10))] for x, r in ((0.14, 0.08), (3.2, 0.7))], 'Coat')

thing('Lamp').lathe([(0, 0), (0.13, 0), (0.12, 0.08), (0.07, 0.13), (0, 0.14)], (0, 0, 0), 'Lamp', 16, 'z')
thing('Socket').lathe([(0, 0.03), (0.1, 0.03), (0.12, 0.05), (0.17, 0.05), (0.17, -0.05), (0, -0.05)], (0, 0, 0), 'Grey', 16, 'z')
thing('Panel').box((1.9, 0.08, 0.66), (0, 0, 0), 'Blue', 0.03, segments=1).box((1.8, 0.02, 0.56), (0, -0.045, 0), 'Black', 0.01, segments=1)
thing('Screen').box((4.6, 0.1, 1.2), (0, 0, 0), 'Grey', 0.04, segments=1).box((4.4, 0.02, 1.0), (0, -0.055, 0), 'Black', 0.01, segments=1)
thing('Stand').box((0.08, 0.08, 1.7), (0, 0, 0.85), 'Black', 0.01).box((0.5, 0.5, 0.05), (0, 0, 0.025), 'Black', 0.02)
thing('Pendulum').box((0.03, 0.02, 0.5), (0, 0, -0.25), 'Brass', 0).lathe([(0, -0.02), (0.1, -0.02), (0.1, 0.02), (0, 0.02)], (0, 0, -0.5), 'Brass', 16, 'y')

# A machine full of tins, with a mouth below its window.
machine = thing('Machine').box((1.5, 0.9, 2.2), (0, 0, 1.1), 'Teal', 0.06).box((1.3, 0.02, 1.0), (0, -0.45, 1.45), 'Gap', 0).box((0.7, 0.3, 0.34), (0, -0.46, 0.55), 'Steel', 0.03).box((0.56, 0.04, 0.2), (0, -0.61, 0.56), 'Gap', 0)
for row in range(2):
    machine.box((1.3, 0.16, 0.03), (0, -0.5, 1.0 + 0.46 * row), 'Steel', 0)
    for k in range(5): machine.lathe([(0.1, 0), (0.1, 0.1), (0.1, 0.22), (0.1, 0.3), (0, 0.3)], (0.25 * k - 0.5, -0.5, 1.02 + 0.46 * row), 'Red', 10, 'z', colours=['Red' if row else 'Blue', 'White', 'Red' if row else 'Blue', 'Steel'])
machine.letters('BALLS', 0.17, (0, -0.46, 2.05), 'Lamp', 0.02, steps=3)
for name, colour in (('5', 'Red'), ('20', 'Blue')):
    tin = thing('Tin' + name).lathe([(0, 0), (0.105, 0), (0.11, 0.02), (0.11, 0.08), (0.11, 0.22), (0.11, 0.28), (0.105, 0.3), (0, 0.3)], (0, 0, 0), colour, 16, 'z', colours=['Steel', 'Steel', colour, 'White', colour, 'Steel', 'Steel'])
    for turn in (0, 180): tin.letters(name, 0.09, (0, -0.112 if turn == 0 else 0.112, 0.15), 'Black', 0.006, (90, 0, turn), 3)

thing('Lid').lathe([(0, 0.06), (0.2, 0.05), (1.2, 0), (1.26, 0), (1.26, -0.04), (0, -0.04)], (0, 0, 0), 'Steel', 24, 'z').lathe([(0, 0.16), (0.1, 0.16), (0.12, 0.1), (0.05, 0.04)], (0, 0, 0), 'Black', 12, 'z')
thing('Ball').lathe([(0.05 * math.sin(k * math.pi / 8), -0.05 * math.cos(k * math.pi / 8)) for k in range(9)], (0, 0, 0), 'Hazard', 12, 'z')
thing('Arrows').flat(rectangle(0, 0, 1, 3), 0, 'Coat')

# A pipe with a cage of balls on top, in somebody's hand.  It fires towards +Y.
gun = thing('Gun').lathe([(0, -0.18), (0.046, -0.18), (0.046, 0.1), (0.036, 0.12), (0.036, 0.4), (0.046, 0.41), (0.046, 0.47), (0.032, 0.47), (0.032, 0.3), (0, 0.3)], (0, 0, 0), 'Black', 14, 'y',
                         colours=['Black', 'Cladding', 'Cladding', 'Black', 'Black', 'Hazard', 'Hazard', 'Gap', 'Gap'])
gun.box((0.045, 0.07, 0.17), (0, -0.06, -0.11), 'Black', 0.015, (-14, 0, 0)).box((0.015, 0.1, 0.015), (0, 0.03, -0.1), 'Black', 0.004)
for k in range(4): gun.lathe([(0.031 * math.sin(n * math.pi / 6), -0.031 * math.cos(n * math.pi / 6)) for n in range(7)], (0, 0.064 * k - 0.13, 0.082), 'LineYellow', 9, 'z')
for x in (-0.036, 0.036): gun.tube([(x, -0.17, 0.05), (x, -0.17, 0.085), (x, 0.1, 0.085), (x, 0.1, 0.05)], 0.005, 'Grey', 4)
for y in (-0.17, 0.1): gun.tube([(-0.036, y, 0.085), (0, y, 0.125), (0.036, y, 0.085)], 0.005, 'Grey', 4)
gun.box((0.075, 0.1, 0.1), (0, -0.07, -0.12), 'Black', 0.035, (-14, 0, 0)).lathe([(0.04, 0), (0.05, 0.02), (0.075, 0.4), (0, 0.4)], (0.0, -0.1, -0.14), 'Teal', 12, 'y', turn=(205, 0, 12))

for part in things: finish(part, tidy=True)
write('Stages/Devices')
