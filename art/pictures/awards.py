"""Ribbons for challenges, badges for ranks, trophies and the marks of days."""
from pathlib import Path

import numpy as np
from shapes import (AMBER, BLUE, BURST, CAR, CUP, FLAG, GOLD, GREEN, HANDLES, INK, METALS, PAPER, PIN, PODIUM, RED, STEEL, VIOLET, Picture, around,
    both, box, digit, disc, gear, line, moved, polygon, ring, without)


# Ribbons: the colour says what kind it is, the sign what it takes.

def rosette(colour, sign, sign_colour=PAPER, size=1.0):
    p = Picture()
    for side in (-1, 1):
        p.plate([c * 0.8 for c in colour], polygon((side * 0.12, -0.2), (side * 0.56, -0.3), (side * 0.66, -0.9), (side * 0.42, -0.76), (side * 0.2, -0.92)), thick=0.02)
    p.plate(colour, moved(gear(14, 0.78, 0.7), 0, 0.14))
    p.flat([c * 0.62 for c in colour], disc(0, 0.14, 0.56))
    p.plate(sign_colour, moved(sign, 0, 0.15, 0.44 * size), edge=0.035, thick=0.03)
    return p


def streak(number):
    p = rosette(RED, BURST, AMBER, 1.2)
    p.plate(PAPER, digit(number, 0, 0.15, 0.32), edge=0.045, thick=0.02)
    return p


def place(number, colour):
    p = rosette(colour, lambda x, y: x > 5)
    for i, (left, right, top) in enumerate(PODIUM):
        p.plate(PAPER if (2, 1, 3)[i] == number else STEEL, moved(box(left, -0.5, right, top), 0, 0.12, 0.7), edge=0.03, thick=0.01)
    left, right, top = PODIUM[(2, 1, 3).index(number)]
    p.plate(AMBER, moved(around(5, 0.26, 0.12), 0.35 * (left + right), 0.12 + 0.7 * top + 0.17), edge=0.03, thick=0.01)
    p.flat(INK, digit(number, 0.35 * (left + right), -0.06, 0.13))
    return p


def comeback():
    turn = both(without(ring(0, 0, 0.8, 0.46), polygon((0, 0), (1.4, 0.1), (1.4, 1.4), (0.1, 1.4))), polygon((-0.05, 1.12), (-0.05, 0.14), (0.62, 0.63)))
    return rosette(GREEN, turn)


def first_blood():
    p = rosette(RED, CAR, PAPER, 1.12)
    p.plate(AMBER, moved(around(7, 0.3, 0.14), 0.38, 0.24), edge=0.03, thick=0.01)
    return p


def revenge(): return rosette(VIOLET, both(line(-0.75, 0.42, 0.5, 0.42, 0.26), polygon((0.35, 0.9), (0.35, -0.06), (1.0, 0.42)), line(0.75, -0.42, -0.5, -0.42, 0.26), polygon((-0.35, -0.9), (-0.35, 0.06), (-1.0, -0.42))))
def deathmatch(): return rosette(STEEL, CAR, PAPER, 1.15)


def teams():
    p = rosette(BLUE, lambda x, y: x > 5)
    for x, colour in ((-0.24, PAPER), (0.24, AMBER)):
        p.plate(colour, both(disc(x, 0.34, 0.15), without(disc(x, -0.08, 0.25), box(-1, -1, 1, -0.12))), edge=0.03, thick=0.01)
    return p


def team_win():
    p = teams()
    p.plate(GOLD, moved(around(5, 0.3, 0.14), 0, 0.62), edge=0.035, thick=0.02)
    return p


def sumo(): return rosette(AMBER, both(ring(0, 0, 1.05, 0.82), moved(CAR, 0, 0, 0.66)))
def flag_hunt(): return rosette(GREEN, FLAG, AMBER, 1.05)


def play_streak():
    p = rosette(VIOLET, lambda x, y: x > 5)
    for x, colour in ((-0.32, GREEN), (0, AMBER), (0.32, RED)): p.plate(colour, moved(CAR, x * 0.5, 0.14 - x * 0.9, 0.3), edge=0.03, thick=0.01)
    return p


def bowling(pins, colour, star=False):
    """So many that are down at last."""
    p = rosette(colour, lambda x, y: x > 5)
    for x, y, turn in pins:
        c, s = np.cos(np.radians(turn)), np.sin(np.radians(turn))
        p.plate(PAPER, lambda a, b: PIN(((a - x) * c + (b - y) * s) / 0.4, ((b - y) * c - (a - x) * s) / 0.4), edge=0.03, thick=0.02)
        p.flat(RED, lambda a, b: PIN(((a - x) * c + (b - y) * s) / 0.4, ((b - y) * c - (a - x) * s) / 0.4) & (np.abs(((b - y) * c - (a - x) * s) / 0.4 - 0.38) < 0.08))
    if star: p.plate(AMBER, moved(around(7, 0.26, 0.13), 0, 0.02), edge=0.035, thick=0.02)
    return p


def pin(is_standing):
    """For the row that counts them."""
    p = Picture()
    p.plate(PAPER if is_standing else (92, 100, 112), moved(PIN, 0, 0.12, 0.8), thick=0.03)
    p.flat(RED if is_standing else (60, 66, 76), lambda x, y: moved(PIN, 0, 0.12, 0.8)(x, y) & (np.abs(y - 0.44) < 0.07))
    return p


# Ranks: a gear of a better metal each time, and more on it.

# A badge is put together by the game, from pieces that each lie where they belong.

def badge_gear(tier):
    p, metal = Picture(), METALS[tier - 1]
    p.plate(metal, gear(7 + tier // 2, 0.84, 0.68))
    p.flat([c * 0.42 for c in metal], disc(0, 0, 0.54))
    if tier < 3:  # rust
        spots = np.random.default_rng(tier)
        for _ in range(16 - 5 * tier): p.flat((104, 48, 26), without(disc(*(spots.uniform(-0.6, 0.6, 2)), spots.uniform(0.03, 0.09)), lambda x, y: np.hypot(x, y) > 0.68))
    if tier == 1: p.plate(metal, both(line(-0.26, -0.26, 0.26, 0.26, 0.16), line(-0.26, 0.26, 0.26, -0.26, 0.16)), edge=0.03, thick=0.02)
    return p


def badge_wings(tier):
    p = Picture()
    for side in (-1, 1):
        for k in range(tier - 5): p.plate(METALS[tier - 1], line(side * 0.55, 0.1 - 0.14 * k, side * 0.94, 0.5 - 0.2 * k, 0.12), edge=0.03, thick=0.02)
    return p


def star(colour, size, edge=0.035, thick=0.03):
    p = Picture()
    p.plate(colour, moved(around(5, size, size * 0.44), 0, 0.02), edge=edge, thick=thick)
    return p


def stars_bar():
    p = Picture()
    p.plate((62, 66, 74), line(-0.5, -0.75, 0.5, -0.75, 0.22), edge=0.03, thick=0.02)
    return p


# Trophies

def trophy(colour, number):
    p = Picture()
    p.plate(colour, moved(HANDLES, 0, 0.06, 1.25))
    p.plate(colour, moved(CUP, 0, 0.06, 1.25))
    p.flat(INK, digit(number, 0, 0.46, 0.24))
    return p


def league_cup(colour, sign, sign_colour, size=0.24):
    """Each league's own: its metal, its sign, and a star on top."""
    p = Picture()
    p.plate(colour, moved(HANDLES, 0, -0.08, 1.2))
    p.plate(colour, moved(CUP, 0, -0.08, 1.2))
    p.plate([c * 0.8 for c in colour], box(-0.62, 0.58, 0.62, 0.7), edge=0.04, thick=0.02)
    p.plate(AMBER, moved(around(5, 0.24, 0.11), 0, 0.8), edge=0.035, thick=0.02)
    p.plate(sign_colour, moved(sign, 0, 0.27, size), edge=0.035, thick=0.02)
    return p


def consolation():
    """A tyre with a plaster and a brave face."""
    p = Picture()
    p.plate((62, 66, 74), gear(18, 0.82, 0.76))
    p.plate(STEEL, disc(0, 0, 0.5), thick=0.02)
    for x in (-0.18, 0.18): p.flat(INK, disc(x, 0.12, 0.07))
    p.flat(INK, without(ring(0, -0.06, 0.3, 0.22), lambda x, y: y > -0.12))
    p.plate((240, 190, 140), line(0.3, 0.72, 0.68, 0.36, 0.24), edge=0.03, thick=0.01)
    for k in (0.35, 0.5, 0.65): p.flat((170, 110, 70), disc(0.3 + 0.38 * k, 0.72 - 0.36 * k, 0.025))
    return p


# Days: each one brings a bigger pile.

def day(number):
    p = Picture()
    p.plate(PAPER, box(-0.72, -0.72, 0.72, 0.66), thick=0.06)
    p.flat(RED if number < 7 else AMBER, box(-0.72, 0.3, 0.72, 0.66))
    for x in (-0.4, 0.4): p.plate(STEEL, line(x, 0.52, x, 0.84, 0.12), edge=0.025, thick=0.01)
    p.flat(INK, digit(number, -0.2, -0.2, 0.44))
    for k in range(number): p.plate(GOLD, lambda x, y: ((x - 0.5 - 0.04 * (k % 2)) / 0.25) ** 2 + ((y + 0.66 - 0.13 * k) / 0.1) ** 2 < 1, edge=0.03, thick=0.035)
    return p


ALL = {
    'Ribbons/Comeback': comeback, 'Ribbons/FirstBlood': first_blood, 'Ribbons/Revenge': revenge, 'Ribbons/DeathmatchCompletion': deathmatch,
    'Ribbons/TeamDeathmatchCompletion': teams, 'Ribbons/SumoCompletion': sumo, 'Ribbons/FlagHuntCompletion': flag_hunt, 'Ribbons/TeamDeathmatchWin': team_win,
    'Ribbons/BowlingStrike': lambda: bowling([(-0.28, 0.2, 50), (0.28, 0.2, -50), (0, 0.34, 8)], GOLD, star=True),
    'Ribbons/BowlingSpare': lambda: bowling([(0.02, 0.14, -68)], BLUE), 'Bowling/Standing': lambda: pin(True), 'Bowling/Fallen': lambda: pin(False),
    'Ribbons/PlaystreakThree': play_streak, 'Trophies/Consolation': consolation,
}
ALL |= {f'Ribbons/Killstreak{name}': lambda number=number: streak(number) for name, number in (('Three', 3), ('Four', 4), ('Five', 5))}
ALL |= {f'Ribbons/{name}Place': lambda number=number, colour=colour: place(number, colour)
        for name, number, colour in (('First', 1, GOLD), ('Second', 2, (170, 186, 200)), ('Third', 3, (196, 124, 70)))}
ALL |= {f'Trophies/{name}': lambda number=number, colour=colour: trophy(colour, number)
        for name, number, colour in (('First', 1, GOLD), ('Second', 2, (196, 208, 220)), ('Third', 3, (206, 134, 78)))}
FLOWER = both(*[disc(0.62 * np.cos(a), 0.62 * np.sin(a), 0.36) for a in np.linspace(0, 2 * np.pi, 6, False)])
FEATHER = both(polygon((-0.9, -0.8), (-0.5, 0.35), (0.3, 0.95), (0.95, 0.9), (0.7, 0.2), (0.1, -0.4), (-0.6, -0.55)), line(-1.0, -1.0, -0.4, -0.3, 0.2))
CROWN = polygon((-0.95, -0.6), (-1.0, 0.6), (-0.45, 0.05), (0, 0.85), (0.45, 0.05), (1.0, 0.6), (0.95, -0.6))
ALL |= {f'Trophies/{name}': lambda cup=cup: league_cup(*cup) for name, cup in (
    ('Backyard', ((196, 108, 66), FLOWER, PAPER, 0.22)), ('Scrap', ((150, 160, 168), gear(8, 1.0, 0.72), (104, 62, 40))),
    ('Middle', ((206, 134, 78), CAR, PAPER, 0.3)), ('Feather', ((206, 218, 228), FEATHER, BLUE)), ('Heap', (GOLD, CROWN, RED)))}
ALL |= {f'RankBadges/Gear{tier}': lambda tier=tier: badge_gear(tier) for tier in range(1, 11)}
ALL |= {f'RankBadges/Wings{tier}': lambda tier=tier: badge_wings(tier) for tier in range(6, 11)}
ALL |= {'RankBadges/CenterStar': lambda: star(PAPER, 0.44), 'RankBadges/Star': lambda: star(AMBER, 0.8, edge=0.12, thick=0.08), 'RankBadges/StarsBar': stars_bar}
ALL |= {f'Days/Day{number}': lambda number=number: day(number) for number in range(1, 8)}


def make(name, resources: Path, drawings=ALL):
    path = resources / f'Assets/UI/{name}.png'
    line = drawings[name]().save(path)
    path.with_suffix('.xml').write_text(f'<PictureSprite Texture="UI/{name}" />\n')
    return line
