#!/usr/bin/env python3
"""Makes every sound clip and music track of the game:  sounds.py OUTDIR [name ...]

Needs python3-numpy and vorbis-tools. effects.py has the table of all effects, music.py the scores,
instruments.py what both are played on.
"""
import os, subprocess, sys
import numpy as np
from effects import CLIPS, render
from instruments import SR
from music import SONGS, compose


def write(job):
    out, name, take = job; music = name in SONGS; y = compose(name) if music else render(name, take)
    if not music and CLIPS[name][1] == 'box': y = y.mean(0, keepdims=True)
    pcm = np.round(np.clip(y, -1, 1) * 32767).astype('<i2').T.tobytes()
    file = os.path.join(out, name + (f'_{take}' if take else '') + '.ogg')
    tags = ['-c', 'LOOPSTART=0', '-c', f'LOOPLENGTH={y.shape[1]}'] if music else []
    raw = ['-r', '-B', '16', '-C', str(len(y)), '-R', str(SR)]
    subprocess.run(['oggenc', '-Q', *raw, '-q', '4', '-s', '1', *tags, '-o', file, '-'], input=pcm, check=True)


def main():
    if len(sys.argv) < 2: sys.exit(__doc__)
    from multiprocessing import Pool
    out, only = sys.argv[1], sys.argv[2:]; os.makedirs(out, exist_ok=True)
    jobs = [(out, n, 0) for n in SONGS] + [(out, n, t) for n, c in CLIPS.items() for t in range(c[3])]
    with Pool() as pool: pool.map(write, [j for j in jobs if not only or j[1] in only], 1)


if __name__ == '__main__': main()
