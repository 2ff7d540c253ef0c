#!/usr/bin/python3
"""Makes the game's models, sounds, fonts and pictures, or only those whose name contains one of the words.

    art/build.py                     everything, in about two minutes
    art/build.py cars/crumb          one model
    art/build.py sounds/ui fonts     some sounds and all fonts

The results go to resources/ and are committed.  Fails when a sound has a fault, such as a click where its loop closes.
"""
import os
import subprocess
import sys
import time
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

ART = Path(__file__).resolve().parent
RESOURCES = ART.parent / 'resources'
sys.path += [str(ART / 'sounds'), str(ART / 'fonts'), str(ART / 'pictures')]


def model(script):
    command = ['blender', '-b', '--python-use-system-env', '--python-exit-code', '1', '--python', script]
    done = subprocess.run(command, env=os.environ | {'PYTHONPATH': str(ART / 'models')}, capture_output=True, text=True)
    if done.returncode: return [done.stdout + done.stderr], False
    return [line for line in done.stdout.splitlines() if line.endswith('KB')], True


def sound(name):
    import sound_files
    return sound_files.make(name, RESOURCES / 'Assets/Audio')


def font(name):
    import font_files
    return [font_files.make(name, RESOURCES / 'EngineAssets/Fonts')], True


def script(name):
    import scripts
    return [scripts.make(name, RESOURCES / 'EngineAssets/Fonts/Scripts')], True


def decal(name):
    import decals
    return [decals.make(name, RESOURCES)], True


def award(name):
    import awards
    return [awards.make(name, RESOURCES)], True


def money(name):
    import money
    return [money.make(name, RESOURCES)], True


def sign(name):
    import signs
    return [signs.make(name, RESOURCES)], True


def pattern(name):
    import patterns
    return [patterns.make(name, RESOURCES)], True


def icon(_):
    import icon
    return [icon.make(RESOURCES)], True


def everything():
    """name: what makes it, and from what; the slowest first."""
    import awards
    import decals
    import font_files
    import money as banknotes
    import patterns
    import scripts
    import signs
    import sound_files
    models = [p for p in (ART / 'models').rglob('*.py') if 'import *' in p.read_text()]  # the others are tools
    names = {f'models/{p.relative_to(ART / "models").with_suffix("")}': (model, str(p)) for p in sorted(models)}
    names |= {f'fonts/scripts/{name}': (script, name) for name in scripts.ALL}
    names |= {f'sounds/{name}': (sound, name) for name in sound_files.ALL}
    names |= {f'pictures/signs/{name}': (sign, name) for name in signs.ALL}
    names |= {f'pictures/patterns/{name}': (pattern, name) for name in patterns.ALL}
    names['pictures/icon'] = (icon, None)
    names |= {f'fonts/{name}': (font, name) for name in font_files.ALL}
    names |= {f'pictures/{name}': (decal, name) for name in decals.ALL}
    names |= {f'pictures/{name}': (award, name) for name in awards.ALL}
    return names | {f'pictures/{name}': (money, name) for name in banknotes.ALL}


def timed(name, make, source):
    started = time.time()
    lines, good = make(source)
    return name, lines, good, time.time() - started


def main(words):
    jobs = {n: job for n, job in everything().items() if not words or any(w.lower() in n.lower() for w in words)}
    if not jobs: sys.exit('nothing has such a name')
    bad = 0
    with ProcessPoolExecutor(min(4, os.cpu_count())) as pool:
        for name, lines, good, seconds in pool.map(timed, jobs, *zip(*jobs.values())):
            bad += not good
            print(f'{seconds:5.1f} s  {name}', *lines, sep='\n         ' if len(lines) > 1 else '  ')
    sys.exit(bad > 0)


if __name__ == '__main__':
    main(sys.argv[1:])
