"""What repeats on a surface.  Where a pattern is clear, the paint shows."""
from pathlib import Path

import numpy as np
from shapes import AMBER, Picture

SIZE = 256


def arrows(p):
    """Point up.  Their middle is the edge of the picture, since surfaces begin in their own middle."""
    p.flat(AMBER, lambda x, y: (np.abs(np.abs(x) - 1) < 0.72) & ((y + np.abs(np.abs(x) - 1)) % 1 < 0.42))


ALL = {make.__name__.capitalize(): make for make in (arrows,)}


def make(name, resources: Path):
    picture = Picture(SIZE)
    ALL[name](picture)
    return picture.save(resources / f'Assets/Workshop/Patterns/{name}.png')
