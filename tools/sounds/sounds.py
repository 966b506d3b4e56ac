#!/usr/bin/env python3
"""Makes every sound clip and music track of the game:  sounds.py OUTDIR [name ...]

Needs python3-numpy and vorbis-tools. The same seeds give the same samples. From top to bottom:
tools, voices, layers, CLIPS (one table of all effects), SONGS (the scores), the sequencer, the writer.
"""
import os, subprocess, sys, zlib
import numpy as np

SR = 44100
R = np.random.default_rng(0)                       # reseeded for every clip and song, see seed()


def seed(name):
    global R
    R = np.random.default_rng(zlib.crc32(name.encode()))


# ---------------------------------------------------------------- tools
def size(d): return max(1, int(d * SR))
def secs(n): return np.arange(n) / SR
def db(x): return 10 ** (x / 20)


def hz(n):
    """'C4', 'F#3' or a midi number."""
    return 440 * 2 ** ((midi(n) - 69) / 12)


def midi(n):
    if not isinstance(n, str): return n
    return {'C': 0, 'D': 2, 'E': 4, 'F': 5, 'G': 7, 'A': 9, 'B': 11}[n[0]] + n.count('#') - n[1:].count('b') + 12 * (int(n[-1]) + 1)


def fast(n):
    """The next length that is quick to transform."""
    while True:
        m = n
        for p in (2, 3, 5):
            while m % p == 0: m //= p
        if m == 1: return n
        n += 1


def spectral(x, gain):
    """Multiplies the spectrum by gain(frequencies)."""
    n = x.shape[-1]; m = fast(n + SR // 8)
    return np.fft.irfft(np.fft.rfft(x, m) * gain(np.fft.rfftfreq(m, 1 / SR)), m)[..., :n]


def band(x, lo=None, hi=None, order=2):
    """Causal high-pass at lo and low-pass at hi."""
    def gain(f):
        g = np.ones(len(f), complex)
        if hi: g = g / (1 + 1j * f / hi) ** order
        if lo: g = g * (1j * f / lo / (1 + 1j * f / lo)) ** order
        return g
    return spectral(x, gain)


def ear(f):
    """Roughly the ear's weighting of energy, as loudness meters use it."""
    return (1 + 2.5 * (f / 1600) ** 3) / (1 + (f / 1600) ** 3) * f ** 4 / (f ** 4 + 50. ** 4)


def loudness(x, win=.2):
    """Weighted level in dB of the loudest stretch of win seconds."""
    y = np.atleast_2d(spectral(x, lambda f: ear(f) ** .5)) ** 2; n = size(win)
    s = np.cumsum(np.pad(y.mean(0), (1, n)))
    return 10 * np.log10(np.max(s[n:] - s[:-n]) / n + 1e-12)


def heard(x, win=.4):
    """Weighted energy of one stretch after the other."""
    w = size(win); z = x[:, :x.shape[1] // w * w].reshape(len(x), -1, w)
    return 2 * (abs(np.fft.rfft(z)) ** 2 * ear(np.fft.rfftfreq(w, 1 / SR))).sum(2).mean(0) / w ** 2


def path(n, *points):
    """A curve through evenly spaced points, even in pitch (for frequencies)."""
    return np.exp(np.interp(np.linspace(0, len(points) - 1, n), range(len(points)), np.log(points)))


def hump(n, peak=.5, up=2., down=2.):
    """Rises to 1 at the fraction peak, then falls to 0."""
    u = np.linspace(0, 1, n)
    return np.where(u < peak, (u / max(peak, 1e-6)) ** up, ((1 - u) / (1 - peak + 1e-9)) ** down)


def fall(n, t60, attack=.002):
    return (1 - np.exp(-secs(n) / attack * 3)) * 10 ** (-3 * secs(n) / t60)


def gate(x, a=.002, r=.01):
    """Short ramps at both ends."""
    n = x.shape[-1]; t = np.arange(n)
    return x * np.minimum(1, t / max(1, a * SR)) * np.minimum(1, (n - 1 - t) / max(1, r * SR))


def hiss(d): return R.standard_normal(size(d))


def place(out, x, at, gain=1., pan=0., loop=False):
    """Adds x (mono or stereo) to the stereo buffer out; pan -1..1; a loop wraps its tails round."""
    a = (pan + 1) * np.pi / 4; g = np.array([[np.cos(a)], [np.sin(a)]]) * 2 ** .5 * gain
    x = np.atleast_2d(x) * g; n = out.shape[1]
    if not loop:
        m = min(x.shape[1], n - at); out[:, at:at + m] += x[:, :m]; return
    at %= n; i = 0
    while i < x.shape[1]:
        m = min(n - at, x.shape[1] - i); out[:, at:at + m] += x[:, i:i + m]; i += m; at = 0


ROOMS = {'box': .22, 'room': .55, 'hall': 1.3, 'cave': 2.0}      # seconds to fall by 60 dB
_rooms = {}


def room(x, kind, wet):
    """Adds a stereo room: a few early echoes and a tail whose treble dies first."""
    if kind not in _rooms:
        t60 = ROOMS[kind]; g = np.random.default_rng(5); n = size(t60 * 1.1); y = np.zeros((2, n))
        for lo, hi, t in ((120, 900, 1.), (900, 3500, .75), (3500, 9000, .4)):
            y += band(g.standard_normal((2, n)), lo, hi, 1) * 10 ** (-3 * secs(n) / (t60 * t))
        y *= np.minimum(1, secs(n) / .012)
        for k in range(7): y[k % 2, size(.004 + .006 * k + .003 * g.random())] += 9 * .75 ** k
        _rooms[kind] = y / np.sqrt((y ** 2).sum(1, keepdims=True))
    ir = _rooms[kind]; n = x.shape[1]; m = fast(n + ir.shape[1]); x = np.pad(x, ((0, 0), (0, m - n)))
    return x + wet * np.fft.irfft(np.fft.rfft(x, m) * np.fft.rfft(ir, m), m)


# ---------------------------------------------------------------- voices: f in Hz, d in seconds, v = 0..1 how hard
def partials(d, rows):
    """Sum of dying sines; rows of (frequency, amplitude, seconds to fall by 60 dB)."""
    n = size(d); y = np.zeros(n)
    for f, a, t60 in rows:
        if f > 16000 or a == 0: continue
        m = min(n, size(t60 * 1.3)); z = np.empty(m, complex); z[0] = np.exp(2j * np.pi * R.random() * .15)
        w = np.exp((-6.908 / t60 + 2j * np.pi * f) / SR); k = 1
        while k < m: j = min(k, m - k); z[k:k + j] = z[:j] * w; w = w * w; k *= 2
        y[:m] += a * z.imag
    return y


def string(f, d=1.6, v=.8, pos=.17, t60=None, damp=1500., knock=.12):
    """Plucked string: harp, lute, bass. Each partial in two strands a hair apart, so that it breathes."""
    t60 = t60 or 5.5 * (110 / f) ** .45; rows = []
    for k in range(1, max(4, min(36, int(9500 / f)))):
        fk = f * k * (1 + 1.2e-4 * k * k) ** .5
        a = abs(np.sin(np.pi * k * pos)) / k * np.exp(-fk / (2500 + 5000 * v))
        a *= 1 + .9 * np.exp(-(np.log2(fk / 230) / .3) ** 2) + .6 * np.exp(-(np.log2(fk / 520) / .25) ** 2)
        t = t60 / (1 + (fk / damp) ** 1.2)
        rows += [(fk, a, t), (fk * 1.0009, .35 * a, t * 1.6)]
    y = partials(d, rows); y /= np.max(abs(y)); n = size(min(d, .04))
    y[:n] += knock * (.5 + v) * band(hiss(n / SR), 250, 2600)[:n] * fall(n, .02, .001)
    return gate(y, .0012, min(.08, d / 3))


MODES = {  # how solid things ring: (ratio to the root, amplitude, share of the length)
    'skin': ((1.59, .55, .7), (2.14, .45, .55), (2.65, .32, .45), (3.16, .25, .38), (3.65, .2, .3), (4.3, .15, .25), (5.4, .1, .2)),
    'wood': ((1, 1, .65), (1.52, .5, .43), (2.45, .35, .32), (3.9, .2, .21)),
    'stone': ((1, 1, 1), (1.7, .6, .75), (2.9, .3, .5)),
    'glass': ((1, 1, 1), (2.32, .7, .6), (4.25, .5, .4), (6.63, .35, .25), (9.4, .2, .15)),
    'steel': ((1, .5, 1), (1.47, .7, .9), (2.09, .8, .75), (2.56, 1, .7), (3.39, .8, .55), (4.18, .6, .5), (5.43, .5, .4), (6.9, .4, .3)),
    'toll': ((.5, .35, 1.3), (1, .8, 1), (1.19, .7, .8), (1.5, .35, .6), (2, 1, .7), (2.51, .4, .4), (2.66, .35, .4), (3.01, .45, .35),
             (4.1, .35, .25), (5.4, .2, .15))}


def modes(kind, f, d, t60=None, pair=0.):
    """A struck thing; pair: how far apart its two nearly equal rings lie, which makes it beat."""
    return partials(d, [(f * r * (1 + c), a, (t60 or d) * t) for r, a, t in MODES[kind] for c in ((0, pair) if pair else (0,))])


BARS = {  # (ratio, amplitude, share of the length) ; noise of the stick
    'marimba': (((1, 1, 1), (3.93, .22, .3), (9.3, .07, .12)), .10, .75),
    'kalimba': (((1, 1, 1), (2.0, .10, .6), (5.35, .24, .2), (8.6, .1, .12)), .3, 1.1),
    'celesta': (((1, 1, 1), (2.0, .13, .8), (4.02, .20, .45), (6.7, .05, .2)), .05, 1.5),
    'bell': (((1, 1, 1), (2.76, .5, .7), (5.4, .28, .4), (8.93, .12, .25), (.5, .15, 1.2)), .05, 2.4)}


def bar(f, d=None, v=.8, kind='marimba'):
    """Struck bars of wood and metal."""
    rows, tick, t60 = BARS[kind]; t60 *= (523 / f) ** .35; d = d or t60
    y = partials(d, [(f * r * (1 + c), a * g * v ** (.6 * i), t60 * t)
                     for i, (r, a, t) in enumerate(rows) for c, g in ((0, 1), (.0013, .3))])
    n = size(min(d, .03)); y /= np.max(abs(y))
    y[:n] += tick * (.4 + v) * band(hiss(n / SR), 500, 4500)[:n] * fall(n, .014, .0008)
    return gate(y, .0015, min(.06, d / 3))


def wave(f, amp, top=9000.):
    """One cycle whose partial k has the amplitude amp(k, its frequency)."""
    K = max(2, min(400, int(top / f))); k = np.arange(1, K + 1); s = np.zeros(2049, complex)
    s[1:K + 1] = amp(k, k * f) * np.exp(2j * np.pi * (k * k * .137))
    y = np.fft.irfft(s, 4096); y /= np.sqrt(np.mean(y ** 2))
    return np.append(y, y[0])


def turn(freq, cycle, phase=0.):
    """Reads the cycle at a moving frequency."""
    p = (phase + np.cumsum(freq) / SR) % 1 * 4096; i = p.astype(int)
    return cycle[i] + (cycle[i + 1] - cycle[i]) * (p - i)


def vibrato(n, rate, cents, delay=.25):
    t = secs(n); wob = np.interp(t, np.arange(0, t[-1] + 1, .15), R.standard_normal(len(np.arange(0, t[-1] + 1, .15))))
    return 2 ** ((cents * np.clip((t - delay) / .3, 0, 1) * np.sin(2 * np.pi * rate * t + R.uniform(0, 6)) + 2.5 * wob) / 1200)


def adsr(n, a, r, sag=.8, t=.35):
    """Soft attack, slow sag to the held level, release inside the length."""
    x = secs(n); e = np.sin(np.clip(x / a, 0, 1) * np.pi / 2) ** 2 * (sag + (1 - sag) * np.exp(-np.maximum(0, x - a) / t))
    return e * np.sin(np.clip((x[-1] - x) / r, 0, 1) * np.pi / 2) ** 2


def flute(f, d=1., v=.8):
    """Wooden flute: few partials that follow the breath, air round the note, a short chiff."""
    d += .09; n = size(d); t = secs(n); e = adsr(n, .045, .1, .86)
    fr = f * vibrato(n, 5.1, 11) * 2 ** (-35 * np.exp(-t / .018) / 1200)
    trem = 1 + .10 * np.clip((t - .25) / .4, 0, 1) * np.sin(2 * np.pi * 5.1 * t + 1)
    soft = wave(f, lambda k, q: 1 / k ** 2.3 * (1 + .4 * (k == 2)) * np.exp(-q / 5000))
    full = wave(f, lambda k, q: 1 / k ** 1.25 * (1 + .5 * (k == 2)) * np.exp(-q / 3000))
    b = np.clip(.25 + .55 * v * e * trem + .5 * np.exp(-t / .03), 0, 1)
    ph = R.random(); y = (turn(fr, soft, ph) * (1 - b) + turn(fr, full, ph) * b) * e * trem
    air = spectral(hiss(d), lambda q: np.exp(-(np.log2((q + 1) / (f * 2.2)) / .8) ** 2)); air /= air.std()
    return y + air * e * (.045 + .30 * np.exp(-t / .022))


def piper(f, d=1., v=.8):
    """A flute whose every note is started by a harp string."""
    y = flute(f, d, v); x = string(f, d, v); y[:len(x)] += .5 * x[:len(y)]
    return y


def strings(f, d=2., v=.7, attack=.16, players=5, bite=0., top=4200., release=.28):
    """A small section: each player has an own pitch, vibrato, entry and seat. Stereo."""
    d += release * .6; n = size(d); y = np.zeros((2, n))
    def tone(k, q):
        box = sum(g * np.exp(-(np.log2(q / c) / w) ** 2) for c, w, g in ((480, .35, .8), (1150, .3, .7), (2600, .35, .5)))
        return (1 + box) / k ** 1.05 / (1 + (q / (top * (.35 + .65 * v))) ** 3)
    body = wave(f, tone)
    for p in range(players):
        s = turn(f * 2 ** (R.normal(0, 5) / 1200) * vibrato(n, R.uniform(4.7, 6.1), 9, .2), body, R.random())
        s *= adsr(n, attack * R.uniform(.8, 1.25), release, .85)
        place(y, s, 0, .4, 1.5 * (p / (players - 1) - .5) if players > 1 else 0)
    if bite:
        m = min(n, size(.06)); y[:, :m] += bite * band(R.standard_normal((2, m)), 700, 5000) * fall(m, .05, .004)
    return y


def horn(f, d=1., v=.8, attack=.05):
    """Soft brass: the louder, the brighter; two players."""
    d += .08; n = size(d); t = secs(n); y = np.zeros((2, n))
    dark = wave(f, lambda k, q: np.exp(-k / 1.7) * (1 + .8 * np.exp(-(np.log2(q / 420) / .5) ** 2)))
    brig = wave(f, lambda k, q: np.exp(-k / 7.) * (1 + .9 * np.exp(-(np.log2(q / 900) / .5) ** 2)) / (1 + (q / 3800) ** 2))
    for p in (-.3, .3):
        e = adsr(n, attack * R.uniform(.9, 1.2), .11, .78, .12); b = np.clip(v * e ** 1.5, 0, 1) * .85
        fr = f * 2 ** ((R.normal(0, 4) - 60 * np.exp(-t / .02)) / 1200) * vibrato(n, R.uniform(4.6, 5.4), 6, .35); ph = R.random()
        place(y, (turn(fr, dark, ph) * (1 - b) + turn(fr, brig, ph) * b) * e, 0, .5, p)
    return y


def choir(f, d=2., v=.7, attack=.3):
    """Distant voices on 'ah'."""
    d += .3; n = size(d); y = np.zeros((2, n))
    vowel = (640, 130, 1), (1080, 150, .55), (2500, 260, .2), (3300, 300, .1)
    cyc = wave(f, lambda k, q: (.06 + sum(g * np.exp(-((q - c) / w) ** 2) for c, w, g in vowel)) / k ** .9)
    for p in range(5):
        s = turn(f * 2 ** (R.normal(0, 9) / 1200) * vibrato(n, R.uniform(4.5, 5.8), 16, .15), cyc, R.random())
        place(y, s * adsr(n, attack * R.uniform(.8, 1.3), .4, .9), 0, .4, .4 * (p - 2))
    return y


def skin(f=90., d=.6, v=.8, t60=.45, drop=.5, stick=.5, tone=1.):
    """Drums with a skin: a falling root, the odd partials of a membrane, the slap of the stick."""
    n = size(d); t = secs(n); f0 = f * R.uniform(.985, 1.015)
    y = np.sin(2 * np.pi * f0 * (t + drop * .022 * (1 - np.exp(-t / .022)))) * fall(n, t60, .002)
    y += tone * modes('skin', f0, d, t60)
    m = min(n, size(.07)); y[:m] += stick * band(hiss(m / SR), 180, 1500 + 3500 * v)[:m] * 2.2 * fall(m, .05, .0015)
    return gate(np.tanh(1.5 * y) / 1.5, .0008, .03)


def snare(v=.8, d=.32):
    n = size(d); wires = band(hiss(d), 1300, 7500, 1) * (.75 * fall(n, .22, .002) + .25 * fall(n, .07, .001))
    return gate(partials(d, [(186, .8, .16), (331, .6, .12), (462, .3, .09)]) * .6 + wires * (.5 + .5 * v), .0008, .03)


def shaker(v=.8, d=.13):
    n = size(d); return band(hiss(d), 3800, 9500) * (hump(n, .3, 2, 3) + .5 * hump(n, .12, 1, 12))


def jingle(v=.8, d=.28):
    """Tambourine: small plates that rattle twice."""
    y = .5 * partials(d, [(R.uniform(4200, 11000), R.uniform(.5, 1), R.uniform(.06, .2)) for _ in range(44)])
    y += band(hiss(d), 5000, 10000) * fall(size(d), .08, .003)
    z = y.copy(); m = size(.021); z[m:] += .55 * y[:-m]
    return gate(z, .003, .05)


def wood(f=880., v=.8, d=.14):
    """Wood block, bamboo, crate."""
    return gate(modes('wood', f, d, .14) + .5 * band(hiss(d), f * .7, f * 5) * fall(size(d), .012, .0008), .0006, .02)


def plate(d=2., t60=1.8, lo=400., hi=9000.):
    """Cymbal or gong: many partials and a wash. Stereo."""
    def side(): return partials(d, [(lo * (hi / lo) ** R.random(), R.uniform(.5, 1), t60 * R.uniform(.25, 1)) for _ in range(130)])
    y = np.array([side(), side()])
    return gate(y / y.std() * .6 + band(R.standard_normal(y.shape), lo * 2, hi) * fall(y.shape[1], t60 * .5, .004), .002, .1)


# ---------------------------------------------------------------- layers of effects
def moving(x, centre, width):
    """A band that travels; centre: curve in Hz, width in octaves."""
    W, H = 1024, 256; n = len(x); win = np.sin(np.pi * (np.arange(W) + .5) / W)
    p = np.pad(x, (W, W)); fr = np.lib.stride_tricks.sliding_window_view(p, W)[::H] * win
    c = centre[np.clip(np.arange(len(fr)) * H - W // 2, 0, n - 1)][:, None]
    q = np.fft.rfftfreq(W, 1 / SR)[None] + 1
    fr = np.fft.irfft(np.fft.rfft(fr) * np.exp(-.5 * (np.log2(q / c) / width) ** 2)) * win / 2
    y = np.zeros(len(p) + W)
    for i, z in enumerate(fr): y[i * H:i * H + W] += z
    return y[W:W + n]


def air(d, *freqs, peak=.5, width=.55, up=2., down=2., turns=0.):
    """Whoosh: wind through a moving band, a little different on each side. turns: circles it flies."""
    n = size(d); common = hiss(d); y = []
    for side in (0, 1):
        x = moving(common * .7 + hiss(d) * .7, path(n, *freqs), width)
        y.append(x * hump(n, peak, up, down) * (1 + .6 * np.sin(2 * np.pi * turns * np.linspace(0, 1, n) + np.pi * side) * (turns > 0)))
    return gate(np.array(y), .004, .02)


def scatter(d, count, grain, early=1., wide=.8):
    """count grains at random moments; early > 1 crowds them to the start; grain(u) with u = 0..1 in time."""
    y = np.zeros((2, size(d + .6)))
    for u in np.sort(R.random(count) ** early): place(y, grain(u), size(u * d), R.uniform(.35, 1), R.uniform(-wide, wide))
    return y


def spark(lo=1500, hi=6500):
    """One crackle of a fire."""
    d = R.uniform(.004, .02); f = R.uniform(lo, hi)
    return gate(band(hiss(d), f * .6, f * 1.5) * fall(size(d), d, .0004), .0003, .001)


def fire(d, rate=70, peak=.15):
    """Flames: a fluttering roar and sparks."""
    n = size(d); t = np.arange(0, d + .1, .035); flut = np.interp(secs(n), t, .55 + .45 * R.random(len(t)))
    roar = moving(hiss(d), path(n, 500, 1100, 600, 380), .9) * hump(n, peak, .7, 1.6) * flut
    y = scatter(d * .85, int(rate * d), lambda u: spark() * (1 - .6 * u), 1.2)[:, :n]
    return gate(np.array([roar, np.roll(roar, 300)]) / roar.std() * .5 + y / (y.std() + 1e-9) * .35, .003, .08)


def rubble(d, count=45, lo=250, hi=1600, early=1.8):
    """Stones that tumble and come to rest."""
    def stone(u):
        f = lo * (hi / lo) ** R.random(); e = R.uniform(.02, .05)
        y = modes('stone', f, e, .04) + .7 * band(hiss(e), f, f * 4) * fall(size(e), .02, .0005)
        return gate(y, .0005, .004) * (1 - .7 * u)
    return scatter(d, count, stone, early)


def bubble(f, d=.09, rise=1.9):
    """A drop or bubble: a short tone that climbs as it closes."""
    n = size(d); p = np.cumsum(path(n, f, f * 1.15, f * rise)) / SR
    return gate((np.sin(2 * np.pi * p) + .15 * np.sin(4 * np.pi * p)) * fall(n, d * 1.1, .003), .002, .01)


def arrow(u): return air(R.uniform(.16, .26), R.uniform(4200, 6200), R.uniform(1800, 2600), peak=.8, width=.28)[0] * (1 - .4 * u)
def lands(u): return .8 * skin(R.uniform(170, 290), .1, .8, .08, .6) + wood(R.uniform(500, 900), d=.1)
def wing(u): return air(.06, 500 + 500 * R.random(), 1300, peak=.35, width=.6)[0] * np.sin(np.pi * min(1, .25 + u))


def glass(f, d=.5):
    """Ice and crystal."""
    return gate(modes('glass', f, d), .0006, .03)


def steel(f, d=.9, ring=1.):
    """Blades and shields: stiff bars, beating pairs."""
    y = modes('steel', f, d, d * ring, .004); m = min(len(y), size(.03))
    y[:m] += 2 * band(hiss(m / SR), 1800, 9000)[:m] * fall(m, .02, .0008)
    return gate(y, .0008, .05)


def toll(f, d=2.2):
    """Cast bell with its minor third."""
    return gate(modes('toll', f, d, d, .0022) + .5 * band(hiss(d), 900, 5000) * fall(size(d), .03, .001), .001, .2)


def burst(f=95., d=.8):
    """Explosion: a saturated drum, a wall of noise that darkens."""
    n = size(d); y = skin(f, d, .9, .4, 1.4, .9)
    x = moving(hiss(d), path(n, 2600, 900, 420, 260), 1.1) * fall(n, d * .9, .003)
    return np.tanh(1.8 * (y + x / np.max(abs(x)) * 1.1))


def run(notes, step, voice, curve=1., spread=.5, **kw):
    """Notes one after the other; a note of several 'C5+E5' is struck together."""
    notes = notes.split(); y = np.zeros((2, size(step * len(notes) + 3.5)))
    for i, c in enumerate(notes):
        for j, m in enumerate(c.split('+')):
            place(y, voice(hz(m), **kw), size(step * i ** curve + .007 * j), (.8 + .2 * i / len(notes)), spread * ((i + j) % 3 - 1))
    return y


def chord(notes, voice, d, **kw):
    parts = [np.atleast_2d(voice(hz(m), d, **kw)) for m in notes.split()]
    y = np.zeros((2, max(p.shape[1] for p in parts)))
    for i, p in enumerate(parts): place(y, p, 0, 1, .3 * (i % 3 - 1))
    return y


def back(x): return x[..., ::-1]                   # reversed: swells


# ---------------------------------------------------------------- the table of effects
# name: (loudness dB, room, wet, takes, layers). A layer is (time, dB, sound, pan): every sound is first brought to
# the same loudness, so the dB say what is heard in front. takes > 1 writes further versions name_1, name_2, ...
# Times: heroes' effects come 0.55 s after a cast that starts the sound, at once where the event starts it.
CLIPS = {
    # --- buttons, messages
    'button_click': (-25, 'box', .12, 4, lambda: [
        (0, 0, wood(760, d=.07)), (.004, -3, bar(hz('G5'), .16)), (.034, -4, bar(hz('C6'), .2, .6))]),
    'start_click': (-19, 'room', .22, 1, lambda: [
        (0, -4, wood(620)), (0, -3, skin(150, .3, .7, .2)), (.02, 0, run('C4 G4 C5 E5 G5', .035, string, d=1.1)),
        (.05, -9, air(.55, 900, 3800, 6000, peak=.6)), (.2, -8, run('C6+G6', .05, bar, kind='celesta', d=.9))]),
    'game_start': (-17, 'hall', .25, 1, lambda: [
        (0, -8, scatter(.42, 12, lambda u: snare(.4 + .5 * u) * (.3 + .7 * u), .8, .2)), (.45, -2, skin(98, .7, 1, .5)),
        (0, -4, horn(hz('G4'), .18, .7)), (.22, -4, horn(hz('G4'), .12, .7)), (.45, 0, chord('C4 G4 C5', horn, .95, v=.95)),
        (.45, -9, plate(1.4, 1.2, 700)), (.45, -7, chord('C4 E4 G4', string, 1.3))]),
    'notice': (-22, 'room', .2, 1, lambda: [
        (0, 0, bar(hz('G5'), .5, .6)), (.1, -1, bar(hz('E5'), .7, .6)), (0, -9, string(hz('C4'), .7, .5)),
        (0, -14, air(.2, 1500, 3500))]),
    'reward_notice': (-18, 'room', .28, 1, lambda: [
        (0, -1, run('C5 E5 G5 C6', .07, string, d=1.)), (.05, -4, run('E6 G6 C7 E7', .075, bar, kind='celesta', d=1.2)),
        (.28, -6, chord('C4 G4 E5', string, 1.4)),
        (.2, -13, scatter(.7, 16, lambda u: glass(R.choice([2093, 2637, 3136, 4186]), .25), 1.3)), (.0, -8, skin(170, .2, .5, .15))]),
    'ui_item_get': (-21, 'room', .2, 4, lambda: [
        (0, -7, air(.16, 900, 2600, peak=.7)), (.05, -3, wood(520, d=.09)), (.06, 0, string(hz('G4'), .6)),
        (.12, -2, bar(hz('C6'), .5, .6, 'kalimba')), (.12, -9, bar(hz('G6'), .5, .5, 'celesta'))]),
    'ui_lvup': (-17, 'room', .28, 1, lambda: [
        (0, -2, run('C4 E4 G4 C5 E5 G5', .045, string, d=1.)), (.27, 0, chord('C4 G4 C5 E5', horn, .55, v=.75)),
        (.27, -6, skin(130, .4, .8, .25)), (.3, -6, run('C6 G6 C7', .06, bar, kind='celesta', d=1.2)),
        (0, -11, air(.35, 700, 4200, peak=.9, up=3))]),
    'ui_awaken': (-16, 'hall', .32, 1, lambda: [
        (0, -6, back(plate(.9, .8, 600))), (0, -5, chord('A3 E4 A4 C5', strings, .8, attack=.5)),
        (.1, -9, air(.8, 400, 1500, 5000, peak=.95, up=3, turns=2)), (.85, -2, skin(105, .8, 1, .5)),
        (.85, 0, chord('C4 G4 C5 E5', strings, 1.3, v=.9, attack=.05)), (.85, -4, chord('C5 E5 G5', choir, 1.3, attack=.1)),
        (.87, -3, run('C5 G5 C6 E6 G6 C7', .06, bar, kind='bell', d=1.5)), (.85, -10, plate(1.8, 1.5, 900))]),
    'ui_summon_hero_normal': (-17, 'hall', .28, 1, lambda: [
        (0, -5, air(.75, 350, 900, 3200, peak=.92, up=2.5, turns=2.5)), (0, -6, run('A3 C4 E4 A4 C5 E5 A5', .09, string, .9, d=1.)),
        (.66, -2, skin(115, .5, .9, .35)), (.68, 0, chord('F4 A4 C5', string, 1.5)),
        (.68, -6, chord('F4 C5', strings, .7, attack=.06)), (.72, -6, run('A5 C6 F6', .07, bar, kind='celesta', d=1.2))]),
    'ui_summon_hero_premium': (-15.5, 'hall', .34, 1, lambda: [
        (0, -5, chord('A3 E4', choir, 1.1, attack=.7)), (0, -6, back(plate(1.25, 1.1, 500))),
        (0, -7, air(1.25, 300, 800, 4500, peak=.95, up=2.5, turns=4)),
        (.1, -6, run('A3 C4 E4 A4 C5 E5 A5 C6 E6 A6', .105, string, .95, d=1.)), (1.25, -1, skin(92, .9, 1, .55)),
        (1.25, 0, chord('C4 G4 C5 E5 G5', horn, 1.3, v=.9)), (1.25, -4, chord('C5 E5 G5 C6', choir, 1.4, attack=.08)),
        (1.28, -4, run('G5 C6 E6 G6 C7 E7', .07, bar, kind='bell', d=1.7)), (1.25, -9, plate(2., 1.7, 800)),
        (1.4, -14, scatter(1.1, 30, lambda u: glass(R.choice([2093, 2637, 3136, 4186]), .3), 1.2))]),
    # --- end of a battle
    'ui_battle_win': (-15, 'hall', .28, 1, lambda: [
        (0, -1, chord('C4 G4', horn, .16, v=.85)), (.2, -1, chord('C4 G4', horn, .1, v=.85)),
        (.34, -1, chord('E4 C5', horn, .28, v=.9)), (.7, -1, chord('F4 A4', horn, .26, v=.85)),
        (1.02, -1, chord('G4 B4 D5', horn, .3, v=.9)), (1.4, 1, chord('C4 G4 C5 E5', horn, 1.5, v=1.)),
        (1.4, -4, chord('C4 E4 G4 C5 G5', strings, 1.6, attack=.06)), (0, -6, skin(131, .3, .8, .2)),
        (.34, -5, skin(131, .4, .9, .3)), (.7, -6, skin(175, .3, .8, .25)), (1.02, -6, skin(196, .3, .8, .25)),
        (1.16, -10, scatter(.22, 9, lambda u: snare(.5) * (.4 + .6 * u), 1, .2)), (1.4, -2, skin(98, .9, 1, .6)),
        (1.4, -9, plate(2., 1.8, 700)), (1.45, -6, run('C5 E5 G5 C6 E6 G6 C7', .06, string, d=1.2)),
        (1.9, -9, run('E6 G6 C7', .08, bar, kind='celesta', d=1.2))]),
    'ui_battle_win_star1': (-18, 'room', .3, 1, lambda: [
        (0, -5, air(.12, 1200, 5000, peak=.9)), (.08, -4, skin(160, .3, .9, .2)),
        (.08, 0, run('C6+G5', .05, bar, kind='bell', d=1.1)), (.08, -4, chord('C4 G4', string, .9)),
        (.1, -13, scatter(.4, 9, lambda u: glass(R.choice([2093, 3136, 4186]), .2)))]),
    'ui_battle_win_star2': (-17.5, 'room', .3, 1, lambda: [
        (0, -5, air(.12, 1300, 5500, peak=.9)), (.08, -4, skin(175, .3, .9, .2)),
        (.08, 0, run('E6+C6+G5', .05, bar, kind='bell', d=1.2)), (.08, -4, chord('C4 G4 E5', string, .9)),
        (.1, -12, scatter(.5, 14, lambda u: glass(R.choice([2637, 3136, 4186]), .22)))]),
    'ui_battle_win_star3': (-16.5, 'hall', .3, 1, lambda: [
        (0, -5, air(.12, 1400, 6000, peak=.9)), (.08, -3, skin(131, .5, 1, .3)),
        (.08, 0, run('G6+E6+C6+G5', .05, bar, kind='bell', d=1.6)), (.08, -4, chord('C4 G4 C5 E5', string, 1.3)),
        (.08, -6, chord('C4 G4 C5', horn, .7, v=.8)), (.14, -7, run('C6 E6 G6 C7', .06, bar, kind='celesta', d=1.2)),
        (.1, -12, scatter(.9, 26, lambda u: glass(R.choice([2637, 3136, 4186]), .25)))]),
    'ui_battle_lose': (-17, 'hall', .32, 1, lambda: [
        (0, 0, horn(hz('A4'), .5, .55)), (.55, 0, horn(hz('F4'), .5, .5)), (1.1, 0, horn(hz('D4'), .45, .5)),
        (1.65, 0, horn(hz('E4'), 1.3, .45)), (0, -5, chord('D4 F4', strings, 1., attack=.1)),
        (1.1, -5, chord('A3 D4', strings, .5, attack=.1)), (1.65, -4, chord('A3 C4', strings, 1.4, attack=.12)),
        (0, -5, skin(110, .8, .5, .5)), (1.1, -7, skin(110, .8, .4, .5)), (1.65, -4, skin(98, 1., .6, .6)),
        (1.7, -9, run('A4 E4 C4 A3', .16, string, d=1.4))]),
    # --- the great bow
    'hit': (-25, 'box', .1, 4, lambda: [
        (0, 0, skin(R.uniform(135, 165), .16, .8, .1, .7)), (0, -5, wood(R.uniform(420, 560), d=.07)),
        (0, -9, band(hiss(.06), 900, 3800) * fall(size(.06), .045))]),
    'coin': (-23, 'room', .12, 4, lambda: [
        (0, -3, bar(hz('E6'), .3, .6, 'celesta')), (.055, 0, bar(hz('B6'), .45, .6, 'celesta')), (0, -14, steel(3100, .12))]),
    'bow_shoot': (-21, 'box', .14, 4, lambda: [
        (0, 0, string(hz('G3') * R.uniform(.97, 1.03), .3, 1, .08, .35, 2600)), (0, -1, skin(165, .22, 1, .14, 1.2, .6)),
        (0, -6, wood(430, d=.08)), (.012, -3, air(.3, 5200, 2300, 1200, peak=.12, width=.6, up=1, down=2.5))]),
    # --- heroes
    'Ahelaza': (-16, 'hall', .25, 1, lambda: [  # shield wave over the whole field
        (0, -7, back(steel(392, .5))), (0, -7, chord('C4 G4', horn, .5, v=.4, attack=.35)), (.53, 0, steel(262, 1.3)),
        (.53, -1, skin(120, .5, 1, .3)), (.55, -3, air(1., 700, 2600, 900, peak=.18, width=.8, up=1)),
        (.55, -4, chord('C4 G4 C5', horn, .6, v=.85)), (.6, -10, plate(1.2, 1., 1200))]),
    'Buro': (-16, 'hall', .25, 1, lambda: [  # bell that weakens everyone
        (.05, -8, air(.5, 300, 1500, 700, peak=.85)), (.3, -14, wood(330)), (.54, 0, toll(hz('A3'), 2.)),
        (.54, -4, skin(110, .5, 1, .3)), (.75, -9, chord('A4 E4', strings, .5, attack=.1)),
        (1.05, -9, chord('F4 C4', strings, .6, attack=.1)), (.6, -12, air(.9, 2200, 900, 350, peak=.1, up=1, turns=3))]),
    'Chin': (-17, 'room', .2, 1, lambda: [  # bamboo totem planted at once
        (0, -5, air(.14, 700, 2400, peak=.6)), (.03, -1, wood(hz('E5') * .98)), (.11, -1, wood(hz('G5') * .98)),
        (.19, 0, wood(hz('C5') * .98, d=.2)), (.2, 0, skin(140, .4, .8, .22, .8)), (.2, -4, run('C4 E4 G4', .05, bar, d=.8)),
        (.22, -8, scatter(.45, 40, lambda u: spark(2500, 7000) * (1 - .7 * u), 1.5)), (.25, -8, rubble(.25, 10))]),
    'Fara': (-18, 'room', .22, 4, lambda: [  # one fire ball of the storm: falls, bursts
        (0, -7, air(.33, 3200, 1700, 800, peak=.85, up=1.5)), (.3, 0, burst(115, .7)), (.31, -4, fire(.9, 90, .05)),
        (.3, -10, string(hz('A3'), .4, 1))]),
    'Felinn': (-18, 'room', .2, 1, lambda: [  # thorn ring thrown with a vine whip
        (0, -4, air(.2, 700, 2200, 5200, peak=.9, up=2.5)), (.17, -1, wood(1650, d=.06)), (.17, -5, spark(2500, 4000)),
        (.19, -3, air(.6, 2600, 3600, 2400, peak=.15, width=.3, up=1, turns=7)), (.17, 0, run('E4 A4 C5 E5', .05, string, d=.7)),
        (.2, -10, scatter(.4, 20, lambda u: spark(3000, 7000) * (1 - u), 1.4))]),
    'Frank': (-16, 'room', .25, 1, lambda: [  # leaps, lands on burning fists
        (0, -5, skin(190, .2, .6, .12)), (.02, -4, air(.5, 500, 1900, 650, peak=.45)), (.55, 0, burst(105, .8)),
        (.55, -2, skin(150, .4, 1, .25)), (.57, -5, fire(1.1, 80, .05)), (.58, -7, rubble(.6, 30)),
        (.55, -9, chord('A3 E4', horn, .3, v=1.))]),
    'Helena': (-17, 'hall', .32, 1, lambda: [  # ward of water on the castle
        (0, -1, run('C4 E4 G4 A4 C5 E5 G5 A5 C6', .058, string, d=1.3)),
        (.05, -8, scatter(.6, 14, lambda u: bubble(500 + 900 * u, .08), 1.)),
        (.54, 0, chord('C4 G4 C5 E5', strings, 1.1, attack=.12)), (.54, -5, chord('G5 C6', choir, 1., attack=.15)),
        (.54, -4, run('C6 E6 G6', .08, bar, kind='bell', d=1.5)), (.5, -9, air(1.1, 900, 2600, 1300, peak=.2, turns=3)),
        (.54, -8, skin(130, .5, .6, .3))]),
    'Kado': (-19, 'box', .2, 4, lambda: [  # one of twenty flash strikes
        (0, 0, air(.17, 1800, 6500, 3000, peak=.4, width=.5)), (.05, -3, steel(R.choice([880, 988, 1047]), .4, .8)),
        (.06, -5, skin(210, .15, .9, .09)), (.05, -9, air(.25, 5500, 8000, peak=.1, up=1))]),
    'Kai': (-15.5, 'cave', .22, 1, lambda: [  # thirty bolts within half a second
        (0, 0, scatter(.5, 16, lambda u: burst(R.uniform(130, 240), R.uniform(.08, .2)) * (1 - .3 * u), 1.1, .9)),
        (0, -3, scatter(.55, 140, lambda u: spark(1500, 8000), 1.2, 1)),
        (.03, -3, air(1.7, 900, 500, 330, 260, peak=.12, width=.9, up=.7, down=1.6)), (.35, -4, skin(95, 1., 1, .7)),
        (0, -10, chord('A4 E5', strings, .5, attack=.02, bite=.5))]),
    'Kana': (-17, 'room', .25, 1, lambda: [  # sixty-one arrows rain for two seconds
        (0, -4, run('A3 E4 A4', .03, string, d=.5)), (0, -6, air(.5, 1200, 4200, 5200, peak=.4)),
        (.25, -1, scatter(2., 40, arrow)),
        (.45, 0, scatter(2., 44, lands)),
        (.1, -9, run('E5 C5 A4 G4 E5 C5 A4 G4 E4', .23, string, d=.9))]),
    'Kazumi_move': (-18, 'room', .22, 1, lambda: [  # dash of one second
        (0, -3, skin(230, .15, .8, .09)), (0, 0, air(.95, 600, 3200, 4200, 1200, peak=.35, width=.5)),
        (.1, -6, air(.8, 4500, 7000, 3000, peak=.5, width=.4, turns=3)), (.05, -7, run('E5 A5 B5 E6', .11, string, d=.7, pos=.08))]),
    'Kazumi': (-16.5, 'hall', .24, 1, lambda: [  # one long cut, petals
        (0, 0, air(.34, 900, 6000, 2400, peak=.4, width=.55)), (.1, -1, steel(784, 1.1)), (.11, -4, skin(150, .35, 1, .2)),
        (.1, -2, chord('A3 E4 B4', string, 1.2, pos=.08, v=1.)), (.25, -7, run('B5 A5 E5 C5', .12, string, d=.8, pos=.08)),
        (.2, -12, scatter(.9, 22, lambda u: glass(R.choice([2637, 3520, 3951]), .2), 1.))]),
    'Luci': (-17, 'hall', .25, 1, lambda: [  # turns into bats
        (0, -3, scatter(1.15, 60, wing, .9, 1)),
        (.05, -11, scatter(1., 16, lambda u: bubble(R.uniform(2600, 3900), .04, 1.25), 1., 1)),
        (0, -2, chord('A3 C4 E4', strings, .9, attack=.3)), (0, -7, chord('A4 E5', choir, .8, attack=.25)),
        (0, -4, air(1.3, 400, 1100, 2300, peak=.6, turns=3)), (0, -5, skin(120, .5, .6, .35))]),
    'Oro': (-15.5, 'hall', .22, 1, lambda: [  # hammer, quake over the field
        (.05, -7, air(.48, 350, 1300, 700, peak=.9, up=3)), (.2, -10, chord('A3 E4', horn, .3, v=.6)), (.55, 0, burst(100, .9)),
        (.55, -1, skin(135, .6, 1, .35)), (.55, -4, steel(330, .5, .5)), (.6, -2, rubble(1.2, 75)),
        (.65, -5, air(1.1, 500, 330, 260, peak=.1, width=.7, up=1)), (.9, -7, skin(110, .5, .6, .3))]),
    'RovaSkill_Move': (-17.5, 'hall', .3, 1, lambda: [  # glides out while the screen darkens
        (0, 0, air(1., 700, 2600, 1500, 3800, peak=.6, width=.5, turns=2)), (0, -4, chord('A3 E4 C5', strings, .8, attack=.3)),
        (.05, -4, run('A4 B4 C5 E5 A5 C6', .1, string, d=.8, pos=.1)), (0, -9, back(plate(1., .9, 900))),
        (0, -6, fire(1.1, 40, .6))]),
    'RovaSkill_1': (-18, 'room', .2, 4, lambda: [  # fan strike
        (0, 0, air(.2, 900, 4600, 2100, peak=.45)), (.05, -3, scatter(.05, 7, lambda u: wood(R.uniform(1100, 1900), d=.05), 1, .3)),
        (.08, -3, fire(.5, 80, .08)), (.08, -4, skin(185, .2, .9, .12)), (.08, -9, string(hz('E4'), .4, 1))]),
    'RovaSkill_2': (-16, 'hall', .25, 1, lambda: [  # fan storm, the fourth strike
        (0, -3, air(.55, 600, 3800, 2400, peak=.5, turns=3)), (.16, 0, burst(110, .8)), (.17, -3, fire(1.2, 100, .08)),
        (.16, -4, toll(hz('A3'), 1.3)), (.16, -6, chord('A3 E4 A4', horn, .4, v=1.)), (.2, -9, plate(1.4, 1.2, 600))]),
    'Semu': (-19, 'room', .24, 4, lambda: [  # ice strikes an enemy
        (0, 0, scatter(.09, 8, lambda u: glass(R.uniform(1300, 3800), .28), 1.3, .6)),
        (0, -3, scatter(.16, 26, lambda u: spark(2500, 8000), 1.5)), (0, -3, skin(240, .16, .9, .09)),
        (.01, -6, bar(hz(R.choice(['E6', 'G6', 'A6'])), .5, .7, 'bell'))]),
    'Taz': (-17, 'room', .22, 1, lambda: [  # a snake breaks out of the sand
        (0, -2, skin(125, .4, .9, .25)), (.16, -5, skin(190, .25, .8, .14)),
        (0, 0, air(1.1, 1500, 3800, 2600, 4600, peak=.25, width=.7, up=1, turns=4)),
        (.1, -4, scatter(.75, 150, lambda u: spark(3000, 8000), 1., .7)), (.03, -4, rubble(.5, 30, 300, 1400)),
        (.2, -7, run('A4 C5 B4 A4', .09, flute, d=.1)), (.24, -6, skin(150, .35, 1, .2))]),
    'Tifani': (-17, 'room', .2, 1, lambda: [  # six kegs, fuses lit
        *[(.03 + .085 * i, -1 - (i % 2), wood(250 + 40 * (i * 5 % 6), d=.16), .7 * (i * 5 % 6) / 2.5 - .7) for i in range(6)],
        *[(.03 + .085 * i, -3, skin(165 + 12 * (i * 5 % 6), .2, .8, .12), .7 * (i * 5 % 6) / 2.5 - .7) for i in range(6)],
        (.5, -5, scatter(.9, 130, lambda u: spark(3000, 9000), .9, .6)), (.5, -9, air(.95, 5200, 6800, peak=.3, width=.5)),
        (.53, -4, run('G4 C5 E5', .07, string, d=.7))]),
    'Tunka': (-16, 'hall', .22, 1, lambda: [  # war drum, rings over the ground
        (0, -4, skin(165, .3, .8, .2), -.3), (.12, -3, skin(165, .3, .9, .2), .3), (.25, 0, skin(118, .9, 1, .5, .9)),
        (.25, -5, burst(125, .5)), (.27, -5, air(.9, 900, 500, 320, peak=.1, width=.7, up=1)), (.28, -6, rubble(.5, 26)),
        (.25, -8, chord('A3 E4', horn, .35, v=.9)), (.6, -9, skin(118, .6, .5, .4))]),
    'Manas': (-17, 'hall', .25, 1, lambda: [  # conch and whirlwinds (the game plays none yet)
        (0, -2, chord('A3 E4', horn, .8, v=.45, attack=.18)),
        (.3, 0, air(1.7, 500, 1400, 900, 1700, 700, peak=.4, width=.35, turns=6)),
        (.3, -4, air(1.7, 1500, 3200, 2200, 3600, 1500, peak=.4, width=.3, turns=9)),
        (.5, -9, scatter(1.1, 50, lambda u: spark(1500, 5000), 1.))]),
    'Tina': (-18, 'room', .25, 1, lambda: [  # a bed of flowers opens (none yet)
        (0, -5, air(.3, 500, 2000, peak=.7)),
        *[(.06 + .07 * i, -2, bubble(420 * 1.12 ** i, .07, 1.6), .8 * (i % 3 - 1)) for i in range(7)],
        (.06, 0, run('C5 E5 G5 A5 C6 E6', .075, bar, kind='kalimba', d=.9)),
        (.1, -7, scatter(.6, 50, lambda u: spark(2500, 6500) * .7, 1.)), (.5, -6, chord('C4 G4 E5', string, 1.))]),
    'Gluto': (-16.5, 'room', .22, 1, lambda: [  # slams the ladle (none yet)
        (0, -5, air(.26, 500, 1800, peak=.9, up=2)), (.25, 0, skin(130, .5, 1, .28, 1.)), (.25, -1, steel(440, .8, .8)),
        (.26, -4, scatter(.35, 16, lambda u: bubble(R.uniform(260, 700), .07, 1.7), 1.5)), (.27, -6, rubble(.35, 18)),
        (.42, -9, steel(523, .4, .6))]),
    'Katti': (-18, 'room', .28, 1, lambda: [  # bubbles (none yet)
        (0, -6, air(.35, 900, 3000, peak=.6, turns=1)),
        (.05, 0, scatter(.8, 34, lambda u: bubble(350 * 3.2 ** (u * .7 + .3 * R.random()), R.uniform(.05, .11)), .9)),
        (.1, -4, run('G5 A5 C6 E6 G6', .1, bar, kind='celesta', d=.9)), (.15, -7, chord('C4 G4', string, 1.)),
        (.9, -6, scatter(.2, 6, lambda u: wood(R.uniform(1500, 2600), d=.04)))]),
}


def lighten(x, most=.24):
    """Lowers what lies under 200 Hz until it holds at most that share of the energy (small speakers)."""
    for _ in range(6):
        p = np.abs(np.fft.rfft(x)) ** 2; f = np.fft.rfftfreq(x.shape[1], 1 / SR); low = p[:, f < 200].sum() / p.sum()
        if low <= most: break
        g = max(.5, (most * (1 - low) / (low * (1 - most))) ** .5 * .97)
        x = spectral(x, lambda q: g + (1 - g) / (1 + (200 / (q + 1)) ** 6))
    return x


def render(name, take=0):
    level, where, wet, takes, layers = CLIPS[name]; seed(f'{name}{take or ""}')
    layers = layers(); y = np.zeros((2, max(size(l[0]) + l[2].shape[-1] for l in layers) + 999))
    for at, gain, x, *pan in layers: place(y, x, size(at + .003), db(gain - loudness(x, .06)), *pan)
    if take:                                        # other takes also differ a little in pitch
        k = (1, .975, 1.025, .988)[take] ** (.12 if name[0].islower() and name != 'bow_shoot' else 1)   # tuned ones hardly
        i = np.arange(0, y.shape[1] - 1, k); y = np.array([np.interp(i, range(y.shape[1]), c) for c in y])
    y = np.tanh(y / np.max(abs(y)) * 1.25)          # the layers glue together
    y = lighten(band(room(y, where, wet), 45, 15000, 1))
    end = np.nonzero(np.max(abs(y), 0) > db(-54) * np.max(abs(y)))[0][-1] + 1
    y = y[:, :end]; y = gate(y, .0005, min(.25, end / SR * .3)); y -= y.mean(1, keepdims=True) * hump(end, .5, 1, 1) * 2
    for _ in range(4):                              # loudness first, then a soft ceiling at -3 dB
        y = soft(y * db(level - loudness(y)), db(-3))
    return y


def soft(x, top):
    """Leaves what is under 60 % of top alone and bends the rest below it."""
    return np.where(abs(x) > top * .6, np.sign(x) * top * (.6 + .4 * np.tanh((abs(x) / top - .6) / .4)), x)


# ---------------------------------------------------------------- music
VOICES = {  # name: (voice of frequency, seconds, strength), low cut
    'flute': (piper, 250),
    'horn': (lambda f, d, v: horn(f, d, v), 160),
    'brass': (lambda f, d, v: horn(f, d, v, .035) + .45 * horn(f / 2, d, v, .04), 160),
    'strings': (lambda f, d, v: strings(f, d, v * .7, .22), 190),
    'violins': (lambda f, d, v: strings(f, d, v, .07, 6, .08), 220),
    'cello': (lambda f, d, v: strings(f, d, v * .8, .09, 3, .05, 3000), 110),
    'chug': (lambda f, d, v: strings(f, .07, v, .012, 4, .5, 3600, .09), 110),
    'choir': (choir, 200),
    'harp': (lambda f, d, v: string(f, 1.7, v), 130),
    'guitar': (lambda f, d, v: string(f, 1.3, v, .2, None, 1700, .2), 120),
    'lute': (lambda f, d, v: string(f, .5, v, .11, 1.2, 1900, .2), 150),
    'bass': (lambda f, d, v: string(f, d + .1, v, .3, 3., 900, .18), 45),
    'kalimba': (lambda f, d, v: bar(f, None, v, 'kalimba'), 200),
    'celesta': (lambda f, d, v: bar(f, None, v, 'celesta'), 300),
    'drums': (None, 0)}

DRUMS = {  # letter: drum; a capital letter strikes harder
    'k': lambda v: skin(88, .7, v, .42, .5, .5), 'f': lambda v: skin(112, .5, .7 * v, .3, .3, .4, .8),
    't': lambda v: skin(132, .45, v, .28), 'h': lambda v: skin(176, .4, v, .22), 's': snare, 'x': shaker, 'j': jingle,
    'w': lambda v: wood(740, v), 'c': lambda v: plate(2.4, 2.2, 700).mean(0), 'b': lambda v: back(plate(1.3, 1.1, 600)).mean(0)}

# A part is written bar by bar: 'C5 - . E5' = note, held, rest, note, spread evenly over the bar; '*8' = eight silent
# bars. Or it is a plan of one letter per bar and the patterns behind the letters, where digits are the chord's notes
# counted upwards from `low`, and r f o n the bass: root, fifth, octave, step towards the next root.
# Tracks: voice, dB, pan, share of the room, part, low.
SONGS = {
    'bgm_menu': dict(   # warm: a slow round dance, the castle's tune (its first bar returns in the battle)
        bpm=98, beats=3, room=('hall', .30), loud=-21, air=6,
        chords='C G/B Am Em F C/E Dm7 G | C G/B Am F C/G G7 C C | F G Em Am F C/E Dm7 G | C G/B Am F Dm7 G7 C G',
        tracks=[
            ('flute', 0, .08, .9, """C5 - - D5 G5 - | - - F5 - D5 - | E5 - - D5 C5 - | B4 - - - G4 - | A4 - - B4 C5 - |
                - - D5 - E5 - | F5 - - E5 D5 - | - - - - . . |
                C5 - - D5 G5 - | - - A5 - B5 - | C6 - - B5 A5 - | - - G5 - F5 - | E5 - - F5 G5 - | F5 - - E5 D5 - | C5 - - - - - |
                - - - . . . | *8 |
                C5 - - D5 G5 - | - - F5 - D5 - | E5 - - D5 C5 - | A4 - - B4 C5 - | D5 - - E5 F5 - | - - E5 - D5 - | C5 - - - - . |
                . . . G4 A4 B4 """),
            ('violins', 0, -.1, .8, """*16 | A5 - - - G5 F5 | G5 - - - D5 - | G5 - - - F5 E5 | E5 - - - C5 - | F5 - - - E5 D5 |
                E5 - - - C5 - | D5 - - E5 F5 - | G5 - - - - - | *8"""),
            ('cello', -7, .25, .6, """*8 | E4 - - - - - | D4 - - - - - | C4 - - - E4 - | F4 - - - C4 - | C4 - - - E4 - |
                D4 - - - F4 - | E4 - - - G4 - | E4 - - - . . |
                C4 - - - F4 - | B3 - - - G4 - | B3 - - - - - | C4 - - - E4 - | A3 - - - C4 - | G3 - - - C4 - | F4 - - - D4 - |
                B3 - - - D4 - | *8"""),
            ('guitar', -6, -.35, .5, ('aaab aaab abab abac abab abac aaab abac', dict(a='1 3 4 5 4 3', b='1 3 5 4 3 4',
                c='1 3 4 5 6 5')), 'G3'),
            ('celesta', -9, .45, 1., ('.......b ..a. ..bb ........ abab abab', dict(a='. . 3 . 5 .', b='. 2 . 4 . 5')), 'E5'),
            ('strings', -10, 0, .9, ('........ aaaa aaaa aaaa aaaa aaaa aaaa', dict(a='123 - - - - -')), 'E4'),
            ('bass', -4, 0, .2, ('aaab aaab aaab aaac abab abab aaab aaad', dict(a='r - - - f -', b='r - - - n -', c='r - - o - f',
                d='r - f - n -')),),
            ('drums', -13, .15, .6, ('........ aaab aaab cccb cccb aaab aab.', dict(a='f . x . x .', b='f . x . x f',
                c='f . x . fx x')),)]),

    'bgm_map': dict(    # calm: a walk over the land
        bpm=94, beats=4, room=('hall', .26), loud=-21, air=6,
        chords='C Am7 F G C Am7 Dm7 G | C Am7 F G Em Am Dm7,G C | F G Em Am F C/E Dm7 G | Am Em F C Dm7 C/E Dm7,G C,G',
        tracks=[
            ('kalimba', 1.5, -.1, .7, """E5 - G5 - - A5 G5 - | E5 - - D5 C5 - - - | A4 - C5 - - D5 C5 - | D5 - - - - . G4 B4 |
                C5 - E5 - - F5 E5 - | C5 - - B4 A4 - - - | D5 - F5 - - E5 D5 - | B4 - - - . . . . | *16 |
                E5 - C5 - - D5 E5 - | G5 - - E5 B4 - - - | C5 - A4 - - C5 D5 - | E5 - - - C5 - - - | F5 - D5 - - E5 F5 - |
                G5 - - F5 E5 - - - | D5 - E5 F5 D5 - B4 - | C5 - - - . . . . """),
            ('flute', 0, .12, .9, """*8 | E5 - G5 - - A5 G5 - | C6 - - B5 A5 - - - | A5 - G5 F5 - E5 F5 - | G5 - - - D5 - - - |
                E5 - G5 - - F5 E5 - | C5 - - D5 E5 - - - | F5 - E5 D5 B4 - D5 - | C5 - - - - - . . |
                A5 - - - - - C6 - | B5 - - - G5 - - - | G5 - - - - - B5 - | A5 - - - E5 - - - | F5 - - - - - A5 - |
                G5 - - - E5 - - - | D5 - - E5 F5 - A5 - | G5 - - - - - . . | *8"""),
            ('guitar', -5, -.4, .5, ('aaab aaab aaab aaac aaab aaac abab abad', dict(a='1 . 3 4 . 3 5 4', b='1 . 3 4 . 5 4 3',
                c='1 . 3 5 . 4 3 2', d='1 . 3 4 135 - - -')), 'G3'),
            ('harp', -8, .4, .9, ('.......a ...a ...a bbbb bbbb .......a', dict(a='. . . . 3 4 5 6', b='1 2 3 4 5 4 3 2')), 'C4'),
            ('strings', -10, 0, .9, ('........ ........ aaaa aaaa aaaa aaaa', dict(a='123 - - - - - - -')), 'E4'),
            ('bass', -4, 0, .15, ('aaab aaab aaab aaca aaab aaab aaab aacd', dict(a='r - - r - - f -', b='r - - r - - n -',
                c='r - - - r - n -', d='r - - - r - - -')),),
            ('drums', -11, .2, .5, ('aaaa aaab cccc cccb dddd dddb aaaa aab.', dict(a='f . x . x . x .', b='f . x f . x f x',
                c='f . x f x . fx w', d='f x x . fx . x .')),)]),

    'bgm_gameplay': dict(   # driving: the castle's tune in the minor, on horns
        bpm=134, beats=4, room=('room', .26), loud=-20, air=4,
        chords='Am Am F G Am F Dm E | Am Am F G Am F Dm,E Am | F G C Am F G E E | Am Am F G Am F Dm E',
        tracks=[
            ('brass', 0, 0, .8, """A4 - - B4 E5 - - - | - - D5 C5 A4 - C5 - | A4 - - C5 F5 - E5 - | D5 - - C5 B4 - D5 - |
                E5 - A5 - - G5 E5 - | F5 - - E5 C5 - - - | D5 - F5 - - E5 D5 - | E5 - - - B4 - G#4 - |
                A4 - - B4 E5 - - - | - - D5 C5 A4 - C5 - | A4 - - C5 F5 - E5 - | D5 - - C5 B4 - D5 - | E5 - A5 - - G5 E5 - |
                F5 - - E5 C5 - - - | F5 - D5 - E5 - G#5 - | A5 - - - - - . . | *16 """),
            ('violins', 0, -.1, .7, """*16 | C5 - - F5 A5 - - - | B5 - - A5 G5 - - - | G5 - - E5 C5 - D5 E5 | E5 - - C5 A4 - - - |
                A4 - - C5 F5 - - - | D5 - - G5 B5 - - - | B5 - - G#5 E5 - - - | E5 - F#5 - G#5 - B5 - | *8"""),
            ('cello', -1, .15, .7, """*24 | A3 - - B3 E4 - - - | - - D4 C4 A3 - - - | A3 - - C4 F4 - - - | D4 - - C4 B3 - - - |
                C4 - - D4 E4 - A4 - | - - G4 F4 C4 - - - | D4 - F4 - A4 - - - | G#4 - - - B4 - - - """),
            ('violins', -8, .4, .8, """*8 | C6 - - - A5 - B5 - | A5 - - - - - - - | F5 - - - A5 - - - | B5 - - - G5 - - - |
                A5 - - - C6 - - - | C6 - - - A5 - - - | D6 - - - B5 - - - | C6 - - - - - . . | *16 """),
            ('chug', -6, -.2, .4, ('aaab aaab aaab aaac aaab aaac dddd aaac', dict(a='1 . 1 1 2 . 1 1 1 . 1 1 3 . 2 .',
                b='1 . 1 1 2 . 1 1 3 . 2 2 3 . 4 .', c='1 . 1 1 2 . 2 2 3 . 3 3 4 4 3 2', d='1 . . . 1 . . . 1 . . . 1 . 1 .')), 'A2'),
            ('lute', -8, .4, .5, ('aaab aaab aaab aaab cccc cccc aaaa aaab', dict(a='1 3 4 3 5 3 4 3', b='1 3 4 5 6 5 4 3',
                c='135 . 24 135 . 24 135 24')), 'E4'),
            ('horn', -9, -.3, .8, ('........ ........ aaaa aaab ........', dict(a='123 - - - 123 - - -',
                b='123 - 123 - 123 - 123 -')), 'G3'),
            ('bass', -6, 0, .1, ('aaab aaab aaab aaac aaab aaac dddd aaac', dict(a='r . r r . r r o', b='r . r r . r f n',
                c='r . r r f . n n', d='r - - - - - f -')),),
            ('drums', -5, 0, .5, ('aaab aaac aaab aaac dddb dddc eeee aaac', dict(a='K . . k . . K . . . k . K . . .',
                b='K . . k . . K . . . k . T . t .', c='K . . k . . K . T . t t H . h h', d='K . . k . . K . k . K . . . k .',
                e='K . . . . . . . k . . . . . k .')),),
            ('drums', -9, .15, .5, ('aaaa aaab aaaa aaab aaaa aaab ...c cccd', dict(a='. . . . S . . . . . . s S . . .',
                b='. . . . S . . s . s . s S s s s', c='. . s . S . s s . . s . S . s s', d='s s s s S s s s s s S s S S S S')),),
            ('drums', -16, -.4, .4, ('aaaa aaaa bbbb bbbb bbbb bbbb .... aaaa', dict(a='X . x x X . x x X . x x X . x x',
                b='J . x x J . x x J . x x J . x x')),),
            ('drums', -14, .3, .8, ('c....... c....... c...c... .......b', dict(c='c . . . . . . .', b='. . . . . b . .')),)]),

    'bgm_boss': dict(   # heavier and faster, with the flat second
        bpm=148, beats=4, room=('room', .26), loud=-20, air=4,
        chords='Am Am F E Am Am Bb E | Dm Am E Am Dm F E E | Am Am F E Am Am Bb E',
        tracks=[
            ('brass', 0, 0, .8, """E5 - E5 F5 E5 - C5 - | A4 - - - - - B4 - | C5 - C5 D5 C5 - A4 - | B4 - - - G#4 - - - |
                E5 - E5 F5 E5 - A5 - | A5 - - G5 E5 - - - | F5 - - E5 D5 - F5 - | E5 - - - - - . . | *8 |
                E5 - E5 F5 E5 - C5 - | A4 - - - - - B4 - | C5 - C5 D5 C5 - A4 - | B4 - - - G#4 - - - | E5 - E5 F5 E5 - A5 - |
                A5 - - G5 E5 - - - | F5 - - E5 D5 - F5 - | E5 - - - B4 - G#4 - """),
            ('violins', 0, .1, .8, """*8 | F5 - - - D5 - A5 - | E5 - - - C5 - - - | B4 - - - E5 - G#5 - | A5 - - - - - . . |
                F5 - - - A5 - D6 - | C6 - - - A5 - - - | B5 - - A5 G#5 - E5 - | G#5 - - - B5 - - - | *8"""),
            ('choir', -8, 0, 1., ('........ aaaa aaaa aaaa aaaa', dict(a='135 - - - - - - -')), 'A3'),
            ('chug', -5, -.2, .4, ('aaab aaac aaab aaac aaab aaac', dict(a='1 1 1 1 2 . 1 1 1 1 1 1 3 . 2 .',
                b='1 1 1 1 2 . 1 1 3 . 3 3 2 . 2 2', c='1 1 1 1 2 2 2 2 3 3 3 3 4 4 4 4')), 'A2'),
            ('horn', -8, .3, .7, ('a.a.a.aa ........ a.a.a.aa', dict(a='123 . . 123 . . 123 .')), 'A3'),
            ('bass', -6, 0, .1, ('aaab aaab aaab aaab aaab aaab', dict(a='r r . r r . r r', b='r r . r f . n n')),),
            ('drums', -4, 0, .5, ('aaab aaac aaab aaac aaab aaac', dict(a='K . k . . . K . k . K . . k k .',
                b='K . k . . . K . T . t . H . h .', c='K . K . T T t t K . K . H h T t')),),
            ('drums', -9, .15, .5, ('aaaa aaab aaaa aaab aaaa aaab', dict(a='. . . . S . . s . . . . S . s .',
                b='. . s . S . s s S s s s S s S s')),),
            ('drums', -14, .3, .8, ('c...c... c...c... c...c..b', dict(c='c . . . . . . .', b='. . . . . b . .')),)]),
}

KINDS = {'': (0, 4, 7), 'm': (0, 3, 7), '7': (0, 4, 7, 10), 'm7': (0, 3, 7, 10), 'maj7': (0, 4, 7, 11)}


def harmony(song):
    """For every bar its chords as (root, pitch classes, bass)."""
    out = []
    for bar_ in song['chords'].replace('|', ' ').split():
        row = []
        for c in bar_.split(','):
            name, _, low = c.partition('/'); k = 2 if name[1:2] in ('#', 'b') else 1; root = midi(name[:k] + '0') % 12
            row.append((root, [(root + i) % 12 for i in KINDS[name[k:]]], midi(low + '0') % 12 if low else root))
        out.append(row)
    return out


def events(part, chords):
    """(bar, place in the bar 0..1, length in bars, token) of every note."""
    bars = len(chords); plan = isinstance(part, tuple)
    if plan: rows = ['.' if c == '.' else part[1][c] for c in part[0].replace(' ', '')]
    else:
        rows = []
        for b in part.split('|'): b = b.strip(); rows += ['.'] * int(b[1:]) if b[0] == '*' else [b]
    assert len(rows) == bars, (part, len(rows), bars)
    out = []
    for b, row in enumerate(rows):
        row = row.split()
        for i, t in enumerate(row):
            if t == '-' and plan and len(chords[b]) * i == len(row): t = out[-1][3]      # the chord changes: strike again
            if t == '-': out[-1][2] += 1 / len(row)
            elif t != '.': out.append([b, i / len(row), 1 / len(row), t])
    return out


def pitches(t, b, at, chords, low='C4'):
    """The midi notes a token means in its bar."""
    if t[0] in 'ABCDEFG': return [midi(n) for n in t.split('+')]
    row = chords[b]; root, tones, bass = row[int(at * len(row))]
    if t[0].isdigit():
        if len(tones) > 3: tones = tones[1:]        # sevenths leave the root to the bass
        up = [m for m in range(midi(low), midi(low) + 40) if m % 12 in tones]; return [up[int(c) - 1] for c in t]
    r = 40 + (bass - 4) % 12                        # the bass lives between E2 and D#3
    if t == 'f':
        r += 7 if (bass + 7) % 12 in tones else [i for i in range(3, 10) if (bass + i) % 12 in tones][-1]
        return [r - 12 if r > 54 else r]
    if t == 'o': return [r + 12]
    if t == 'n':
        nxt = row[-1][2] if at < .5 and len(row) > 1 else chords[(b + 1) % len(chords)][0][2]; g = 40 + (nxt - 4) % 12
        step = [s for s in ((-1, -2) if g >= r else (1, 2)) if (g + s) % 12 in (0, 2, 4, 5, 7, 9, 11)]; return [g + step[0]]
    return [r]


def track(song, n, spec):
    """One track as a stereo loop of n samples."""
    voice, gain, pan, _, part, *low = spec; make, cut = VOICES[voice]
    y = np.zeros((2, n)); chords = harmony(song); bars = len(chords); store = {}
    for b, at, length, t in events(part, chords):
        beat = at * song['beats']; phrase = .93 + .12 * np.sin(np.pi * (b % 4 + at) / 4)
        strong = (1. if at == 0 else .9 if beat % 1 == 0 else .8) * phrase
        start = (b + at) * n / bars + SR * (R.uniform(0, .004) if voice == 'drums' else R.uniform(0, .009) + (.008 if beat % 1 else 0))
        if voice == 'drums':
            for c in t:
                key = c, int(R.integers(3))
                if key not in store: store[key] = DRUMS[c.lower()](.95 if c.isupper() else .55)
                place(y, store[key], int(start), (1. if c.isupper() else .55) * R.uniform(.9, 1.08) * strong ** .5, pan, True)
            continue
        for i, m in enumerate(pitches(t, b, at, chords, *low)):
            v = float(np.clip(round((strong * .85 + (m - 72) * .008) * 5) / 5, .4, 1))
            d = round(length * n / bars / SR, 3); key = m, d, v, int(R.integers(2))
            if key not in store: store[key] = band(make(440 * 2 ** ((m - 69) / 12), d, v), cut)
            place(y, store[key], int(start + i * .011 * SR), strong * R.uniform(.93, 1.05), pan, True)
    e = heard(y) ** .5
    return y * db(gain) / np.percentile(e[e > e.max() * .1], 75)       # dB mean what is heard while it plays


def compose(name, stems=False):
    """The whole song as a loop: tails, filters and room all run round its seam."""
    song = SONGS[name]; seed(name); bars = len(harmony(song)); n = fast(round(bars * song['beats'] * 60 / song['bpm'] * SR))
    parts = [track(song, n, s) for s in song['tracks']]
    if stems: return parts
    kind, wet = song['room']; room(np.zeros((2, 9)), kind, 0); f = np.fft.rfftfreq(n, 1 / SR)
    y = np.fft.rfft(sum(p * s[3] for p, s in zip(parts, song['tracks']))) * np.fft.rfft(_rooms[kind], n) * wet
    y += np.fft.rfft(sum(parts))
    y *= f / (f + 30) / (1 + (f / 17000) ** 4) * (1 + db(song['air']) * (f / 2300) ** 2) / (1 + (f / 2300) ** 2)
    p = (abs(y) ** 2).sum(0); low = p[f < 200].sum() / p.sum()      # small speakers: at most a quarter below 200 Hz
    if low > .24: g = (.24 * (1 - low) / (low * .76)) ** .5; y *= g + (1 - g) / (1 + (200 / (f + 1)) ** 6)
    y = np.fft.irfft(y, n)
    for _ in range(3): y = soft(y * db(song['loud'] - 10 * np.log10(heard(y).mean())), db(-3.5))
    return y


# ---------------------------------------------------------------- writing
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
