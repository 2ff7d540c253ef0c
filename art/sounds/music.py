"""The music. A song is chords, drum patterns and a tune; what follows from the chords is generated.

The whole song is one ring (see synth.py): notes, echo and reverb that pass the end return at the
start, so it loops without a seam. The tempo makes a beat a whole number of samples.
"""
from functools import lru_cache

import numpy as np

from synth import *

NAMES = {'C': 0, 'D': 2, 'E': 4, 'F': 5, 'G': 7, 'A': 9, 'B': 11}


def pitch(name):
    """'A4' -> 69, 'G#3' -> 56"""
    return 12 + 12 * int(name[-1]) + NAMES[name[0]] + ('#' in name)


# ---- Voices: (MIDI pitch, seconds) -> clip ---------------------------------------------------

@lru_cache(None)
def strings(note, seconds, bright, fade, detune=0.0, attack=0.003):
    """Sawtooth partials; the high ones fade first, as on a plucked string."""
    t = clock(seconds + 0.05)
    out = np.zeros(len(t))
    for cents in ((0,) if not detune else (-detune, 0, detune * 0.9)):
        hz = 440 * 2 ** ((note - 69 + cents / 100) / 12)
        for k in range(1, int(min(48, 9000 / hz)) + 1):
            out += np.exp(-k * hz / bright - t * fade * (1 + k / 6)) / k * np.sin(2 * np.pi * k * hz * t + k * k * cents)
    return out * np.minimum(1, t / attack) * np.clip((seconds + 0.05 - t) / 0.05, 0, 1)


def bass(note, seconds): return strings(note, seconds, 1500, 2.5)
def guitar(note, seconds): return strings(note, seconds, 3000, 3) + strings(note + 7, seconds, 3000, 3)
def pluck(note, seconds): return strings(note, 0.6, 5000, 7)
def lead(note, seconds): return strings(note, seconds, 6000, 0.6, 9, 0.012)
def pad(note, seconds): return strings(note, seconds, 1600, 0.1, 11, 0.25)


@lru_cache(None)
def drum(kind):
    r, t = rng(kind), clock(1.6 if kind == 'cymbal' else 0.4)
    n = len(t)
    if kind == 'kick':
        knock = filt(noise(r, n) * np.exp(-t / 0.004), low(5000))
        return tone(50 + 130 * np.exp(-t / 0.025), n) * np.exp(-t / 0.10) + 0.12 * knock
    if kind == 'snare':
        skin = tone(185 + 60 * np.exp(-t / 0.01), n) * np.exp(-t / 0.06)
        return 0.7 * skin + 0.35 * filt(noise(r, n) * np.exp(-t / 0.07), high(900), low(8000, 1))
    fade = {'hat': 0.022, 'open': 0.11, 'cymbal': 0.45}[kind]
    return 0.25 * filt(noise(r, n) * np.exp(-t / fade), high(6000), low(11000, 2))


# ---- A song being put together ----------------------------------------------------------------

class Song:
    def __init__(self, bpm, bars):
        self.beat = 60 / bpm
        assert (self.beat * SR).is_integer(), 'a beat must be a whole number of samples'
        self.n = int(bars * 4 * self.beat * SR)
        self.tracks, self.kicks = {}, []

    def add(self, track, at, clip, gain=1.0):
        put(self.tracks.setdefault(track, np.zeros(self.n)), at * self.beat, clip, gain)

    def drums(self, bar, **patterns):
        """One character per sixteenth: x loud, o soft."""
        for kind, pattern in patterns.items():
            for k, c in enumerate(pattern):
                if c in 'xo':
                    self.add(kind, bar * 4 + k / 4, drum(kind), 1 if c == 'x' else 0.45)
                    if kind == 'kick':
                        self.kicks.append(bar * 4 + k / 4)

    def rhythm(self, track, voice, bar, notes, pattern, gain=1.0):
        """Plays the notes in turn: x starts one, - holds it, . is silence. Patterns fill one bar."""
        step, count = 4 / len(pattern), 0
        for k, c in enumerate(pattern):
            if c == 'x':
                held = len(pattern[k + 1:]) - len(pattern[k + 1:].lstrip('-'))
                self.add(track, bar * 4 + k * step, voice(notes[count % len(notes)], (held + 1) * step * self.beat), gain)
                count += 1

    def tune(self, track, voice, bar, text, shift=0):
        """Eighths: a note name starts a note, - holds it, . is silence."""
        tokens = text.split()
        for k, token in enumerate(tokens):
            if token not in '-.':
                held = next((i for i, x in enumerate(tokens[k + 1:]) if x != '-'), len(tokens) - k - 1)
                self.add(track, bar * 4 + k / 2, voice(pitch(token) + shift, (held + 1) / 2 * self.beat))

    def duck(self, depth, names):
        """Makes room for each kick in the named tracks."""
        t, dip = clock(0.25), np.zeros(self.n)
        for at in self.kicks:
            put(dip, at * self.beat, np.exp(-t / 0.07) * np.minimum(1, (0.25 - t) / 0.05))
        for name in names:
            self.tracks[name] *= 1 - depth * np.minimum(1, dip)

    def mix(self, levels, wet, r):
        """levels: track -> (gain, pan -1..1, share sent to echo and reverb)"""
        dry, sent = np.zeros((2, self.n)), np.zeros((2, self.n))
        for name, (gain, pan, send) in levels.items():
            x = gain * unit(self.tracks[name])
            x = np.array([x * np.cos((pan + 1) * np.pi / 4), x * np.sin((pan + 1) * np.pi / 4)])
            dry += x
            sent += send * x
        echo = int(0.75 * self.beat * SR)
        sent = sent + 0.35 * np.roll(sent[::-1], echo, -1) + 0.15 * np.roll(sent, 2 * echo, -1)
        return filt(dry + room(r, sent, 1.6, wet, 4500), high(32), peak(3500, 0.5, 1.8))


def chord(name):
    """'Am' -> root, third, fifth; roots from A2 to G#3"""
    root = 48 + (NAMES[name[0]] + 3) % 12 - 3
    return [root, root + (3 if name.endswith('m') else 4), root + 7]


def arena():
    s = Song(140, 40)
    riff, chorus, bridge = 'Am Am F G Am Am C G', 'F G Am Am F G Em Am', 'Dm F Am G Dm F Am E'
    for bar, name in enumerate(' '.join((riff, chorus, riff, bridge, chorus)).split()):
        part, root, notes = bar // 8, chord(name)[0], chord(name)
        last = bar % 8 == 7
        if part == 3:                                                        # the rest in the middle
            s.drums(bar, kick='x.........x.....', hat='x...o...x...o...',
                    snare='....x..x..x.xxxx' if last else '........x.......')
            s.rhythm('bass', bass, bar, [root - 12], 'x-------x-----x-')
            for note in notes:
                s.rhythm('pad', pad, bar, [note + 12], 'x---------------')
        else:
            s.drums(bar, kick='x..x..x.x..x..x.' if part == 2 else 'x...x...x...x.x.', hat='x.o.x.o.x.o.x.o.',
                    snare='....x..x..x.xoxx' if last else '....x.......x...', open='..............x.' if bar % 2 else '')
            s.rhythm('bass', bass, bar, [root - 12, root - 12, root - 12, root], 'x-x-x-x-x-x-x-x-')
            s.rhythm('guitar', guitar, bar, [40 + (root - 40) % 12], 'x-----x.x.x---x.' if part in (1, 4) else 'x.xxx.x.x--.x.x.')
        if part in (2, 3, 4):
            s.rhythm('pluck', pluck, bar, [notes[0] + 12, notes[2] + 12, notes[1] + 24, notes[2] + 12], 'xxxxxxxx')
        if bar % 8 == 0:
            s.drums(bar, cymbal='x')
    for bar in (8, 32):
        s.tune('lead', lead, bar, '''C5 - - A4 - - C5 -  D5 - - B4 - - D5 -  E5 - - - D5 - C5 -  A4 - - - . . . .
                                     C5 - - A4 - - C5 -  D5 - - E5 - - G5 -  E5 - - - - - D5 -  C5 - B4 - A4 - - -''')
    s.tune('lead', lead, 24, '. . . . . . . .  . . . . A4 - C5 -  E5 - - - - - - -  D5 - - - B4 - - -')
    s.tracks['guitar'] = filt(drive(s.tracks['guitar'], 9), high(90), peak(2200, 0.8, 2), low(6000, 2))
    s.duck(0.5, ('bass', 'guitar', 'pad', 'pluck'))
    return s.mix({'kick': (1.0, 0, 0), 'snare': (0.75, 0, 0.25), 'hat': (0.13, 0.3, 0), 'open': (0.13, 0.3, 0.1),
                  'cymbal': (0.2, -0.3, 0.3), 'bass': (0.7, 0, 0), 'guitar': (0.5, -0.25, 0.1), 'pad': (0.4, 0, 0.5),
                  'pluck': (0.28, 0.4, 0.5), 'lead': (0.5, 0.05, 0.4)}, 0.5, rng('arena'))


def menu():
    s = Song(100, 32)
    verse, lift = 'Am F C G Am F C G', 'Dm Am F G Dm Am F E'
    for bar, name in enumerate(' '.join((verse, verse, lift, verse)).split()):
        part, notes = bar // 8, chord(name)
        for note in notes:
            s.rhythm('pad', pad, bar, [note + 12], 'x---------------')
        s.rhythm('bass', bass, bar, [notes[0] - 12, notes[0] - 12, notes[2] - 12], 'x-----x---x-----')
        arpeggio = [notes[k] + 12 for k in (0, 1, 2, 1)] + [notes[0] + 24]
        s.rhythm('pluck', pluck, bar, arpeggio, 'x..x..x...x..x..')
        if part != 2:
            s.drums(bar, kick='x.....x...x.....', snare='....o.......o...', hat='o.x.o.x.o.x.o.xo')
        else:
            s.drums(bar, kick='x...............', hat='..o...o...o...o.')
    s.tune('lead', lead, 8, '''E4 - - - - - G4 -  A4 - - - - - . .  G4 - - - E4 - D4 -  D4 - - - . . . .
                               E4 - - - - - G4 -  A4 - - - C5 - . .  C5 - - - G4 - - -  A4 - - - B4 - - -''')
    s.tune('answer', pluck, 16, '''A4 - - - F4 - - -  E4 - - - - - . .  F4 - - - A4 - C5 -  B4 - - - - - . .
                                  D5 - - - A4 - - -  C5 - - - - - . .  A4 - - - C5 - A4 -  G#4 - - - B4 - - -''', 12)
    return s.mix({'kick': (0.8, 0, 0), 'snare': (0.35, 0, 0.4), 'hat': (0.09, 0.3, 0.1), 'bass': (0.6, 0, 0),
                  'pad': (0.5, 0, 0.4), 'pluck': (0.35, 0.35, 0.6), 'lead': (0.3, -0.15, 0.6),
                  'answer': (0.3, -0.35, 0.8)}, 0.6, rng('menu'))


def brawl():
    """The second song of the arenas: slower and heavier, in the same key."""
    s = Song(120, 32)
    riff, chorus, rest = 'Am Am C D Am Am F E', 'F C G Am F C E Am', 'Dm Dm Am Am F F E E'
    for bar, name in enumerate(' '.join((riff, chorus, rest, chorus)).split()):
        part, root, notes = bar // 8, chord(name)[0], chord(name)
        last = bar % 8 == 7
        s.drums(bar, kick='x.....x.x.......' if part == 2 else 'x..x....x.xx....', hat='x.x.x.x.x.x.x.x.' if part % 2 else 'x...o...x...o...',
                snare='....x..x..xxxxxx' if last else '....x.......x..o', open='......x.......x.' if part == 3 else '')
        s.rhythm('bass', bass, bar, [root - 12, root - 12, root - 5, root], 'x--x--x-x--x--x-')
        if part != 2: s.rhythm('guitar', guitar, bar, [40 + (root - 40) % 12], 'x--x--x---x-x-x-' if part == 0 else 'x-------x---x---')
        else: s.rhythm('pluck', pluck, bar, [notes[0] + 12, notes[1] + 12, notes[2] + 12, notes[1] + 24], 'x.x.xx.xx.x.xx.x')
        if part == 3: s.rhythm('pluck', pluck, bar, [notes[2] + 12, notes[0] + 24], 'x.x.x.x.x.x.x.x.')
        if bar % 8 == 0: s.drums(bar, cymbal='x')
    for bar in (8, 24):
        s.tune('lead', lead, bar, '''A4 - - C5 - - D5 -  E5 - - - - - D5 -  D5 - - B4 - - G4 -  A4 - - - - - . .
                                     A4 - - C5 - - D5 -  E5 - - G5 - - E5 -  G#5 - - - E5 - - -  A5 - - - - - . .''')
    s.tracks['guitar'] = filt(drive(s.tracks['guitar'], 11), high(80), peak(1800, 0.8, 2), low(5500, 2))
    s.duck(0.5, ('bass', 'guitar', 'pluck'))
    return s.mix({'kick': (1.0, 0, 0), 'snare': (0.8, 0, 0.3), 'hat': (0.12, 0.3, 0), 'open': (0.12, 0.3, 0.1), 'cymbal': (0.2, -0.3, 0.3),
                  'bass': (0.7, 0, 0), 'guitar': (0.55, 0.2, 0.1), 'pluck': (0.3, -0.4, 0.5), 'lead': (0.45, -0.05, 0.4)}, 0.5, rng('brawl'))


def results():
    """After the match, beside the podium."""
    s = Song(112, 16)
    for bar, name in enumerate('F G Am C F G C C Dm Em F G F G Am Am'.split()):
        notes = chord(name)
        for note in notes: s.rhythm('pad', pad, bar, [note + 12], 'x---------------')
        s.rhythm('bass', bass, bar, [notes[0] - 12, notes[0] - 12, notes[2] - 12, notes[0]], 'x--x--x-x--x--x-')
        s.rhythm('pluck', pluck, bar, [notes[0] + 12, notes[2] + 12, notes[1] + 24, notes[2] + 12], 'x.xx.xx.x.xx.xx.')
        s.drums(bar, kick='x.......x.x.....', snare='....x.......x...', hat='x.o.x.o.x.o.x.oo', open='..............x.' if bar % 4 == 3 else '')
    s.tune('lead', lead, 0, '''A4 - - C5 - - A4 -  B4 - - D5 - - B4 -  C5 - - E5 - - C5 -  E5 - - - G5 - - -
                               A5 - - G5 - - E5 -  D5 - - E5 - - D5 -  C5 - - - - - - -  . . . . . . . .''')
    return s.mix({'kick': (0.8, 0, 0), 'snare': (0.45, 0, 0.35), 'hat': (0.1, 0.3, 0.1), 'open': (0.1, 0.3, 0.1), 'bass': (0.6, 0, 0),
                  'pad': (0.45, 0, 0.4), 'pluck': (0.35, 0.35, 0.6), 'lead': (0.38, -0.1, 0.5)}, 0.6, rng('results'))


SONGS = {'Music/Arena': (arena, -18), 'Music/Brawl': (brawl, -18), 'Music/Menu': (menu, -19), 'Music/Results': (results, -19)}
