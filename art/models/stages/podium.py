"""Where the three best of a match stand with their cars.  It is seen from the south."""
import random
from kit import *
from arenas import pieces

WIDTH = 4.5  # of a place: a car, and room to get out
PLACES = ((1, 0, 0, 1.5, 'Hazard'), (2, -4.9, -0.8, 0.95, 'Teal'), (3, 4.9, -0.8, 0.55, 'Red'))

start()
stage, luck = Part('Podium'), random.Random(6)
for place, x, y, height, colour in PLACES:
    stage.box((WIDTH, 6.6, height), (x, y, height / 2), colour, 0.06)
    stage.box((WIDTH + 0.2, 6.8, 0.14), (x, y, height - 0.03), 'White', 0.05)
    stage.flat(rectangle(x, y, WIDTH - 0.7, 5.9), height + 0.043, 'Grey')
    for k in range(-4, 5): stage.box((0.28, 0.03, 0.10), (x + 0.5 * k, y - 3.41, height - 0.03), 'Black', 0, segments=1)
    stage.letters(str(place), (height - 0.3) * 0.75, (x, y - 3.34, height / 2 + 0.05), 'White', 0.10)
    anchor(f'Place.{place}', (x, y, height + 0.045), (0, 0, 180))
stage.box((24, 12, 0.3), (0, 1.2, 0.05), 'Black', 0.05)

# The wall behind: chequered, with a crown of lamps.
for k in range(-6, 7):
    angle = k * 5.2
    x, y = 22 * math.sin(math.radians(angle)), 22 * math.cos(math.radians(angle)) - 16.2
    stage.box((2.06, 0.3, 5.6), (x, y, 2.9), 'Cladding' if k % 2 else 'CladdingDark', 0.03, (0, 0, -angle), 1)
    for row in range(2):
        for half in (-0.5, 0.5):
            dark = (row + (half > 0)) % 2
            stage.box((1.0, 0.34, 0.5), (x + half * math.cos(math.radians(angle)), y - half * math.sin(math.radians(angle)), 5.3 + 0.5 * row), 'Black' if dark else 'White', 0, (0, 0, -angle), 1)
    stage.lathe([(0.16, 0), (0.2, -0.22), (0.16, -0.22), (0, -0.16)], (x, y - 0.1, 6.35), 'Black', 10, 'y', colours=['Black', 'Black', 'Lamp'])
# Above the wall: a tall car on the first place would hide it there.
stage.letters('WELL BUMPED', 1.5, (0, 5.8, 7.45), 'Hazard', 0.25)
for x in (-4, -1.3, 1.3, 4): stage.box((0.1, 0.1, 2), (x, 6.0, 7), 'Steel', 0, segments=1)
for side, _ in SIDES:  # towers with lamps, and cannons full of paper
    x = side * 11.2
    for dx in (-0.35, 0.35):
        for dy in (-0.35, 0.35): stage.box((0.10, 0.10, 8), (x + dx, 1.5 + dy, 4), 'Steel', 0, segments=1)
    for k in range(9): stage.box((0.06, 0.05, 1.05), (x, 1.15, 0.5 + 0.85 * k), 'Steel', 0, (0, 38 * (-1) ** k, 0), 1)
    for z in (5.4, 6.6, 7.8): stage.lathe([(0.18, 0.25), (0.34, -0.25), (0.28, -0.25), (0, -0.15)], (x, 1.0, z), 'Black', 12, 'y', colours=['Black', 'Black', 'Lamp'], turn=(-20, 0, side * -25))
    stage.lathe([(0.20, 0), (0.24, 1.2), (0.18, 1.2), (0, 0.9)], (side * 10.4, -3.6, 0.3), 'Red', 14, 'z', colours=['Red', 'White', 'Gap'], turn=(20, side * 12, 0))
    anchor('Confetti' + ('R' if side > 0 else 'L'), (side * 10.6, -3.9, 1.5), (20, side * 12, 0))
for _ in range(160):  # what the cannons left
    x, y = luck.uniform(-13, 13), luck.uniform(-9.5, -4.6)
    c, s = math.cos(x * 9), math.sin(x * 9)
    stage.flat([(x + a * c - b * s, y + a * s + b * c) for a, b in rectangle(0, 0, 0.12, 0.07)], 0.02, luck.choice(('Hazard', 'Teal', 'Red', 'White', 'Orange')))
podium = finish(stage)
bpy.context.view_layer.update()
bake_shade([podium], reach=3, rays=48)
for place, x, y, height, _ in PLACES: collider(f'ColliderPlace{place}', pieces.block(WIDTH + 0.2, 6.8, 0, height + 0.04, (x, y)))
write('Stages/Podium')
