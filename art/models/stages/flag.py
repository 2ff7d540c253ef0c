"""The flag that cars hunt: a chequered cloth on a pole, in an old wheel.  It is big, so that one sees it from across the arena."""
from kit import *

start()
flag = Part('Flag').lathe([(0.42, 0), (0.48, 0.08), (0.48, 0.2), (0.40, 0.28), (0.24, 0.28), (0.2, 0.2), (0, 0.22)], (0, 0, 0), 'Rubber', 16, 'z',
                          colours=['Rubber', 'Rubber', 'Rubber', 'Rubber', 'Brass', 'Brass'])
flag.lathe([(0.05, 0.2), (0.04, 2.7), (0, 2.7)], (0, 0, 0), 'White', 8, 'z').lathe([(0, 2.66), (0.1, 2.74), (0.1, 2.82), (0, 2.92)], (0, 0, 0), 'Brass', 10, 'z')
columns, rows, cell = 6, 4, 0.26
for k in range(columns):
    for row in range(rows):
        edge = [(0.04 + cell * (k + a), 0.13 * math.sin(1.9 * (k + a) * cell * 2) * (k + a) / columns, 1.6 + cell * (row + b)) for a, b in ((0, 0), (1, 0), (1, 1), (0, 1))]
        flag.loft([[(x, y + side, z) for x, y, z in edge] for side in (-0.012, 0.012)], 'Hazard' if (k + row) % 2 else 'Black')
finished = finish(flag)
bpy.context.view_layer.update()
bake_shade([finished], reach=1, rays=32)
write('Stages/Flag')
