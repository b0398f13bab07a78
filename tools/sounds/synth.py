"""Instruments for the game's sounds: lists of samples, made with plain Python.

Everything is tuned to D major, so that any effect agrees with any music.
"""
import math
import random
from operator import add

RATE = 44100
SEMITONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch(name):
    """"F#4" or a MIDI number in Hz."""
    if isinstance(name, (int, float)):
        return 440 * 2 ** ((name - 69) / 12)
    return pitch(12 * (int(name[-1]) + 1) + SEMITONES[name[0]] + name.count("#") - name[1:].count("b"))


class Track:
    """A buffer to lay sounds on; with loop=True what rings over the end comes in again at the start."""

    def __init__(self, seconds, rate=RATE, loop=False):
        self.rate, self.loop = rate, loop
        self.data = [0.0] * int(seconds * rate)

    def lay(self, sound, at=0.0, gain=1.0):
        start, size = int(at * self.rate), len(self.data)
        if self.loop:
            start %= size
        if gain != 1.0:
            sound = [s * gain for s in sound]
        while sound and start < size:
            part = sound[:size - start]
            self.data[start:start + len(part)] = map(add, self.data[start:start + len(part)], part)
            sound, start = sound[len(part):] if self.loop else None, 0
        return self


def shaped(samples, attack, release, rate):
    """Softens both ends, so that nothing clicks."""
    a, r, size = max(1, int(attack * rate)), max(1, int(release * rate)), len(samples)
    for i in range(min(a, size)):
        samples[i] *= i / a
    for i in range(min(r, size)):
        samples[size - 1 - i] *= i / r
    return samples


def tone(freq, seconds, parts=((1, 1.0, 6.0),), bend=0.0, bend_time=0.05, attack=0.002, rate=RATE):
    """A struck sound. Each part: multiple of the pitch, loudness, decay per second.
    bend: how many octaves above its pitch the sound starts."""
    freq = pitch(freq) if isinstance(freq, str) else freq
    size, out = int(seconds * rate), None
    sin, exp, step = math.sin, math.exp, 2 * math.pi / rate
    for multiple, loud, decay in parts:
        if freq * multiple > rate * 0.45:
            continue
        fall = exp(-decay / rate)
        if bend:
            phase, level, line, turn = 0.0, loud, [], step * freq * multiple
            slide, slow = bend, exp(-1 / (bend_time * rate))
            for _ in range(size):
                line.append(level * sin(phase))
                phase += turn * 2 ** slide
                slide *= slow
                level *= fall
        else:
            # A decaying sine is a rotation: two multiplications a sample, no sine.
            w = step * freq * multiple
            c, d = 2 * fall * math.cos(w), fall * fall
            y1, y2, line = 0.0, -loud * sin(w) / fall, []
            for _ in range(size):
                y = c * y1 - d * y2
                line.append(y)
                y2, y1 = y1, y
        out = line if out is None else list(map(add, out, line))
    return shaped(out or [0.0] * size, attack, min(0.03, seconds / 4), rate)


def wood(freq, seconds=0.25, loud=1.0, rate=RATE):
    """A marimba bar."""
    return tone(freq, seconds, ((1, 0.8 * loud, 14), (3.93, 0.22 * loud, 38), (9.2, 0.07 * loud, 90)), rate=rate)


def kalimba(freq, seconds=1.2, loud=1.0, rate=RATE):
    return tone(freq, seconds, ((1, 0.7 * loud, 4.2), (2.0, 0.16 * loud, 7), (5.4, 0.10 * loud, 26), (8.9, 0.03 * loud, 60)), rate=rate)


def bell(freq, seconds=1.2, loud=1.0, rate=RATE):
    """Clear and glassy, without the clang of a church."""
    return tone(freq, seconds, ((1, 0.6 * loud, 4), (2.01, 0.22 * loud, 6), (3.01, 0.12 * loud, 9), (5.43, 0.06 * loud, 16)), rate=rate)


def metal(freq, seconds=0.3, loud=1.0, rate=RATE):
    """A coin or a blade."""
    return tone(freq, seconds, ((1, 0.5 * loud, 13), (1.51, 0.3 * loud, 16), (2.76, 0.2 * loud, 24), (4.1, 0.08 * loud, 34)), rate=rate)


def thump(freq=70, seconds=0.35, loud=1.0, bend=1.6, decay=11, rate=RATE):
    return tone(freq, seconds, ((1, loud, decay), (2, loud * 0.15, decay * 2)), bend, 0.03, rate=rate)


def noise(seconds, low, high, decay=8.0, attack=0.003, seed=1, sweep=1.0, loud=1.0, rate=RATE):
    """Air between two frequencies; sweep moves both by that factor until the end."""
    dice, size, out = random.Random(seed).uniform, int(seconds * rate), []
    a = b = c = d = 0.0
    level, fall, grow = loud, math.exp(-decay / rate), sweep ** (1 / max(1, size))
    up, down = 1 - math.exp(-2 * math.pi * high / rate), 1 - math.exp(-2 * math.pi * low / rate)
    for _ in range(size):
        a += up * (dice(-1, 1) - a)
        b += up * (a - b)
        c += down * (b - c)
        d = b - c
        out.append(d * level * 2.2)
        level *= fall
        if sweep != 1.0:
            up, down = min(0.95, up * grow), min(0.9, down * grow)
    return shaped(out, attack, min(0.04, seconds / 3), rate)


def swell(samples, peak=0.5, rate=RATE):
    """Grows until `peak` of its length, then falls."""
    size = len(samples)
    top = max(1, int(size * peak))
    return [s * ((i / top) ** 2 if i < top else ((size - i) / (size - top)) ** 1.5) for i, s in enumerate(samples)]


def pluck(freq, seconds=1.5, loud=1.0, bright=0.5, damp=0.996, seed=1, rate=RATE):
    """A string: a burst of noise going round in a loop that dulls it."""
    freq = pitch(freq) if isinstance(freq, str) else freq
    exact = rate / freq - 0.5
    size = int(exact)
    dice = random.Random(seed + size)
    ring, last = [], 0.0
    for _ in range(size + 1):
        last += bright * (dice.uniform(-1, 1) - last)
        ring.append(last)
    mean = sum(ring) / len(ring)
    ring = [r - mean for r in ring]
    part, out, i, old, count = exact - size, [], 0, 0.0, len(ring)
    for _ in range(int(seconds * rate)):
        value = ring[i]
        out.append(value * loud * 1.6)
        following = ring[i + 1 if i + 1 < count else 0]
        ring[i] = damp * (0.5 * (value + following) * (1 - part * 0.2) + old * part * 0.2)
        old = value
        i = i + 1 if i + 1 < count else 0
    return shaped(out, 0.002, 0.08, rate)


def wave(harmonics, size=2048):
    table = [sum(l * math.sin(2 * math.pi * h * i / size) for h, l in harmonics) for i in range(size)]
    top = max(map(abs, table))
    return [t / top for t in table]


WARM = wave([(h, 1 / h ** 1.9) for h in range(1, 9)])
REED = wave([(1, 1), (2, 0.35), (3, 0.42), (4, 0.12), (5, 0.14), (7, 0.05)])
BRASS = wave([(h, 1 / h ** 1.25) for h in range(1, 11)])
ROUND = wave([(1, 1), (2, 0.28), (3, 0.1)])


def hold(freq, seconds, table=WARM, attack=0.1, release=0.3, loud=1.0, detune=0.0, vibrato=0.0, rate=RATE):
    """A blown or bowed tone; rings on for `release` after its length."""
    freq = pitch(freq) if isinstance(freq, str) else freq
    size, total = len(table), int((seconds + release) * rate)
    mask, out = size - 1, None
    for shift in ((-detune, detune) if detune else (0.0,)):
        phase, line, base = (size * 0.37 if shift > 0 else 0.0), [], freq * 2 ** (shift / 1200) * size / rate
        if vibrato:
            sin, turn = math.sin, 2 * math.pi * 5.2 / rate
            for i in range(total):
                line.append(table[int(phase) & mask])
                phase += base * (1 + vibrato * min(1.0, i / (0.35 * rate)) * sin(i * turn))
        else:
            for _ in range(total):
                line.append(table[int(phase) & mask])
                phase += base
        out = line if out is None else list(map(add, out, line))
    a, r = max(1, int(attack * rate)), max(1, int(release * rate))
    gain = loud * (0.5 if detune else 1.0)
    return [s * gain * min(1.0, i / a) * min(1.0, (total - i) / r) for i, s in enumerate(out)]


def join(*sounds):
    """Several sounds at once: (sound, seconds, loudness) or just the sound."""
    parts = [(s if isinstance(s, tuple) else (s, 0.0, 1.0)) for s in sounds]
    track = Track(max(at + len(sound) / RATE for sound, at, _ in parts))
    for sound, at, gain in parts:
        track.lay(sound, at, gain)
    return track.data
