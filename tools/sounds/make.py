"""Plays every sound of the game into content/resources/Sounds.

    python3 tools/sounds/make.py [NAME...]      all clips, or those whose name contains a NAME

Needs sox and oggenc. Effects are levelled by ear's measure (their loudest
50 ms), not by their peak, so that a tick and a bang sit where they belong.
"""
import array
import json
import math
import multiprocessing
import os
import subprocess
import sys
import tempfile
import wave

import effects
import music
from synth import RATE

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "resources", "Sounds")
LEVEL, CEILING = 0.17, 0.84
MOMENTS = """
    perkPurchased bossSpawned bossRoll bossRollEnd creepDestroyed bossDestroyed lostLife opponentLostLife
    playerLost playerWon towerBuilt towerFiredLevel1 towerFiredLevel3 towerDestroyed invalidAction selectTower
    gainTrophies loseTrophies gainCurrency gameOver critHit
    towerMergedLevel1 towerMergedLevel2 towerMergedLevel3 towerMergedLevel4 towerMergedLevel5 towerMergedLevel6
"""


def write(path, channels, rate):
    samples = array.array("h", (int(max(-1.0, min(1.0, s)) * 32767) for frame in zip(*channels) for s in frame))
    with wave.open(path, "wb") as out:
        out.setnchannels(len(channels))
        out.setsampwidth(2)
        out.setframerate(rate)
        out.writeframes(samples.tobytes())


def read(path):
    with wave.open(path) as source:
        data = array.array("h", source.readframes(source.getnframes()))
        count = source.getnchannels()
        return [[s / 32768 for s in data[c::count]] for c in range(count)], source.getframerate()


def loudest(samples, rate):
    window = max(1, int(rate * 0.05))
    return max(math.sqrt(sum(s * s for s in samples[i:i + window]) / window) for i in range(0, max(1, len(samples) - window // 2), window // 2))


def level(channels, rate, target):
    mono = [sum(frame) / len(frame) for frame in zip(*channels)]
    gain = target / max(1e-6, loudest(mono, rate))
    peak = max(max(map(abs, c)) for c in channels)
    gain = min(gain, CEILING / peak)
    return [[s * gain for s in c] for c in channels]


def encode(wav, name, quality):
    subprocess.run(["oggenc", "-Q", "--discard-comments", "-s", "1", "-q", str(quality), "-o", os.path.join(OUT, name + ".ogg"), wav], check=True)


def effect(name):
    play, loudness, room = effects.EFFECTS[name]
    with tempfile.TemporaryDirectory() as folder:
        dry, wet = os.path.join(folder, "dry.wav"), os.path.join(folder, "wet.wav")
        samples = play()
        write(dry, level([samples], RATE, 0.12), RATE)
        chain = ["highpass", "45", "lowpass", "11000"]
        if room:
            chain = ["pad", "0", "0.5"] + chain + ["reverb", str(room), "60", str(room), "100", "0", "-3"]
        subprocess.run(["sox", "-D", dry, wet] + chain, check=True)
        channels, rate = read(wet)
        samples = channels[0]
        end = len(samples)
        while end > 1 and abs(samples[end - 1]) < 0.0006:
            end -= 1
        samples = samples[:end]
        fade = min(end, 700)
        for i in range(fade):
            samples[end - 1 - i] *= i / fade
        write(dry, level([samples], rate, LEVEL * 10 ** (loudness / 20)), rate)
        encode(dry, name, 2)


def tune(name):
    channels, rate = music.TUNES[name]()
    length = len(channels[0])
    with tempfile.TemporaryDirectory() as folder:
        dry, wet = os.path.join(folder, "dry.wav"), os.path.join(folder, "wet.wav")
        write(dry, level(channels, rate, 0.16), rate)
        # Played twice, and the second round kept: its start holds the echo of its end.
        subprocess.run(["sox", "-D", dry, dry, wet, "highpass", "30", "reverb", "38", "55", "70", "100", "12", "-4", "trim", f"{length}s", f"{length}s"], check=True)
        channels, rate = read(wet)
        write(dry, level(channels, rate, 0.15), rate)
        encode(dry, name, 1)


def make(name):
    (tune if name in music.TUNES else effect)(name)
    return name


def catalogue():
    """What the game reads: its three lists of clips, and which moment of a match plays which."""
    lists = {"menuAudioFiles": [], "menuMusic": [], "inGameAudioFiles": []}
    for name in sorted(effects.EFFECTS):
        place = "inGameAudioFiles" if name.startswith(("Match_", "Shot_")) else "menuAudioFiles"
        lists[place].append(record(name, 1.0, 160 if name.startswith("Shot_") else 128, False))
    for name in music.TUNES:
        lists["menuMusic" if name == "Menu_Music" else "inGameAudioFiles"].append(record(name, 0.8, 0, True))
    moments = {}
    for moment in MOMENTS.split():
        name = "Match_" + moment[0].upper() + moment[1:]
        if name not in effects.EFFECTS:
            raise SystemExit(f"no clip {name} for the moment {moment}")
        moments[moment] = name
    moments["gameMusic"] = music.MATCH_ORDER
    parts = [f'  "{key}": [\n' + ",\n".join("    " + json.dumps(r) for r in rows) + "\n  ]" for key, rows in lists.items()]
    parts.append('  "audioBridge": ' + json.dumps(moments, indent=4).replace("\n}", "\n  }"))
    with open(os.path.join(OUT, "sounds.json"), "w", encoding="utf-8") as out:
        out.write("{\n" + ",\n".join(parts) + "\n}\n")


def record(name, volume, priority, looping):
    return {"audioName": name, "audioClip": f"Sounds/{name}", "volume": volume, "priority": priority, "isLooping": looping, "playOnAwake": False}


if __name__ == "__main__":
    os.makedirs(OUT, exist_ok=True)
    wanted = [n for n in [*music.TUNES, *effects.EFFECTS] if not sys.argv[1:] or any(a in n for a in sys.argv[1:])]
    with multiprocessing.Pool(4) as pool:
        for done in pool.imap_unordered(make, wanted):
            print(done, flush=True)
    catalogue()
