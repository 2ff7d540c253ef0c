"""Every sound effect. A function returns a clip; the decorator names it and says how loud it is."""
from dataclasses import dataclass
from functools import partial

import numpy as np

from synth import *

SOUNDS = {}  # name -> (function, lufs, loop)


def sound(name, lufs, loop=False, takes=1):
    """takes > 1 makes Name1, Name2, ...: same recipe, other random numbers."""
    def add(function):
        for k in range(1, takes + 1):
            full = name if takes == 1 else f'{name}{k}'
            SOUNDS[full] = (function, lufs, loop)
        return function
    return add


# ---- Engines --------------------------------------------------------------------------------
# Each firing sends a pressure pulse into one of two pipes. Unequal cylinders give the half orders that
# make the burble; unequal firings keep it from sounding like an organ.

@dataclass
class Motor:
    rpm: float            # of the "low" clips; "high" is twice as fast
    uneven: list          # for each firing of two turns: how much it is late, in intervals
    strength: list
    pipe: list            # the one it fires into
    lengths: tuple        # of the pipes, in metres
    bright: float = 1.0
    clatter: float = 0.05
    lowest: float = 40    # hertz that leave the pipe at full strength


V8 = Motor(2400,
           [0.00, 0.09, -0.05, 0.03, -0.04, 0.08, -0.07, 0.02], [1.00, 0.70, 0.95, 0.62, 1.10, 0.80, 0.66, 0.92], [1, 0, 0, 1, 0, 1, 1, 0], (1.1, 1.35))
BUZZER = Motor(2700,
               [0.00, 0.10, -0.07, 0.03, 0.08, -0.06], [1.00, 0.55, 0.80, 1.10, 0.62, 0.88], [0, 1, 0, 1, 1, 0], (0.42, 0.55), 2.0, 0.10, 450)  # three cylinders, two strokes
DIESEL = Motor(1500,
               [0.00, 0.04, -0.03, 0.05, -0.04, 0.02], [1.00, 0.86, 1.08, 0.74, 1.02, 0.88], [0, 1, 0, 1, 0, 1], (1.9, 2.3), 0.75, 0.32)


def engine(r, motor, speed, load, seconds=3.0):
    """speed: 1 for the low clip, 2 for the high one."""
    rpm, count = motor.rpm * speed, len(motor.uneven)
    cycles = round(seconds * rpm / 120)           # whole cycles of two turns: the loop closes
    gap = 120 / rpm / count                       # seconds between firings
    n = int(round(cycles * count * gap * SR))
    width = 0.05 * gap + 0.0001                   # the pulse shortens as the engine speeds up
    t = clock(20 * width)
    pulse = t / width * np.exp(1 - t / width)
    drift = 0.3 * wander(r, n, 1.5)               # never quite steady; keeps two layers from cancelling
    pipes, breath = np.zeros((2, n)), np.zeros(n)
    for k in range(cycles * count):
        at = (k + drift[int(k * gap * SR)] + motor.uneven[k % count] + 0.025 * r.standard_normal()) * gap % (n / SR)
        gain = motor.strength[k % count] * (1 + (0.22 - 0.12 * load) * r.standard_normal())
        put(pipes[motor.pipe[k % count]], at, pulse, gain)
        put(breath, at, np.exp(-t / width / 6), gain)
    left, right = pipes[0] + 0.25 * pipes[1], pipes[1] + 0.25 * pipes[0]     # joined by a cross pipe
    exhaust = filt(left, pipe(motor.lengths[0], 0.6, 1500)) + filt(right, pipe(motor.lengths[1], 0.6, 1500))
    bright = speed * motor.bright
    exhaust = filt(exhaust, high(motor.lowest, 1), peak(110, 1, 2), peak(750, 1.2, 2), peak(1700, 1.2, 1 + bright),
                   low((900 + 2600 * load) * bright, 1))
    exhaust = drive(exhaust, (0.8 + 2.2 * load) * speed)
    hiss = filt(noise(r, n) * breath, band(1600, 0.5), low(5000))
    ticks = filt(noise(r, n) * breath ** 4, band(3400, 1.5))
    return filt(unit(exhaust) + (0.12 + 0.16 * load) * unit(hiss) + motor.clatter * unit(ticks), low(7500, 3))    # room to be pitched up


# The game plays "High" at half the pitch of "Low": it is the same engine at twice the speed.
for folder, motor in (('Car/Engine', V8), ('Car/EngineSmall', BUZZER), ('Car/EngineDiesel', DIESEL)):
    for name, lufs, speed, load in (('LowLoad', -17, 1, 1.0), ('LowCoast', -21, 1, 0.15), ('HighLoad', -16, 2, 1.0), ('HighCoast', -20, 2, 0.25)):
        sound(f'{folder}/{name}', lufs, loop=True)(partial(engine, motor=motor, speed=speed, load=load))


# ---- Tyres, wind ----------------------------------------------------------------------------

@sound('Car/Screech', -20, loop=True)
def screech(r):
    """Rubber that sticks and slips: each tread block lets go a little earlier or later than the last."""
    n = len(clock(3.0))
    slips = np.zeros(n)
    pace = 620 * (1 + 0.16 * wander(r, n, 5))                 # how often, in hertz
    turns = np.cumsum(pace) / SR
    for at in np.searchsorted(turns, np.arange(int(turns[-1])) + 0.22 * r.standard_normal(int(turns[-1]))) % n:
        slips[at] += r.uniform(0.3, 1)
    squeal = drive(strike(slips - slips.mean(), body(r, 700, 3600, 16, 0.035, -3)), 1.5)
    rubber = filt(noise(r, n, -3), high(350), peak(900, 1, 2.5), low(3000)) * (1 + 0.5 * wander(r, n, 25))
    return filt((unit(squeal) + 0.9 * unit(rubber)) * (1 + 0.2 * wander(r, n, 9)), high(280), low(5200))


@sound('Car/Rolling', -24, loop=True)
def rolling(r):
    n = len(clock(4.0))
    road = filt(noise(r, n, -3), high(60), peak(110, 1, 2), peak(800, 0.8, 2.2), low(1800))
    return road * (1 + 0.35 * wander(r, n, 18))


@sound('Ambience/Wind', -26, loop=True)
def wind(r):
    n = len(clock(9.0))
    out = np.zeros(n)
    for hz in (180, 320, 560, 900):                           # gusts move between the bands
        out += filt(noise(r, n, -3), band(hz, 2.5)) * (1.1 + wander(r, n, 0.6)) ** 2
    return filt(out, low(2500))


@sound('FX/Splash', -15)
def splash(r):
    """The slap on the water, what it throws up, and what comes down again."""
    n = len(clock(3.2))
    t = clock(3.2)
    slap = filt(noise(r, n, -6), low(420)) * np.exp(-t / 0.10)
    plume = filt(noise(r, n, -3), high(300), low(4200)) * (t / 0.12) * np.exp(1 - t / 0.12)
    rain = filt(noise(r, n, -1), high(900), low(6500)) * np.exp(-((t - 1.1) / 0.5) ** 2) * (1 + 0.5 * wander(r, n, 40))
    bubbles = np.zeros(n)
    for _ in range(60):
        hz, seconds = r.uniform(280, 1100), r.uniform(0.03, 0.09)
        b = clock(seconds)
        put(bubbles, 0.15 + r.exponential(0.5) % 2.4, np.sin(2 * np.pi * hz * (1 + 1.2 * b / seconds) * b) * np.sin(np.pi * b / seconds), r.uniform(0.2, 1))
    return room(r, 1.5 * unit(slap) + unit(plume) + 0.35 * unit(rain) + 0.25 * unit(bubbles), 0.6, 0.15)


# ---- Metal and glass ------------------------------------------------------------------------

def hits(r, n, count, spread, first=1.0):
    """Micro-impacts, dense at the start, each a 1 ms burst."""
    x = np.zeros(n)
    for k in range(count):
        at = 0.0 if k == 0 else r.exponential(spread)
        burst = r.standard_normal(60) * np.exp(-np.arange(60) / 14)
        put(x, min(at, n / SR - 0.01), burst, first if k == 0 else r.uniform(0.1, 0.6) * np.exp(-at / spread / 2))
    return x


def blow(x):
    """The first moment stands out; what follows is only what it leaves behind."""
    return x * (1 + 1.5 * np.exp(-np.arange(len(x)) / SR / 0.012))


def crash(r, seconds, weight):
    """weight 0 (a knock) to 1 (a wreck): deeper thump, more crumpling, longer tail."""
    n = len(clock(seconds))
    t = np.arange(n) / SR
    thump = tone(75 + (90 + 80 * (1 - weight)) * np.exp(-t / 0.03), n) * np.exp(-t / (0.04 + 0.07 * weight))
    thump += filt(noise(r, n) * np.exp(-t / (0.02 + 0.05 * weight)), band(260, 0.8))
    metal = np.zeros(n)
    for lo, gain in ((190, 1.0), (420, 1.0), (950, 0.7)):     # floor pan, panels, trim
        lo *= r.uniform(0.85, 1.15) * (1.25 - 0.35 * weight)
        answer = body(r, lo, lo * 10, 36, 0.25 + 0.45 * weight)
        metal += gain * unit(strike(hits(r, n, int(8 + 50 * weight), 0.04 + 0.18 * weight), answer))
    crumple = filt(noise(r, n) * np.exp(-t / (0.03 + 0.12 * weight)) * (1 + wander(r, n, 60)), band(1300, 0.6))
    out = (0.7 + 0.5 * weight) * unit(thump) + 0.7 * metal + (0.3 + 0.3 * weight) * unit(crumple)
    return room(r, blow(drive(out, 1.5 + 1.5 * weight)), 0.4 + 0.5 * weight, 0.12, 3500)


@sound('Car/Crash/Knock', -20, takes=4)
def crash_light(r): return crash(r, 1.2, 0.15)


@sound('Car/Crash/Crash', -16, takes=6)
def crash_medium(r): return crash(r, 2.2, r.uniform(0.4, 0.65))


@sound('FX/PropCollision', -21)
def prop_collision(r):
    """A cone, a crate or a barrel, knocked away: hollow, with a rattle."""
    n = len(clock(0.9))
    hollow = strike(hits(r, n, 5, 0.05), body(r, 240, 2600, 14, 0.16, -4))
    knock = tone(140 + 160 * np.exp(-np.arange(n) / SR / 0.015), n) * np.exp(-np.arange(n) / SR / 0.04)
    return unit(hollow) + 0.6 * unit(knock)


@sound('Car/Crash/Smash', -14, takes=4)
def crash_heavy(r): return notes(3.0, (0, unit(crash(r, 3.0, 1.0)), 1), (0.05, unit(glass(r)), 0.2))


@sound('Car/Scrape', -20, loop=True)
def scrape(r):
    n = len(clock(3.0))
    grip = np.maximum(0, r.standard_normal(n)) ** 4 * (2.2 + wander(r, n, 14)) ** 2    # stick and slip
    sheet = strike(grip - grip.mean(), body(r, 420, 7000, 50, 0.16, -2))
    return filt(unit(sheet) + 0.08 * unit(filt(noise(r, n), band(2600, 0.8))), high(200), low(8000))


@sound('Car/Clatter', -19, takes=3)
def clatter(r):
    """A part falls off and comes to rest on the ground."""
    out, at, gap = np.zeros(len(clock(1.8))), 0.0, 0.26
    sheet = unit(body(r, r.uniform(330, 460), 5600, 22, 0.28, -3))
    for k in range(6):
        put(out, at, sheet, 0.72 ** k)
        put(out, at, unit(body(r, 900, 6500, 9, 0.08, -2)), 0.5 * 0.72 ** k)
        at, gap = at + gap * r.uniform(0.85, 1.15), gap * 0.68
    return out


@sound('Car/Rattle', -24, loop=True)
def rattle(r):
    """A loose part knocks against the body."""
    n = len(clock(3.0))
    knocks, at = np.zeros(n), 0.0
    while at < 2.95:
        put(knocks, at, r.standard_normal(50) * np.exp(-np.arange(50) / 12), r.uniform(0.2, 1))
        at += r.uniform(0.035, 0.16)
    return filt(strike(knocks - knocks.mean(), body(r, 360, 5200, 20, 0.11, -3)), high(180), low(6000))


@sound('Car/Landing', -18, takes=3)
def landing(r):
    """Springs take the weight, and everything on them shakes."""
    n = len(clock(1.1))
    t = np.arange(n) / SR
    thud = tone(58 + 70 * np.exp(-t / 0.03), n) * np.exp(-t / 0.09)
    tyres = filt(noise(r, n, -3) * np.exp(-t / 0.05), band(210, 0.7))
    shake = strike(hits(r, n, 14, 0.1, 0.4), body(r, 300, 4200, 18, 0.12, -4))
    return blow(drive(unit(thud) + 0.7 * unit(tyres) + 0.3 * unit(shake), 1.3))


@sound('Car/Shift', -25, takes=3)
def shift(r):
    """The clutch, the lever, and the next gear takes hold."""
    lever = unit(body(r, r.uniform(520, 700), 3800, 10, 0.05, -4))
    return notes(0.5, (0, lever, 0.7), (0.07, lever, 1), (0.075, tone(95, 4410) * np.exp(-np.arange(4410) / SR / 0.025), 0.9))


@sound('Car/Alarm', -21)
def alarm(r):
    """Little is left of this car."""
    t = clock(0.16)
    beep = np.sign(np.sin(2 * np.pi * 830 * t)) * np.minimum(1, np.minimum(t, 0.16 - t) / 0.004)
    return filt(notes(0.9, (0, beep, 1), (0.24, beep, 1), (0.48, beep, 1)), high(500), low(2600))


@sound('FX/Glass', -20, takes=3)
def glass(r):
    n = len(clock(1.4))
    crack = filt(noise(r, n) * np.exp(-np.arange(n) / SR / 0.012), band(3000, 0.5))
    shards = np.zeros(n)
    for _ in range(80):                                       # the later, the weaker
        at = min(r.exponential(0.16), 1.0)
        shard = body(r, r.uniform(1800, 4500), 9500, 5, r.uniform(0.05, 0.3), -4)
        put(shards, at, shard, np.exp(-at / 0.3) * r.rand())
    return filt(0.6 * unit(crack) + unit(shards), low(9000, 1))


# ---- Fire -----------------------------------------------------------------------------------

def jet(r, n):
    flutter = 1 + 0.45 * wander(r, n, 45)
    roar = filt(noise(r, n, -3), high(70), peak(130, 1.5, 3), peak(420, 1.2, 2.5), low(1500)) * flutter
    hiss = filt(noise(r, n), band(3800, 0.7)) * (1 + 0.25 * wander(r, n, 20))
    return unit(drive(roar, 2.0)) + 0.28 * unit(hiss)


@sound('Car/NitroLoop', -19, loop=True)
def nitro_loop(r): return filt(jet(r, len(clock(3.0))), low(9000))


@sound('Car/NitroIgnite', -15)
def nitro_ignite(r):
    n = len(clock(1.5))
    t = np.arange(n) / SR
    bang = tone(70 + 130 * np.exp(-t / 0.03), n) * np.exp(-t / 0.08)
    rush = jet(r, n) * np.minimum(1, t / 0.05) * np.exp(-np.maximum(0, t - 0.15) / 0.28)
    return unit(bang) + unit(rush)


def explosion(r):
    n = len(clock(4.0))
    t = np.arange(n) / SR
    out = 0.8 * unit(tone(42 + 80 * np.exp(-t / 0.10), n) * np.exp(-t / 0.30))
    for hz, fade, gain in ((3500, 0.03, 0.5), (1200, 0.10, 0.6), (420, 0.30, 0.8), (130, 0.60, 1.3)):  # dulls as it grows
        out += gain * unit(filt(noise(r, n) * np.exp(-t / fade), band(hz, 0.8), low(4000, 1)))
    rubble = strike(hits(r, n, 60, 0.5, 0), body(r, 250, 3500, 20, 0.12))
    return room(r, blow(unit(drive(out, 2.5))) + 0.12 * unit(rubble), 1.8, 0.3, 2000)


@sound('Car/Wreck', -13, takes=3)
def wreck(r):
    return notes(4.5, (0, unit(crash(r, 3.0, 1.0)), 0.9), (0.09, unit(explosion(r)), 1), (0.25, unit(glass(r)), 0.15))


# ---- Menus and rewards: one bell voice, all in A minor like the music -------------------------

def bell(hz, seconds, bright=1.0):
    t = clock(seconds)
    x = sum(g * np.sin(2 * np.pi * hz * m * t) * np.exp(-t * 6.9 / seconds * d)
            for m, g, d in ((1, 1, 1), (2, 0.45 * bright, 1.6), (3.01, 0.22 * bright, 2.6), (5.4, 0.10 * bright, 5)))
    return x * np.minimum(1, t / 0.002)


def notes(seconds, *events):
    out = np.zeros(len(clock(seconds)))
    for at, clip, gain in events:
        put(out, at, clip, gain)
    return out


@sound('UI/Click', -30)
def ui_click(r): return notes(0.12, (0, bell(1318.5, 0.05), 1), (0, body(r, 2200, 5000, 4, 0.02), 0.8))


@sound('UI/Back', -30)
def ui_back(r): return notes(0.12, (0, bell(880, 0.06), 1), (0, body(r, 1500, 4000, 4, 0.02), 0.8))


@sound('UI/Confirm', -26)
def ui_confirm(r): return notes(0.4, (0, bell(880, 0.2), 0.8), (0.07, bell(1318.5, 0.3), 1))


@sound('UI/Refuse', -26)
def ui_refuse(r): return notes(0.4, (0, bell(220, 0.15, 2), 1), (0.11, bell(207.65, 0.22, 2), 1))


@sound('UI/Countdown', -22)
def ui_countdown(r): return notes(0.35, (0, bell(440, 0.3, 1.5), 1), (0, bell(880, 0.25), 0.4))


@sound('UI/Go', -19)
def ui_go(r): return notes(0.9, *[(0, bell(hz, 0.85, 1.5), 1) for hz in (440, 659.3, 880)])


def sweep(r, seconds, start, end):
    """Air that a sheet moves as it slides."""
    n = len(clock(seconds))
    t = np.arange(n) / n
    out = sum(filt(noise(r, n), band(start * (end / start) ** k, 1.5)) * np.exp(-((t - 0.15 - 0.5 * k) / 0.2) ** 2) for k in np.linspace(0, 1, 6))
    return out * np.minimum(1, 40 * np.minimum(t, 1 - t))


@sound('UI/Open', -33)
def ui_open(r): return unit(sweep(r, 0.3, 500, 2600))


@sound('UI/Close', -34)
def ui_close(r): return notes(0.3, (0, unit(sweep(r, 0.22, 2200, 450)), 1))


@sound('UI/Slide', -36)
def ui_slide(r): return notes(0.06, (0, body(r, 1900, 5200, 5, 0.015), 1))


@sound('UI/Count', -32)
def ui_count(r): return notes(0.1, (0, bell(1760, 0.06), 1))


@sound('UI/Reward', -21)
def ui_reward(r): return notes(1.5, (0, unit(sweep(r, 0.25, 400, 3000)), 0.15), *[(0.1 + 0.06 * k, bell(hz, 1.1), 0.8) for k, hz in enumerate((659.3, 880, 1318.5))])


@sound('UI/MatchFound', -18)
def ui_match_found(r):
    horn = blare(r, (220, 330), 0.28)
    return notes(1.7, (0, horn, 0.8), (0.34, horn, 0.8), (0.68, blare(r, (293.7, 440), 0.7), 1))


@sound('UI/Coin', -23)
def ui_coin(r): return notes(0.6, (0, bell(987.8, 0.12), 0.9), (0.065, bell(1318.5, 0.5), 1))


@sound('UI/LevelUp', -18)
def ui_level_up(r):
    run = [(0.09 * k, bell(hz, 0.9), 0.7) for k, hz in enumerate((440, 523.3, 659.3, 880, 1046.5, 1318.5))]
    return room(r, notes(2.6, *run, (0.6, bell(440, 1.3), 0.8), (0.6, bell(1760, 1.2, 0.5), 0.35)), 1.2, 0.25)


@sound('UI/Hired', -22)
def ui_hired(r): return notes(1.1, (0, bell(659.3, 0.5), 0.8), (0.08, bell(880, 0.5), 0.9), (0.20, bell(1318.5, 0.8), 1))


@sound('UI/Sold', -22)
def ui_sold(r):
    """A till: the drawer springs open, then it rings."""
    drawer = filt(noise(r, len(clock(0.09))) * np.exp(-clock(0.09) / 0.02), band(1800, 1.2))
    return notes(1.2, (0, unit(drawer), 0.25), (0.07, unit(body(r, 900, 5200, 8, 0.10)), 0.3), (0.12, bell(1760, 1.0, 1.6), 0.8), (0.12, bell(2637, 0.8), 0.4))


# ---- The match -------------------------------------------------------------------------------

def blare(r, tones, seconds):
    """Air horns on a pole."""
    t = clock(seconds)
    shape = np.minimum(1, t / 0.03) * np.clip((seconds - t) / 0.08, 0, 1)
    reed = sum(2 * ((hz * (1 - 0.04 * np.exp(-t / 0.04)) * t + r.rand()) % 1) - 1 for hz in tones for hz in (hz, hz * 1.004))
    return unit(filt(reed * shape, high(180), peak(1100, 1, 2.5), low(3600)))


@sound('Match/Horn', -14)
def horn(r): return room(r, notes(3.2, (0, blare(r, (233.1, 293.7, 349.2), 1.7), 1)), 1.6, 0.35, 3000)


@sound('Match/Tick', -24)
def last_seconds(r): return notes(0.3, (0, bell(587.3, 0.22, 2), 1), (0, body(r, 1400, 5000, 5, 0.03), 0.6))


@sound('Match/Win', -17)
def win(r):
    run = [(0.13 * k, blare(r, (hz, 1.5 * hz), 0.16 if k < 3 else 1.2), 0.8) for k, hz in enumerate((220, 277.2, 329.6, 440))]
    return room(r, notes(3.0, *run, (0.39, bell(1760, 1.8), 0.4)), 1.3, 0.3)


@sound('Match/Loss', -20)
def loss(r): return room(r, notes(2.8, *[(0.3 * k, blare(r, (hz,), 0.28 if k < 3 else 0.9), 0.8) for k, hz in enumerate((220, 207.7, 196, 174.6))]), 1.2, 0.25, 2500)


@sound('Match/FlagTaken', -19)
def flag_taken(r): return notes(1.0, (0, blare(r, (329.6,), 0.12), 0.8), (0.13, blare(r, (440, 659.3), 0.4), 1), (0, flutter(r, 0.7), 0.3))


@sound('Match/FlagLost', -20)
def flag_lost(r): return notes(1.0, (0, blare(r, (440,), 0.12), 0.8), (0.13, blare(r, (293.7,), 0.4), 1), (0, flutter(r, 0.7), 0.3))


@sound('Match/FlagReturned', -22)
def flag_returned(r): return notes(1.2, (0, bell(659.3, 0.7), 0.8), (0.15, bell(440, 0.9), 1), (0, flutter(r, 0.7), 0.2))


def flutter(r, seconds):
    """Cloth in the wind."""
    t = clock(seconds)
    return unit(filt(noise(r, len(t), -3), band(900, 0.5)) * np.maximum(0, np.sin(2 * np.pi * 13 * t)) ** 3 * (1 - t / seconds))


@sound('Match/Checkpoint', -22)
def checkpoint(r): return notes(0.7, (0, bell(880, 0.4), 0.8), (0.07, bell(1174.7, 0.5), 1))


@sound('Match/Lap', -20)
def lap(r): return notes(1.3, *[(0.09 * k, bell(hz, 0.8, 1.5), 0.8) for k, hz in enumerate((880, 1174.7, 1480))])


@sound('Match/Finish', -17)
def finish(r): return room(r, notes(2.4, *[(0.1 * k, bell(hz, 1.2, 1.5), 0.8) for k, hz in enumerate((587.3, 880, 1174.7, 1760))], (0.3, blare(r, (293.7, 440), 0.9), 0.7)), 1.2, 0.25)


# ---- The workshop ---------------------------------------------------------------------------

@sound('Garage/Ratchet', -22)
def ratchet(r):
    """A spanner with a ratchet: three pulls."""
    out = np.zeros(len(clock(1.5)))
    for pull in range(3):
        for k in range(9): put(out, 0.02 + 0.42 * pull + 0.028 * k, body(r, 1500, 7000, 7, 0.025), r.uniform(0.6, 1))
    return out


@sound('Garage/ImpactGun', -19)
def impact_gun(r):
    """Wheel nuts: the motor spins up, then it hammers."""
    n = len(clock(1.3))
    t = np.arange(n) / SR
    on = np.clip(t / 0.05, 0, 1) * np.clip((0.95 - t) / 0.06, 0, 1)
    whine = tone(300 + 420 * np.minimum(1, t / 0.15) - 160 * (t > 0.32), n) + 0.5 * tone(600 + 840 * np.minimum(1, t / 0.15) - 320 * (t > 0.32), n)
    air = filt(noise(r, n), band(3200, 0.6))
    blows = np.zeros(n)
    for k in range(22): put(blows, 0.32 + 0.028 * k, body(r, 480, 5200, 9, 0.05), r.uniform(0.7, 1))
    return unit(drive(whine * on, 2)) * 0.35 + 0.3 * unit(air * on) + unit(blows)


@sound('Garage/Spray', -23)
def spray(r):
    """Paint: the ball rattles in the can, then two strokes."""
    n = len(clock(2.2))
    t = np.arange(n) / SR
    strokes = sum(np.clip((t - a) / 0.03, 0, 1) * np.clip((b - t) / 0.05, 0, 1) for a, b in ((0.55, 1.05), (1.2, 1.9)))
    mist = filt(noise(r, n), band(5200, 0.6), high(1500)) * strokes * (1 + 0.15 * wander(r, n, 12))
    out = unit(mist)
    for k in range(5): put(out, 0.02 + 0.085 * k, unit(body(r, 2100, 6500, 5, 0.03)), 0.5)
    return out


@sound('Garage/Fitted', -18)
def fitted(r):
    """A part clicks into place."""
    clunk = tone(110 + 120 * np.exp(-clock(0.3) / 0.02), len(clock(0.3))) * np.exp(-clock(0.3) / 0.05)
    return notes(1.2, (0, unit(clunk), 0.8), (0, unit(body(r, 420, 4200, 12, 0.12)), 0.6), (0.10, bell(880, 0.6), 0.35), (0.17, bell(1318.5, 0.9), 0.4))


# ---- Crowd and bowling ----------------------------------------------------------------------

VOWELS = {'ah': (730, 1150, 2500), 'oh': (600, 950, 2400), 'eh': (560, 1750, 2500)}


def people(r, seconds, count, lengths, tune, starts, vowels=('ah', 'oh', 'eh')):
    """Many throats. tune: the pitch of a voice over its time, 0 to 1; starts: when one begins."""
    n = len(clock(seconds))
    out = np.zeros(n)
    for vowel in vowels:
        group = np.zeros(n)
        for k in range(count):
            length = r.uniform(*lengths)
            t = clock(length)
            hz = r.uniform(170, 420) * tune(t / length)
            hz *= 1 + 0.015 * np.sin(2 * np.pi * r.uniform(4, 7) * t)
            phase = np.cumsum(hz) / SR + r.rand()
            voice = (2 * (phase % 1) - 1 + 0.4 * r.standard_normal(len(t))) * np.sin(np.pi * (t / length) ** 0.6) ** 1.2
            put(group, starts(k), voice, r.uniform(0.3, 1))
        f1, f2, f3 = VOWELS[vowel]
        out += filt(group, lambda f: band(f1, 6)(f) + 0.6 * band(f2, 9)(f) + 0.25 * band(f3, 10)(f))
    return unit(out)


@sound('Ambience/Crowd', -29, loop=True)
def crowd(r):
    """They talk, and now and then somebody shouts."""
    talk = people(r, 9.0, 150, (0.15, 0.5), lambda u: 0.7 * (1 + 0.1 * np.sin(6 * u)), lambda k: r.uniform(0, 9))
    shouts = people(r, 9.0, 4, (0.5, 1.1), lambda u: 1 + 0.4 * np.sin(np.pi * u), lambda k: r.uniform(0, 9))
    murmur = filt(noise(r, len(talk), -3), band(450, 0.6)) * (1 + 0.3 * wander(r, len(talk), 3))
    return filt(talk + 0.22 * shouts + 0.35 * unit(murmur), low(2600))


@sound('Ambience/Cheer', -17, takes=3)
def cheer(r):
    n = len(clock(4.5))
    out = people(r, 4.5, 22, (1.2, 3.0), lambda u: 0.8 + 0.35 * np.sin(np.pi * np.minimum(1, 1.3 * u)), lambda k: r.exponential(0.35) % 1.4 if k else 0)
    claps = np.zeros(n)
    for _ in range(900):
        at = r.uniform(0.2, 4.2)
        put(claps, at, r.standard_normal(300) * np.exp(-np.arange(300) / 60), r.rand() * np.sin(np.pi * at / 4.4))
    out = out + 0.4 * unit(filt(claps, band(1400, 1)))
    return room(r, out * np.minimum(1, (4.5 - np.arange(n) / SR) / 1.5), 1.4, 0.5, 3000)


@sound('Ambience/Gasp', -19, takes=2)
def gasp(r):
    """Somebody goes over the edge: "ooh"."""
    out = people(r, 2.6, 30, (0.9, 1.6), lambda u: 1.15 - 0.45 * u, lambda k: r.exponential(0.08) % 0.4 if k else 0, ('oh', 'oh'))
    return room(r, out, 1.2, 0.4, 2400)


def pin(r): return body(r, r.uniform(520, 700), 5200, 9, r.uniform(0.07, 0.12), -4)


@sound('Bowling/Pin', -20, takes=4)
def bowling_pin(r): return notes(0.3, (0, pin(r), 1), (r.uniform(0.02, 0.05), pin(r), 0.35))


@sound('Bowling/Eject', -15)
def bowling_eject(r):
    """A bang below the seat, and the spring that was in it."""
    t = clock(0.7)
    spring = np.sin(2 * np.pi * np.cumsum(190 * (1 + 0.35 * np.sin(2 * np.pi * 17 * t) * np.exp(-t / 0.2))) / SR) * np.exp(-t / 0.16)
    return notes(1.1, (0, body(r, 70, 900, 10, 0.09, -6), 1.2), (0, unit(sweep(r, 0.5, 300, 2200)), 0.5), (0.03, spring, 0.4))


@sound('Bowling/Flight', -22, loop=True)
def bowling_flight(r):
    """Air in his ears, and overalls that flap."""
    n = len(clock(4.0))
    air = filt(noise(r, n, -3), band(700, 0.8), low(3200)) * (1 + 0.3 * wander(r, n, 4))
    cloth = filt(noise(r, n, -1), band(1500, 1)) * np.maximum(0, np.sin(2 * np.pi * 14 * np.arange(n) / SR + 2 * wander(r, n, 3))) ** 4
    return unit(air) + 0.5 * unit(cloth)


@sound('Bowling/Yell', -17, takes=3)
def bowling_yell(r):
    """He can't say that he hadn't been told."""
    out = people(r, 2.4, 1, (1.5, 1.9), lambda u: 1.25 + 0.35 * np.sin(np.pi * u) + 0.05 * np.sin(60 * u), lambda k: 0.02, ('ah',))
    return room(r, out, 0.9, 0.25, 3000)


@sound('Bowling/Thud', -17)
def bowling_thud(r): return room(r, filt(notes(0.9, (0, body(r, 80, 520, 9, 0.1, -4), 1), (0.09, body(r, 110, 800, 8, 0.07, -4), 0.4)), high(60)), 0.4, 0.2, 2500)


@sound('Bowling/Strike', -15, takes=2)
def bowling_strike(r):
    knocks = [(min(0.8, r.exponential(0.11)), pin(r), r.uniform(0.2, 1)) for _ in range(38)]
    return room(r, notes(1.8, (0, pin(r), 1.5), *knocks), 0.8, 0.25, 4000)
