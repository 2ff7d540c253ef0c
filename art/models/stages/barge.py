"""Carries a podium where there is no land.  Its deck is at 0; the podium is seen from the south."""
from kit import *

WIDTH, LENGTH, FREEBOARD, DRAUGHT = 34, 44, 3, 4

start()
barge = Part('Barge')
middle = (0, -8)
for low, high, colour in ((-FREEBOARD - DRAUGHT, -FREEBOARD + 0.3, 'Rust'), (-FREEBOARD + 0.3, -0.5, 'Teal'), (-0.5, -0.05, 'White')):
    barge.box((WIDTH, LENGTH, high - low), (*middle, (low + high) / 2), colour, 0.05)
barge.flat(rectangle(*middle, WIDTH - 0.6, LENGTH - 0.6), 0, 'Deck')
for k in range(-8, 9): barge.flat(rectangle(2 * k, middle[1] - LENGTH / 2 + 1.2, 1, 1), 0.01, 'Hazard')
for side, _ in SIDES:
    for k in range(6):
        y = middle[1] - LENGTH / 2 + 4 + 7 * k
        barge.lathe([(0, 0.55), (0.28, 0.5), (0.28, 0.35), (0.16, 0.3), (0.16, 0), (0, 0)], (side * (WIDTH / 2 - 1), y, 0), 'Black', 12, 'z')
        barge.lathe([(0.35, -0.18), (0.65, -0.18), (0.65, 0.18), (0.35, 0.18), (0.35, -0.18)], (side * (WIDTH / 2 + 0.18), y + 3, -1.1), 'Rubber', 14, 'x')
barge = finish(barge)
bpy.context.view_layer.update()
bake_shade([barge], reach=3, rays=32, ground=False)
write('Stages/Barge')
