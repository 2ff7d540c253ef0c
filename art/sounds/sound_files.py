"""Makes a sound by name: plays its recipe, brings it to its loudness, looks for faults and writes the .ogg file."""
import effects
import music
from synth import *

ALL = [*music.SONGS, *effects.SOUNDS]


def make(name, folder):
    """What was measured, and whether it is free of faults."""
    if name in music.SONGS:
        function, lufs = music.SONGS[name]
        clip, loop, quality = level(function(), lufs, True), True, 3
    else:
        function, lufs, loop = effects.SOUNDS[name]
        clip, quality = function(rng(name)), 4
        clip = level(clip if loop else trim(clip), lufs, loop)
    save(folder / name, clip, loop, quality)
    clip = np.atleast_2d(clip)
    found = list(dict.fromkeys(faults(clip, loop)))
    top = 20 * np.log10(np.abs(clip).max())
    return [f'{clip.shape[1] / SR:.2f} s, {loudness(clip, loop):.1f} LUFS, {top:.1f} dB peak', *found], not found


def faults(x, loop):
    top = np.abs(x).max()
    if top > db(-1):
        yield 'peak above -1 dB'
    if abs(x.mean()) > 0.005:
        yield 'DC offset'
    if loop:
        for channel in x:                # a click is a bend far sharper than the clip's own
            bend = np.abs(np.diff(np.concatenate([channel[-3:], channel[:3]]), 3)).max()
            if bend > 2 * np.percentile(np.abs(np.diff(channel, 3)), 99.9):
                yield 'click where the loop closes'
    else:
        if np.abs(x[:, -50:]).max() > 0.01 * top:
            yield 'cut off at the end'
        if np.abs(x[:, :int(0.03 * SR)]).max() < 0.01 * top:
            yield 'starts late'
