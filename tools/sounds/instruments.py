"""Instruments, noises and rooms that all sounds are made of. The same seeds give the same samples."""
import zlib
import numpy as np

SR = 44100
R = np.random.default_rng(0)                       # begins anew for every clip and song, see seed()


def seed(name):
    R.bit_generator.state = np.random.default_rng(zlib.crc32(name.encode())).bit_generator.state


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
rooms = {}


def room(x, kind, wet):
    """Adds a stereo room: a few early echoes and a tail whose treble dies first."""
    if kind not in rooms:
        t60 = ROOMS[kind]; g = np.random.default_rng(5); n = size(t60 * 1.1); y = np.zeros((2, n))
        for lo, hi, t in ((120, 900, 1.), (900, 3500, .75), (3500, 9000, .4)):
            y += band(g.standard_normal((2, n)), lo, hi, 1) * 10 ** (-3 * secs(n) / (t60 * t))
        y *= np.minimum(1, secs(n) / .012)
        for k in range(7): y[k % 2, size(.004 + .006 * k + .003 * g.random())] += 9 * .75 ** k
        rooms[kind] = y / np.sqrt((y ** 2).sum(1, keepdims=True))
    ir = rooms[kind]; n = x.shape[1]; m = fast(n + ir.shape[1]); x = np.pad(x, ((0, 0), (0, m - n)))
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
