"""The hall in which devices are tried, open to the sky, and what stands in it.  Each thing but the hall stands at the origin."""
from kit import *
from arenas import pieces

WALLS = {'South': (24, 0.4, 4.5, 0, -15), 'North': (24, 0.4, 4.5, 0, 15), 'West': (0.4, 30, 4.5, -12, 0), 'East': (0.4, 30, 4.5, 12, 0), 'Left': (10.2, 0.4, 4.5, -6.9, -5), 'Right': (10.2, 0.4, 4.5, 6.9, -5)}

start()
hall = Part('Hall').box((24, 30, 0.4), (0, 0, -0.2), 'Concrete', 0)
for width, length, height, x, y in WALLS.values():
    hall.box((width, length, height), (x, y, height / 2), 'Cladding', 0).box((width + 0.06, length + 0.06, 0.5), (x, y, 0.25), 'ConcreteDark', 0).box((width + 0.08, length + 0.08, 0.12), (x, y, height), 'Hazard', 0.02, segments=1)
hall.box((3.6, 0.4, 1.3), (0, -5, 3.85), 'Cladding', 0).box((3.7, 0.5, 0.14), (0, -5, 3.2), 'Hazard', 0.02, segments=1)
hall.letters('WORKSHOP', 0.7, (0, -5.23, 3.5), 'White', 0.05)
for k in range(3): hall.flat([(-0.5, -12.3 + k), (0, -11.8 + k), (0.5, -12.3 + k), (0.5, -12.0 + k), (0, -11.5 + k), (-0.5, -12.0 + k)], 0.006, 'Hazard')
made = finish(hall)
bpy.context.view_layer.update()
bake_shade([made], reach=4, rays=32, ground=False)
for name, (width, length, height, x, y) in WALLS.items(): collider('Collider' + name, pieces.block(width, length, 0, height, (x, y)))
collider('ColliderLintel', pieces.block(3.6, 0.4, 3.2, 4.5, (0, -5)))
collider('ColliderFloor', pieces.block(24, 30, -0.4, 0))
write('Stages/Workshop')

start()
things = [Part('Plate').box((1.5, 1.5, 0.05), (0, 0, 0.025), 'Hazard', 0.02, segments=1).box((1.2, 1.2, 0.04), (0, 0, 0.055), 'Grey', 0.015, segments=1)]
shutter = Part('Shutter')
for k in range(16): shutter.box((3.6, 0.1, 0.185), (0, 0, 0.1 + 0.2 * k), 'Steel', 0.03, segments=1)
things += [shutter, Part('Mirror').box((1.0, 0.08, 1.0), (0, 0, 1.0), 'Chrome', 0.02, segments=1).box((0.12, 0.12, 0.5), (0, 0, 0.25), 'Black', 0.02)]
things += [Part('Post').box((0.24, 0.24, 1.2), (0, 0, 0.6), 'Red', 0.03).box((0.12, 0.04, 0.12), (0, 0.12, 1.0), 'Black', 0.01)]
things += [Part('Lamp').lathe([(0, 0), (0.13, 0), (0.12, 0.08), (0.07, 0.13), (0, 0.14)], (0, 0, 0), 'Lamp', 16, 'z'), Part('Socket').lathe([(0, 0.02), (0.17, 0.02), (0.17, -0.05), (0, -0.05)], (0, 0, 0), 'Black', 16, 'z')]
machine = Part('Machine').box((1.2, 0.9, 1.9), (0, 0, 0.95), 'Teal', 0.06).box((0.9, 0.06, 0.8), (0, 0.45, 1.35), 'Black', 0.02).box((0.6, 0.3, 0.3), (0, 0.5, 0.6), 'Steel', 0.03)
things += [machine.letters('BALLS', 0.22, (0, 0.49, 1.28), 'Hazard', 0.02, (90, 0, 180))]
things += [Part('Tin').lathe([(0, 0), (0.11, 0), (0.11, 0.3), (0, 0.3)], (0, 0, 0), 'Red', 16, 'z').lathe([(0.113, 0.08), (0.113, 0.2)], (0, 0, 0), 'Hazard', 16, 'z')]
things += [Part('Ball').lathe([(0.045 * math.sin(k * math.pi / 8), -0.045 * math.cos(k * math.pi / 8)) for k in range(9)], (0, 0, 0), 'Hazard', 12, 'z')]
gun = Part('Gun').lathe([(0, -0.1), (0.055, -0.1), (0.055, 0.42), (0.045, 0.42), (0.045, 0.3), (0, 0.3)], (0, 0, 0), 'Steel', 14, 'y').box((0.05, 0.08, 0.16), (0, -0.02, -0.1), 'Black', 0.015, (-12, 0, 0))
things += [gun.lathe([(0, 0.05), (0.07, 0.05), (0.07, 0.2), (0, 0.2)], (0, 0, 0.09), 'Red', 14, 'y'), Part('Panel').box((1.5, 0.08, 0.62), (0, 0, 0), 'Grey', 0.03, segments=1).box((1.36, 0.02, 0.5), (0, -0.045, 0), 'Black', 0.01, segments=1)]
for thing in things: finish(thing)
write('Stages/Devices')
