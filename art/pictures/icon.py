"""What window, task bar and program are known by."""
import struct

import png
from shapes import AMBER, CAR, FINE, INK, PAPER, RED, SIZE, Picture, around, both, disc, moved, polygon

SIZES = (16, 32, 64, 256)  # the last one is for windows
GLASS = (120, 190, 214)


def draw():
    """A car that has just met another one: few and large shapes, for it is often seen very small."""
    p = Picture()
    p.plate(AMBER, around(12, 0.9, 0.68))
    p.plate(RED, moved(CAR, 0, -0.04, 0.86), edge=0.07)
    p.flat(GLASS, moved(polygon((-0.4, 0.17), (-0.24, 0.4), (0.24, 0.4), (0.4, 0.17)), 0, -0.04, 0.86))
    p.flat(INK, moved(both(disc(-0.52, -0.27, 0.25), disc(0.52, -0.27, 0.25)), 0, -0.04, 0.86))
    p.flat(PAPER, moved(both(disc(-0.52, -0.27, 0.11), disc(0.52, -0.27, 0.11)), 0, -0.04, 0.86))
    return p


def make(resources):
    """One picture for windows, and a file of all sizes for Windows' program."""
    path, pixels, files = resources / 'Icon.png', draw().pixels, []
    for size in SIZES:
        told = png.write(path, pixels, SIZE * FINE // size)
        files.append(path.read_bytes())
    heads, at = struct.pack('<3H', 0, 1, len(SIZES)), 6 + 16 * len(SIZES)
    for size, file in zip(SIZES, files):
        heads += struct.pack('<4B2H2I', size % 256, size % 256, 0, 0, 1, 32, len(file), at)
        at += len(file)
    (resources.parent / 'src/Brakka/Brakka.ico').write_bytes(heads + b''.join(files))
    return told
