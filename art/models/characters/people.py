"""Faces, hair and what one wears on one's head: the portraits of drivers are put together from these pieces, which all fit the driver's
neck.  Skin, hair and cloth are white: the portrait gives them their colours."""
from kit import *

start()
pieces = []


def piece(name):
    pieces.append(Part(name))
    return pieces[-1]


def ball(part, radius, at, colour, squash=1.0, count=14):
    return part.lathe([(radius * math.sin(a), -radius * squash * math.cos(a)) for a in (math.pi * k / 8 for k in range(9))], at, colour, count, 'z')


def cap(part, colour, grow, low, front=None, z=1.47):
    """A shell over the skull, down to a height; in front only to another one."""
    skull = [(0.133, 0.10), (0.138, 0.15), (0.130, 0.20), (0.105, 0.245), (0.055, 0.272), (0, 0.28)]
    part.lathe([(0, low - 0.002), (0.118 + grow, low)] + [(r + grow, h + grow * 0.6) for r, h in skull if h > low + 0.01], (0, -0.012, z), colour, 24, 'z')
    if front is not None: part.hole(Part('x').box((0.5, 0.2, 0.4), (0, 0.175, z + front - 0.2), 'Coat', 0), colour)
    return part


face = piece('Face').lathe([(0, 0), (0.062, 0.004), (0.098, 0.04), (0.120, 0.10), (0.126, 0.16), (0.112, 0.22), (0.065, 0.258), (0, 0.27)], (0, 0, 1.47), 'Coat', 24, 'z')
face.box((0.036, 0.055, 0.055), (0, 0.128, 1.585), 'Coat', 0.014, (-12, 0, 0)).lathe([(0.055, -0.09), (0.055, 0.03)], (0, 0, 1.46), 'Coat', 14, 'z')
for side in (1, -1):
    face.box((0.03, 0.045, 0.062), (side * 0.128, 0.005, 1.60), 'Coat', 0.012)
eyes = piece('Eyes')
for side in (1, -1):
    ball(eyes, 0.021, (side * 0.046, 0.108, 1.625), 'White')
    ball(eyes, 0.0125, (side * 0.044, 0.123, 1.625), 'Black')
piece('Grin').tube([(0.048 * math.sin(a), 0.118 - 0.018 * abs(math.sin(a)), 1.545 - 0.022 * math.cos(a)) for a in (math.radians(k) for k in range(-80, 81, 20))], 0.0065, 'Rust', 6)
brows = piece('Brows')
for side in (1, -1): brows.box((0.052, 0.02, 0.014), (side * 0.047, 0.118, 1.662), 'Coat', 0.005, (0, side * 8, 0))
stern = piece('SternBrows')
for side in (1, -1): stern.box((0.058, 0.022, 0.018), (side * 0.047, 0.118, 1.658), 'Coat', 0.005, (0, -side * 14, 0))

# Hair
cap(piece('ShortHair'), 'Coat', 0.004, 0.13, 0.205)
cap(piece('SideParting'), 'Coat', 0.008, 0.11, 0.20).box((0.17, 0.07, 0.05), (0.02, 0.085, 1.705), 'Coat', 0.02, (0, -12, 0))
long = cap(piece('LongHair'), 'Coat', 0.012, 0.10, 0.205)
long.loft([[(x * w, y * d - 0.035, z) for x, y in ((1, 0.5), (0.6, -0.9), (-0.6, -0.9), (-1, 0.5), (-0.86, 0.5), (-0.5, -0.4), (0.5, -0.4), (0.86, 0.5))] for w, d, z in ((0.155, 0.11, 1.40), (0.162, 0.125, 1.50), (0.152, 0.12, 1.62))], 'Coat', 0.012)
bun = cap(piece('Bun'), 'Coat', 0.006, 0.12, 0.21)
ball(bun, 0.062, (0, -0.03, 1.79), 'Coat')
tail = cap(piece('Ponytail'), 'Coat', 0.006, 0.12, 0.21)
tail.tube([(0.0, -0.13, 1.68), (0.08, -0.19, 1.70), (0.155, -0.17, 1.62), (0.165, -0.13, 1.50), (0.15, -0.11, 1.42)], 0.034, 'Coat', 8)
mohawk = piece('Mohawk')
for k in range(7):
    a = math.radians(38 + 21 * k)
    mohawk.box((0.035, 0.05, 0.10), (0, 0.125 * math.cos(a), 1.625 + 0.135 * math.sin(a)), 'Coat', 0.012, (math.degrees(a) - 90, 0, 0))
curls = piece('Curls')
for k in range(46):
    up, around = 0.06 + 0.94 * (k + 0.5) / 46, k * 2.39996
    out = math.sqrt(1 - (up * 0.98) ** 2)
    x, y = out * math.cos(around), out * math.sin(around)
    if y < 0.45 or up > 0.66: ball(curls, 0.041, (0.128 * x, 0.118 * y - 0.012, 1.595 + 0.15 * up), 'Coat', 1, 9)

# On the head
helmet = cap(piece('Helmet'), 'Coat', 0.024, 0.045, 0.20)
helmet.box((0.055, 0.30, 0.02), (0, -0.01, 1.772), 'White', 0.008).box((0.27, 0.05, 0.022), (0, 0.128, 1.688), 'Black', 0.008, (-10, 0, 0))
peak = cap(piece('Cap'), 'Coat', 0.014, 0.165)
peak.loft([[(x, y, z) for x, y in ((0.10, 0.09), (0.105, 0.15), (0.07, 0.235), (0, 0.255), (-0.07, 0.235), (-0.105, 0.15), (-0.10, 0.09))] for z in (1.640, 1.656)], 'Coat', 0.005)
wool = cap(piece('Beanie'), 'Coat', 0.018, 0.19)
wool.lathe([(0.138, -0.02), (0.158, -0.02), (0.158, 0.03), (0.138, 0.03), (0.138, -0.02)], (0, -0.012, 1.66), 'Coat', 24, 'z')
ball(wool, 0.034, (0, -0.012, 1.775), 'White')
scarf = cap(piece('Bandana'), 'Coat', 0.010, 0.175)
scarf.box((0.05, 0.06, 0.04), (0.05, -0.155, 1.645), 'Coat', 0.01).box((0.03, 0.02, 0.12), (0.07, -0.165, 1.585), 'Coat', 0.006, (0, 16, 0))
hat = cap(piece('Hat'), 'Coat', 0.012, 0.18)
hat.lathe([(0.12, 0), (0.235, 0.016), (0.235, 0.024), (0.12, 0.02)], (0, -0.01, 1.655), 'Coat', 28, 'z').lathe([(0.151, 0), (0.151, 0.028)], (0, -0.012, 1.668), 'Black', 24, 'z')

# On the face
goggles = piece('Goggles')
goggles.lathe([(0.148, -0.014), (0.156, -0.014), (0.156, 0.014), (0.148, 0.014), (0.148, -0.014)], (0, -0.006, 1.70), 'Black', 24, 'z')
for side in (1, -1): goggles.lathe([(0, 0.024), (0.034, 0.024), (0.044, 0.012), (0.044, -0.02)], (side * 0.047, 0.146, 1.70), 'Brass', 16, 'y', colours=['Glass', 'Brass', 'Brass'])
glasses = piece('Glasses')
for side in (1, -1): glasses.lathe([(0.030, -0.005), (0.040, -0.005), (0.040, 0.006), (0.030, 0.006), (0.030, -0.005)], (side * 0.047, 0.140, 1.625), 'Black', 18, 'y').box((0.008, 0.14, 0.01), (side * 0.118, 0.07, 1.63), 'Black', 0.002)
glasses.box((0.03, 0.01, 0.009), (0, 0.142, 1.632), 'Black', 0.002)
shades = piece('Shades')
shades.box((0.185, 0.03, 0.052), (0, 0.132, 1.625), 'Glass', 0.012)
for side in (1, -1): shades.box((0.008, 0.14, 0.012), (side * 0.118, 0.07, 1.635), 'Black', 0.002)
patch = piece('Patch').box((0.062, 0.02, 0.056), (0.046, 0.128, 1.625), 'Black', 0.01)
patch.lathe([(0.129, -0.006), (0.133, -0.006), (0.133, 0.006), (0.129, 0.006), (0.129, -0.006)], (0, 0, 1.655), 'Black', 24, 'z', turn=(0, 14, 0))
moustache = piece('Moustache')
for side in (1, -1): moustache.tube([(0, 0.136, 1.566), (side * 0.03, 0.136, 1.566), (side * 0.062, 0.118, 1.552), (side * 0.078, 0.104, 1.566)], 0.0125, 'Coat', 8)
beard = piece('Beard')
beard.loft([[(x * w, y * d, z) for x, y in ((1, 0.1), (0.75, 0.75), (0, 1), (-0.75, 0.75), (-1, 0.1), (-0.8, 0.1), (0, 0.5), (0.8, 0.1))] for w, d, z in ((0.06, 0.085, 1.435), (0.105, 0.132, 1.47), (0.129, 0.138, 1.535), (0.132, 0.10, 1.585))], 'Coat', 0.012)
rings = piece('Earrings')
for side in (1, -1): rings.lathe([(0.016, -0.004), (0.023, -0.004), (0.023, 0.004), (0.016, 0.004), (0.016, -0.004)], (side * 0.142, 0.01, 1.55), 'Brass', 14, 'x')

piece('Backdrop').box((6, 0.1, 6), (0, -1.2, 1.5), 'Coat', 0)

objects = [finish(part) for part in pieces]
bpy.context.view_layer.update()
write('Characters/People')
