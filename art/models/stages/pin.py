"""A bowling pin, taller than a car, that has been knocked over before."""
from kit import *

BELLY = [(0, 0), (0.24, 0.01), (0.27, 0.05), (0.33, 0.35), (0.405, 0.75), (0.40, 0.95), (0.31, 1.32), (0.21, 1.60), (0.185, 1.74), (0.20, 1.90), (0.235, 2.08), (0.235, 2.22), (0.17, 2.35), (0.08, 2.395), (0, 2.4)]
COLOURS = ['Black', 'White', 'White', 'White', 'White', 'White', 'White', 'Red', 'White', 'Red', 'White', 'White', 'White', 'White']

start()
pin = Part('Pin').lathe(BELLY, (0, 0, 0), 'White', 24, 'z', colours=COLOURS)
for side, text in ((1, '10'), (-1, '10')): pin.letters(text, 0.3, (0, -side * 0.408, 0.84), 'Black', 0.012, (90, 0, 0) if side > 0 else (90, 0, 180), steps=4)
for x, z, turn in ((0.14, 0.5, 20), (-0.2, 1.05, -35), (0.05, 2.12, 60)):  # where others have hit it
    pin.box((0.10, 0.05, 0.035), (x, -math.sqrt(max(0.34 ** 2 - x * x, 0.01)) * (0.6 if z > 2 else 1.05), z), 'Grey', 0.01, (0, turn, 0))
made = finish(pin)
bpy.context.view_layer.update()
bake_shade([made], reach=1.2, rays=40)
collider('ColliderPin', [(r * math.cos(k * math.tau / 12), r * math.sin(k * math.tau / 12), z) for k in range(12)
                         for r, z in ((0.24, 0), (0.33, 0.35), (0.405, 0.85), (0.2, 1.74), (0.235, 2.15), (0.09, 2.4))])
write('Stages/Pin')
