"""Building blocks of every sound: noise, filters, struck bodies, drive, reverb, levels, files.

A clip is a float array: (samples,) for mono, (2, samples) for stereo. Every filter, resonator and
reverb works on a RING: what rings past the end comes back in at the start. So a loop is seamless by
construction; a one-shot only needs a buffer that is long enough to fall silent.
"""
import subprocess
import zlib

import numpy as np

SR = 44100


def rng(name):
    """Random numbers fixed by a name. RandomState: its stream never changes between numpy versions."""
    return np.random.RandomState(zlib.crc32(name.encode()))


def clock(seconds):
    """The time of each sample, in seconds."""
    return np.arange(int(round(seconds * SR))) / SR


def db(x):
    return 10 ** (x / 20)


# ---- Filters: filt(x, low(800), peak(120, 4, 3), ...) ---------------------------------------

def filt(x, *stages):
    n = x.shape[-1]
    f = np.fft.rfftfreq(n, 1 / SR)
    response = np.ones(len(f), complex)
    for stage in stages:
        response *= stage(f)
    return np.fft.irfft(np.fft.rfft(x) * response, n)


def low(hz, order=2):
    return lambda f: (1 / (1 + 1j * f / hz)) ** order


def high(hz, order=2):
    return lambda f: (1j * f / hz / (1 + 1j * f / hz)) ** order


def band(hz, q):
    return lambda f: 1 / (1 + 1j * q * (f / hz - hz / np.maximum(f, 1e-3)))


def peak(hz, q, gain):
    return lambda f: 1 + (gain - 1) * band(hz, q)(f)


def pipe(metres, reflection, damping_hz):
    """A tube open at the far end: the wave comes back inverted and duller."""
    delay = 2 * metres / 343
    return lambda f: 1 / (1 + reflection * np.exp(-2j * np.pi * f * delay) / (1 + 1j * f / damping_hz))


# ---- Sources --------------------------------------------------------------------------------

def noise(r, n, slope=0.0):
    """slope in dB per octave: 0 white, -3 pink, -6 brown."""
    x = r.standard_normal(n)
    if slope:
        x = filt(x, lambda f: np.maximum(f, 20.0) ** (slope / 6.02))
    return x / x.std()


def wander(r, n, hz):
    """A slow random curve, about -1 to 1, that changes about hz times a second."""
    x = filt(r.standard_normal(n), lambda f: (f > 0) * np.exp(-(f / hz) ** 2))
    return x / np.abs(x).max()


def tone(hz, n):
    """A sine whose frequency may be an array (a sweep)."""
    return np.sin(2 * np.pi * np.cumsum(np.broadcast_to(hz, n)) / SR)


def body(r, lo, hi, count, decay, tilt=-3.0):
    """What a struck thing answers: decaying inharmonic modes. decay: seconds to -60 dB at lo."""
    t = clock(decay)
    x = np.zeros(len(t))
    for k in range(count):
        hz = lo * (hi / lo) ** ((k + r.rand()) / count)
        fade = 6.9 / decay * (hz / lo) ** 0.5
        x += (hz / lo) ** (tilt / 6.02) * r.uniform(0.4, 1) * np.exp(-fade * t) * np.sin(2 * np.pi * hz * t)
    return x / np.sqrt((x ** 2).sum())


def unit(x):
    """Scales to the same strength: the loudest 50 ms get an RMS of 1. Mix parts with this, not by peak."""
    total = np.cumsum(np.concatenate([[0], x ** 2]))
    window = min(len(x), 2205)
    return x / np.sqrt((total[window:] - total[:-window]).max() / window)


# ---- Putting together -----------------------------------------------------------------------

def put(ring, at, clip, gain=1.0):
    """Adds a clip at a time in seconds; what passes the end goes on at the start."""
    n, start = ring.shape[-1], int(round(at * SR))
    for i in range(0, clip.shape[-1], n):
        part = clip[..., i:i + n]
        a = (start + i) % n
        first = min(part.shape[-1], n - a)
        ring[..., a:a + first] += gain * part[..., :first]
        ring[..., :part.shape[-1] - first] += gain * part[..., first:]


def strike(hits, answer):
    """Lets a signal of hits ring through what it hits."""
    n = hits.shape[-1]
    folded = np.zeros(n)
    put(folded, 0, answer)
    return np.fft.irfft(np.fft.rfft(hits) * np.fft.rfft(folded), n)


def room(r, x, seconds, wet, damping_hz=5000):
    """Reverb, mono in mono out, anything else to stereo."""
    t = clock(seconds)
    out = []
    for channel in np.atleast_2d(x):
        tail = filt(r.standard_normal(len(t)) * np.exp(-6.9 * t / seconds), low(damping_hz, 1), high(150, 1))
        out.append(channel + wet * strike(channel, tail / np.sqrt((tail ** 2).sum())))
    return out[0] if x.ndim == 1 else np.array(out)


def drive(x, amount):
    """Soft distortion, at 4 times the sample rate so that it does not alias."""
    n = x.shape[-1]
    big = np.fft.irfft(np.fft.rfft(x / np.abs(x).max()), 4 * n) * 4
    return np.fft.irfft(np.fft.rfft(np.tanh(amount * big))[..., :n // 2 + 1], n) / 4 / np.tanh(amount)


# ---- Levels and files -----------------------------------------------------------------------

def loudness(x, loop):
    """ITU-R BS.1770 loudness in LUFS: the mean of a loop, the loudest 0.4 s of a one-shot."""
    def biquad(b, a):
        z = lambda f: np.exp(-2j * np.pi * f / SR)
        return lambda f: np.polyval(b[::-1], z(f)) / np.polyval(a[::-1], z(f))
    k, q, vh = np.tan(np.pi * 1681.97445 / SR), 0.70717524, 10 ** (3.99984385 / 20)
    vb, a0 = vh ** 0.49966677, 1 + k / q + k * k
    shelf = biquad([(vh + vb * k / q + k * k) / a0, 2 * (k * k - vh) / a0, (vh - vb * k / q + k * k) / a0],
                   [1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0])
    k, q = np.tan(np.pi * 38.1354709 / SR), 0.50032704
    a0 = 1 + k / q + k * k
    rumble = biquad([1, -2, 1], [1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0])
    power = (np.atleast_2d(filt(x, shelf, rumble)) ** 2).sum(0)
    if loop:
        return -0.691 + 10 * np.log10(power.mean())
    window = int(0.4 * SR)
    total = np.cumsum(np.concatenate([[0], power, np.zeros(window)]))
    return -0.691 + 10 * np.log10((total[window:] - total[:-window]).max() / window)


def level(x, lufs, loop):
    """Brings a clip to a loudness; peaks above -7 dB bend towards -1.5 dB and never pass it."""
    x, gain, miss = filt(x, high(28)), db(lufs - loudness(x, loop)), 1.0
    while abs(miss) > 0.05:
        over = np.maximum(np.abs(x * gain) - 0.45, 0)
        out = np.sign(x) * (np.minimum(np.abs(x * gain), 0.45) + 0.39 * np.tanh(over / 0.39))
        miss = lufs - loudness(out, loop)
        gain *= db(miss)
    return out


def trim(x):
    """Ends a one-shot where it has fallen below -60 dB, with a short fade."""
    x = x[..., :-2205]   # filters ring a little before the first sample, which on a ring is here
    loud = np.nonzero(np.abs(np.atleast_2d(x)).max(0) > np.abs(x).max() * 1e-3)[0]
    x = x[..., :loud[-1] + 1].copy()
    fade = min(441, x.shape[-1] // 4)
    x[..., -fade:] *= np.linspace(1, 0, fade)
    return x


PAD = 4096  # samples of a loop's own end before it and of its start after it; the game closes the loop with them


def save(path, x, loop, quality=4):
    """Writes path.ogg."""
    path.parent.mkdir(parents=True, exist_ok=True)
    pcm = np.round(np.atleast_2d(x).T * 32767).astype('<i2')
    args = []
    if loop:
        args = ['-c', f'LOOPSTART={PAD}', '-c', f'LOOPLENGTH={len(pcm)}']
        pcm = np.concatenate([pcm[-PAD:], pcm, pcm[:PAD]])
    args += ['--raw', '-C', str(pcm.shape[1]), '-R', str(SR), '-q', str(quality), '-s', '1']   # -s: else the file differs each time
    subprocess.run(['oggenc', '-Q', *args, '-o', f'{path}.ogg', '-'], input=pcm.tobytes(), check=True)
