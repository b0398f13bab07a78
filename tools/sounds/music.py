"""The game's music: written out note by note, played by the instruments of synth.py."""
from synth import BRASS, REED, ROUND, WARM, Track, bell, hold, kalimba, noise, pluck, thump, tone

RATE = 32000


class Band:
    """Two channels, a tempo, and players that remember the notes they know."""

    def __init__(self, tempo, bars):
        self.beat = 60 / tempo
        self.sides = [Track(bars * 4 * self.beat, RATE, loop=True) for _ in range(2)]
        self.known = {}

    def play(self, instrument, key, at, loud=1.0, pan=0.0, **how):
        """at in beats; pan from -1 left to 1 right."""
        name = (instrument.__name__, key, tuple(sorted((k, id(v) if isinstance(v, list) else v) for k, v in how.items())))
        if name not in self.known:
            self.known[name] = instrument(key, rate=RATE, **how) if key is not None else instrument(rate=RATE, **how)
        for side, gain in zip(self.sides, (min(1, 1 - pan), min(1, 1 + pan))):
            side.lay(self.known[name], at * self.beat, loud * gain)

    def melody(self, notes, voice):
        """"F#5:1.5 E5:.5 -:2" - note and length in beats; a dash rests."""
        at = 0.0
        for word in notes.split():
            name, length = word.split(":")
            if name != "-":
                voice(name, at, float(length))
            at += float(length)
        return at

    def done(self):
        return [side.data for side in self.sides], RATE


def shaker(rate, strong=False):
    return noise(0.07, 3500, 9000, 42 if strong else 60, 0.008, rate=rate)


def brush(rate):
    return noise(0.16, 900, 5000, 24, 0.004, 3, rate=rate)


def snare(rate):
    hit = noise(0.2, 600, 5200, 20, 0.001, 4, rate=rate)
    body = tone(185, 0.2, ((1, 0.6, 24), (1.6, 0.3, 30)), 0.4, 0.02, rate=rate)
    return [a * 0.8 + b for a, b in zip(hit, body)]


def kick(rate, freq=52):
    return thump(freq, 0.32, 1.0, 1.5, 12, rate)


def drum(rate, freq=70):
    """A big skin drum, struck with a soft mallet."""
    body = thump(freq, 0.7, 1.0, 0.7, 7, rate)
    skin = noise(0.12, 150, 1100, 34, 0.002, 6, rate=rate)
    return [s + (skin[i] * 0.6 if i < len(skin) else 0) for i, s in enumerate(body)]


def menu():
    """Evening over the valley: kalimba and harp over slow strings."""
    band = Band(84, 16)
    chords = [("D2", "D3 A3 D4 F#4"), ("C#2", "A2 E3 A3 C#4"), ("B1", "B2 F#3 A3 D4"), ("G1", "G2 D3 B3 D4"),
              ("F#2", "F#2 D3 A3 D4"), ("G1", "G2 D3 G3 B3"), ("E2", "E3 B3 D4 G4"), ("A1", "A2 E3 A3 D4"),
              ("G1", "G2 D3 B3 D4"), ("A1", "A2 E3 A3 C#4"), ("F#1", "F#2 C#3 A3 E4"), ("B1", "B2 F#3 B3 D4"),
              ("E2", "E3 B3 D4 G4"), ("F#2", "F#2 D3 A3 D4"), ("G1", "G2 D3 B3 E4"), ("A1", "A2 E3 A3 C#4")]
    for bar, (low, notes) in enumerate(chords):
        at, notes = bar * 4, notes.split()
        for i, note in enumerate(notes):
            band.play(hold, note, at, 0.085, (i - 1.5) * 0.35, seconds=4 * band.beat - 0.25, table=WARM, attack=0.7, release=0.9, detune=7)
        band.play(hold, low, at, 0.30, seconds=1.7 * band.beat, table=ROUND, attack=0.03, release=0.35)
        band.play(hold, low, at + 2.5, 0.22, seconds=1.1 * band.beat, table=ROUND, attack=0.03, release=0.3)
        up = notes[1:] + [notes[2][:-1] + str(int(notes[2][-1]) + 1)]
        for i, step in enumerate((0, 1, 2, 3, 2, 1, 2, 3)):
            band.play(pluck, up[step], at + i * 0.5, 0.20 if i else 0.27, -0.45 + 0.13 * i, seconds=1.5, bright=0.35, damp=0.995)
        if bar >= 4:
            for i in range(8):
                band.play(shaker, None, at + i * 0.5, (0.11, 0.05, 0.08, 0.05)[i % 4], 0.35)
        if bar >= 8 or bar in (6, 7):
            band.play(kick, None, at, 0.30)
            band.play(kick, None, at + 2.5, 0.20)
            band.play(brush, None, at + 1, 0.11, -0.1)
            band.play(brush, None, at + 3, 0.12, -0.1)

    first = ("F#5:1.5 E5:.5 D5:1 A4:1 E5:1.5 D5:.5 C#5:2 D5:1 F#5:1 B5:1 A5:1 G5:1 F#5:.5 E5:.5 D5:2 "
             "A5:1.5 F#5:.5 E5:1 D5:1 B5:1.5 A5:.5 G5:1 D5:1 E5:1 G5:1 F#5:1 E5:1 E5:1 D5:1 E5:1 -:1 ")
    second = ("B5:2 A5:1 G5:1 A5:1.5 G5:.5 E5:2 F#5:1 A5:1 C#6:1 A5:1 B5:2 F#5:2 "
              "G5:1.5 F#5:.5 E5:1 G5:1 F#5:1.5 E5:.5 D5:1 A5:1 B5:1 A5:1 G5:1 E5:1 E5:1.5 D5:.5 C#5:1 -:1")

    def lead(note, at, length):
        band.play(kalimba, note, at, 0.40, 0.12, seconds=1.6)
        if at >= 32:
            band.play(hold, note, at, 0.085, -0.2, seconds=length * band.beat * 0.9, table=REED, attack=0.07, release=0.25, vibrato=0.004)
        elif length >= 1.5:
            band.play(bell, note[:-1] + str(int(note[-1]) + 1), at + 0.02, 0.07, 0.5, seconds=1.8)

    band.melody(first + second, lead)
    return band.done()


def driving(tempo, chords, lines, heavy):
    """Strings that don't stand still, a horn above them, drums below."""
    band = Band(tempo, len(chords))
    for bar, chord in enumerate(chords):
        at, (low, a, b, c) = bar * 4, chord.split()
        full = bar >= 8 or heavy
        pattern = (a, b, c, b, a, b, c, b)
        for i, note in enumerate(pattern):
            for half in (0, 0.25) if full and i % 4 == 3 else (0,):
                band.play(hold, note, at + i * 0.5 + half, 0.17 if i % 4 == 0 else 0.12, -0.4, seconds=0.09, table=BRASS, attack=0.012, release=0.09, detune=6)
        for i in range(8):
            band.play(hold, low if i % 4 != 3 else low[:-1] + str(int(low[-1]) + 1), at + i * 0.5, 0.34 if i % 2 == 0 else 0.22, seconds=0.13, table=ROUND, attack=0.008, release=0.09)
        for i, note in enumerate((a, b, c)):
            band.play(hold, note, at, 0.055 if full else 0.04, (i - 1) * 0.6, seconds=4 * band.beat - 0.15, table=WARM, attack=0.25, release=0.4, detune=8)
        for beat, loud in ((0, 0.62), (1.5, 0.34), (2, 0.5)) + (((3.5, 0.36),) if full else ()):
            band.play(kick, None, at + beat, loud)
        for beat in (1, 3):
            band.play(snare, None, at + beat, 0.20 if full else 0.13, 0.08)
        for i in range(8 if not full else 16):
            step = 0.5 if not full else 0.25
            band.play(shaker, None, at + i * step, (0.12, 0.05)[i % 2], 0.4)
        if bar % 4 == 3:
            for i, (beat, freq) in enumerate(((2, 105), (2.5, 105), (3, 84), (3.25, 84), (3.5, 68), (3.75, 68))):
                band.play(drum, None, at + beat, 0.22 + 0.03 * i, 0.4 - 0.14 * i, freq=freq)
        elif heavy or bar % 4 == 0:
            band.play(drum, None, at, 0.42, freq=58)

    def lead(note, at, length):
        held = max(0.08, length * band.beat - 0.06)
        band.play(hold, note, at, 0.16, 0.15, seconds=held, table=BRASS, attack=0.035, release=0.14, detune=4, vibrato=0.003)
        band.play(hold, note[:-1] + str(int(note[-1]) - 1), at, 0.09, -0.15, seconds=held, table=REED, attack=0.035, release=0.14)
        if at >= 64 and length >= 1:
            band.play(bell, note[:-1] + str(int(note[-1]) + 1), at, 0.06, 0.5, seconds=0.9)

    band.melody(lines, lead)
    return band.done()


BM, G, D, A, EM, FS = ("B1 B3 D4 F#4", "G1 B3 D4 G4", "D2 A3 D4 F#4", "A1 A3 C#4 E4", "E2 B3 E4 G4", "F#1 A#3 C#4 F#4")


def match():
    """Towers hold: eight bars to take breath, eight to march, eight to climb."""
    chords = [BM, BM, G, A, BM, BM, G, A, BM, G, D, A, BM, G, EM, FS, G, A, BM, D, G, A, EM, FS]
    lines = ("-:8 -:4 -:2 F#4:1 A4:1 B4:3 -:1 -:4 D5:1.5 C#5:.5 B4:1 A4:1 C#5:2 A4:2 "
             "B4:1.5 C#5:.5 D5:1 F#5:1 G5:1.5 F#5:.5 D5:2 F#5:1.5 E5:.5 D5:1 A4:1 C#5:1.5 D5:.5 E5:2 "
             "D5:1.5 C#5:.5 B4:1 F#4:1 G4:1 B4:1 D5:2 E5:1.5 D5:.5 B4:1 E5:1 C#5:2 A#4:2 "
             "D5:3 G4:1 E5:3 A4:1 F#5:2 D5:1 F#5:1 A5:2 F#5:2 "
             "G5:1.5 F#5:.5 D5:1 B4:1 E5:1.5 F#5:.5 E5:1 C#5:1 B4:1 E5:1 G5:1 E5:1 F#5:3 -:1")
    return driving(132, chords, lines, False)


def boss():
    """The same enemy, closer: faster, darker, no bar without the big drum."""
    chords = [BM, BM, "C2 G3 C4 E4", BM, EM, EM, "C2 G3 C4 E4", FS, BM, G, EM, FS, BM, G, "C2 G3 C4 E4", FS]
    lines = ("B4:3 F#4:1 B4:2 D5:1 B4:1 C5:3 G4:1 B4:4 E5:1.5 D5:.5 B4:1 G4:1 E5:1 F#5:1 G5:2 E5:1.5 D5:.5 C5:2 C#5:2 A#4:2 "
             "D5:1 C#5:.5 D5:.5 F#5:2 D5:1 B4:1 G4:2 E5:1 D5:.5 E5:.5 G5:2 F#5:1.5 E5:.5 C#5:1 A#4:1 "
             "B4:1 D5:1 F#5:2 G5:1.5 F#5:.5 D5:2 E5:1 G5:1 C5:2 C#5:2 F#4:1 -:1")
    return driving(144, chords, lines, True)


TUNES = {"Menu_Music": menu, "Match_Music": match, "Boss_Music": boss}

# The tracks that a match asks for by number: 0 to 2 with a rolled boss, 3 from the start, 4 when it grows hard.
MATCH_ORDER = ["Boss_Music", "Boss_Music", "Boss_Music", "Match_Music", "Boss_Music"]
