"""The game's sound effects. Each function is one clip and returns its samples."""
import random

from synth import (BRASS, REED, WARM, bell, hold, join, kalimba, metal, noise, pitch, pluck, swell, thump, tone, wood)

EFFECTS = {}


def clip(name, loudness=0.0, room=0):
    """loudness: dB over or under the usual level. room: reverberance in percent."""
    def keep(function):
        EFFECTS[name] = (function, loudness, room)
        return function
    return keep


def run(notes, gap, play, seconds=0.8, loud=1.0):
    return join(*((play(note, seconds), i * gap, loud) for i, note in enumerate(notes)))


def coins(count, gap, seed, base=1750):
    dice = random.Random(seed)
    return join(*((metal(base * dice.choice((1, 1.122, 1.26, 1.498)) * (1 + i * 0.03), 0.22), i * gap * dice.uniform(0.7, 1.2), 0.5 + 0.5 * i / count)
                  for i in range(count)))


# Buttons ------------------------------------------------------------------

@clip("ButtonSound_Basic", -3)
def basic():
    return join(wood("D5", 0.14), (noise(0.03, 900, 4000, 90), 0, 0.25))


@clip("ButtonSound_Forward", -3)
def forward():
    return join(wood("A4", 0.16), (wood("D5", 0.2), 0.055, 1.0))


@clip("ButtonSound_Backward", -3)
def backward():
    return join(wood("D5", 0.16), (wood("A4", 0.2), 0.055, 1.0))


@clip("ButtonSound_Cancel", -3)
def cancel():
    return join(wood("F#4", 0.14), (wood("D4", 0.2), 0.06, 0.9))


@clip("ButtonSound_Buy", 0, 12)
def buy():
    return join(wood("D4", 0.15), (metal(pitch("A6"), 0.35), 0.05, 0.55), (metal(pitch("D7"), 0.5), 0.12, 0.6), (bell("D6", 0.6), 0.12, 0.4))


@clip("ButtonSound_ReceiveCurrency", -2, 10)
def receive_currency():
    return join((coins(7, 0.052, 4), 0, 0.8), (bell("A5", 0.6), 0.24, 0.4), (bell("D6", 0.8), 0.3, 0.45))


@clip("ButtonSound_ReceiveChest", 0, 18)
def receive_chest():
    return join(thump(85, 0.3), (wood("D4", 0.2), 0, 0.6), (run(("D5", "F#5", "A5"), 0.07, bell, 0.9), 0.09, 0.5))


@clip("ButtonSound_PickUp", -3)
def pick_up():
    return join(tone("D5", 0.14, ((1, 0.8, 18), (2, 0.15, 30)), -0.7, 0.03), (wood("A5", 0.12), 0.045, 0.5))


@clip("ButtonSound_SelectCar", -3)
def select_card():
    return join((noise(0.09, 900, 3800, 30, sweep=1.8), 0, 0.5), (wood("F#5", 0.2), 0.03, 0.9))


@clip("ButtonSound_SelectSkin", -3)
def select_look():
    return join(kalimba("A5", 0.45), (kalimba("D6", 0.5), 0.06, 0.6))


@clip("ButtonSound_SelectMission", -3)
def select_quest():
    return join((noise(0.16, 1200, 5000, 16, sweep=0.6), 0, 0.45), (wood("B4", 0.2), 0.05, 0.9), (wood("D5", 0.2), 0.11, 0.7))


# Menu ---------------------------------------------------------------------

@clip("UI_Tab", -4)
def tab():
    return join((swell(noise(0.16, 500, 2400, 2, sweep=1.8), 0.4), 0, 0.5), (wood("A4", 0.16), 0.04, 0.8))


@clip("UI_ToggleOn", -4)
def toggle_on():
    return join(wood("D5", 0.08), (wood("A5", 0.15), 0.05, 0.9))


@clip("UI_ToggleOff", -4)
def toggle_off():
    return join(wood("A5", 0.08), (wood("D5", 0.15), 0.05, 0.9))


@clip("UI_PopupOpen", -3, 10)
def popup_open():
    return join((swell(noise(0.22, 350, 1800, 1, sweep=2.6), 0.6), 0, 0.6), (kalimba("D5", 0.5), 0.09, 0.6), (kalimba("A5", 0.5), 0.13, 0.4))


@clip("UI_PopupClose", -4)
def popup_close():
    return join((swell(noise(0.18, 700, 3000, 1, sweep=0.35), 0.3), 0, 0.6), (wood("D4", 0.18), 0.06, 0.6))


@clip("UI_Toast", -4, 10)
def toast():
    return join(kalimba("F#5", 0.5), (kalimba("B5", 0.6), 0.08, 0.7))


@clip("UI_Error", -2)
def error():
    return join(wood("D3", 0.2), (wood("C#3", 0.26), 0.11, 1.0), (thump(95, 0.16, 0.4, 0.5), 0, 0.6), (thump(90, 0.18, 0.4, 0.5), 0.11, 0.6))


@clip("UI_Reward", 0, 25)
def reward():
    return join((run(("D5", "F#5", "A5", "D6"), 0.075, bell, 1.3), 0, 0.6), (coins(5, 0.06, 9, 2300), 0.28, 0.18), (hold("D4", 0.5, WARM, 0.05, 0.6, 0.25, 6), 0, 1))


@clip("UI_Coins", -3)
def ui_coins():
    return coins(9, 0.045, 2)


@clip("UI_Gems", 0, 25)
def gems():
    return join(*((bell(note, 0.9), i * 0.055, 0.5) for i, note in enumerate(("A5", "D6", "F#6", "A6", "D7"))))


@clip("UI_Upgrade", 0, 20)
def upgrade():
    return join((metal(pitch("D6"), 0.3), 0, 0.5), (metal(pitch("D6") * 1.01, 0.3), 0.13, 0.6), (thump(90, 0.2), 0.0, 0.5), (thump(90, 0.2), 0.13, 0.6),
                (run(("D5", "A5", "D6", "F#6"), 0.06, bell, 1.2), 0.28, 0.55), (hold("D4", 0.4, WARM, 0.04, 0.6, 0.3, 6), 0.28, 1), (hold("A4", 0.4, WARM, 0.04, 0.6, 0.2, 6), 0.28, 1))


# Chests and cards ---------------------------------------------------------

@clip("Chest_BeforeChestIsOpened", 0, 12)
def chest_shakes():
    parts = [(thump(110 + 8 * i, 0.12, 0.6, 0.8), at, 0.5 + 0.1 * i) for i, at in enumerate((0, 0.11, 0.2, 0.42, 0.52, 0.6))]
    parts += [(wood(pitch("D4") * (1 + 0.06 * i), 0.1), at + 0.01, 0.4) for i, at in enumerate((0, 0.11, 0.2, 0.42, 0.52, 0.6))]
    return join(*parts, (swell(noise(0.85, 300, 1600, 0.1, sweep=3.5), 0.95), 0, 0.35))


@clip("Chest_Open", 1, 30)
def chest_open():
    return join((thump(62, 0.6, 1.0, 1.5, 7), 0, 0.9), (noise(0.5, 900, 6000, 7), 0, 0.3), (run(("D4", "A4", "D5", "F#5", "A5", "D6"), 0.045, bell, 1.6), 0.04, 0.45),
                *((hold(note, 0.6, WARM, 0.08, 1.0, 0.2, 7), 0.05, 1) for note in ("D4", "F#4", "A4")))


@clip("Chest_CoinsFromChest", -3, 10)
def chest_coins():
    return join((coins(14, 0.05, 12), 0, 0.8), (wood("D5", 0.15), 0, 0.3))


@clip("Chest_DuplicateCardNoUpgradeAvailable", -2, 12)
def duplicate():
    return join((noise(0.12, 900, 4200, 22, sweep=1.6), 0, 0.5), (kalimba("A4", 0.6), 0.05, 0.7), (kalimba("D5", 0.6), 0.11, 0.6))


@clip("Chest_DuplicateCardUpgradeAvailable", 0, 18)
def duplicate_upgrade():
    return join((noise(0.12, 900, 4200, 22, sweep=1.6), 0, 0.5), (run(("A4", "D5", "F#5", "A5"), 0.06, kalimba, 0.9), 0.05, 0.7), (bell("D6", 1.0), 0.29, 0.5))


@clip("Chest_NewCardUnlocked", 1, 28)
def new_card():
    return join((run(("D5", "F#5", "A5", "D6", "F#6"), 0.07, bell, 1.5), 0, 0.5), *((hold(note, 0.8, REED, 0.05, 0.7, 0.16, 5), 0.28, 1) for note in ("D4", "A4", "F#5")), (thump(73, 0.4), 0.28, 0.6))


@clip("Card_Common", -2, 8)
def card_common():
    return join((noise(0.14, 700, 3600, 18, sweep=1.7), 0, 0.6), (kalimba("D5", 0.5), 0.07, 0.8))


@clip("Card_Rare", -1, 14)
def card_rare():
    return join((noise(0.14, 700, 3600, 18, sweep=1.7), 0, 0.6), (run(("D5", "A5", "D6"), 0.06, bell, 0.9), 0.07, 0.6))


@clip("Card_Epic", 0, 25)
def card_epic():
    return join((swell(noise(0.3, 500, 2500, 1, sweep=3), 0.9), 0, 0.5), (thump(73, 0.4), 0.26, 0.6), (run(("B4", "F#5", "B5", "D6", "F#6"), 0.05, bell, 1.3), 0.26, 0.5),
                *((hold(note, 0.5, WARM, 0.04, 0.8, 0.22, 7), 0.26, 1) for note in ("B3", "F#4", "D5")))


@clip("Card_Legendary", 1.5, 35)
def card_legendary():
    return join((swell(noise(0.7, 250, 1000, 0.1, sweep=4), 0.97), 0, 0.28), (thump(55, 0.9, 1.0, 1.6, 5), 0.66, 1.0),
                *((hold(note, 1.0, BRASS, 0.04, 0.9, 0.13, 5), 0.66, 1) for note in ("D3", "D4", "F#4", "A4", "D5")),
                (run(("D5", "F#5", "A5", "D6", "F#6", "A6", "D7"), 0.07, bell, 1.6), 0.7, 0.4), (coins(8, 0.07, 5, 2400), 0.9, 0.12))


# Shots --------------------------------------------------------------------

@clip("Shot_Arrow", -6)
def arrow():
    return join((pluck("D4", 0.16, 1, 0.8, 0.97), 0, 0.6), (noise(0.14, 1400, 5200, 20, sweep=0.6), 0.01, 0.7))


@clip("Shot_Cannon", -2)
def cannon():
    return join(thump(64, 0.4, 1.0, 1.8, 10), (noise(0.3, 120, 1300, 14), 0, 0.8))


@clip("Shot_Laser", -7)
def laser():
    return join(tone("D5", 0.18, ((1, 0.6, 13), (2, 0.2, 18), (3, 0.08, 26)), 1.5, 0.045), (tone("D5", 0.16, ((1.01, 0.4, 15),), 1.5, 0.05), 0, 0.6))


@clip("Shot_Lightning", -5)
def lightning():
    dice = random.Random(7)
    return join(*((noise(dice.uniform(0.02, 0.07), 900, 6500, 50, 0.001, i), i * 0.024 + dice.uniform(0, 0.012), dice.uniform(0.4, 1)) for i in range(8)),
                (tone(160, 0.2, ((1, 0.5, 16), (2.02, 0.3, 18), (3.1, 0.2, 20)), 0.8, 0.05), 0, 0.6))


@clip("Shot_Frost", -6, 15)
def frost():
    return join(*((bell(pitch(note), 0.35), i * 0.022, 0.35) for i, note in enumerate(("F#7", "D7", "A6", "B6"))), (noise(0.2, 2600, 8000, 16), 0, 0.4))


@clip("Shot_Fire", -5)
def fire():
    return join((swell(noise(0.34, 180, 1300, 2, sweep=1.6), 0.25), 0, 1.0), (noise(0.25, 1000, 4000, 14, seed=5), 0.02, 0.25), (thump(95, 0.16, 0.5, 0.8), 0, 0.6))


@clip("Shot_Poison", -6)
def poison():
    return join(*((tone(f, 0.09, ((1, 0.8, 26),), -0.8, 0.03), at, 0.8) for f, at in ((330, 0), (440, 0.05), (392, 0.1), (587, 0.14))), (noise(0.15, 400, 1500, 18), 0, 0.25))


# Match --------------------------------------------------------------------

@clip("Match_TowerFiredLevel1", -8)
def hit_light():
    return join(thump(190, 0.08, 0.7, 0.9, 40), (noise(0.05, 500, 2600, 70), 0, 0.5))


@clip("Match_TowerFiredLevel3", -6)
def hit_heavy():
    return join(thump(120, 0.14, 0.9, 1.1, 26), (noise(0.08, 400, 2600, 50), 0, 0.6), (metal(1300, 0.1), 0, 0.15))


@clip("Match_CritHit", -3, 8)
def crit():
    return join(thump(95, 0.24, 1.0, 1.5, 16), (metal(pitch("A5"), 0.3), 0.005, 0.45), (noise(0.12, 800, 5000, 34), 0, 0.5))


@clip("Match_CreepDestroyed", -6)
def creep():
    return join(tone(300, 0.12, ((1, 0.9, 24),), -1.3, 0.03), (noise(0.12, 500, 2600, 30), 0.03, 0.5), (wood("D5", 0.08), 0.04, 0.25))


@clip("Match_BossDestroyed", 1, 30)
def boss_falls():
    return join(thump(48, 1.0, 1.0, 2.0, 4.5), (noise(0.9, 90, 1400, 5, sweep=0.5), 0, 0.8), (thump(60, 0.5, 0.8), 0.2, 0.7), (run(("D4", "A4", "D5", "A5"), 0.08, bell, 1.4), 0.36, 0.45))


@clip("Match_BossSpawned", 1, 30)
def boss_comes():
    horn = ((hold(note, 0.85, BRASS, 0.09, 0.5, 0.24, 6), at, 1) for note, at in (("B2", 0), ("B1", 0), ("F#3", 0.02), ("D3", 0.02)))
    return join((thump(52, 0.7, 1.0, 1.3, 6), 0, 0.9), (thump(52, 0.7, 1.0, 1.3, 6), 0.28, 1.0), *horn)


@clip("Match_BossRoll", -7)
def boss_roll():
    return join(wood("B4", 0.07), (noise(0.02, 1500, 5000, 120), 0, 0.3))


@clip("Match_BossRollEnd", 0, 20)
def boss_roll_end():
    return join((thump(65, 0.5), 0, 0.8), (wood("B3", 0.3), 0, 0.7), *((bell(note, 1.0), 0.02, 0.3) for note in ("B4", "D5", "F#5")))


@clip("Match_TowerBuilt", -2, 8)
def built():
    return join((thump(105, 0.2, 0.9, 1.0, 18), 0.09, 1.0), (noise(0.1, 250, 1600, 34), 0.09, 0.5), (wood("D4", 0.16), 0, 0.7), (wood("A4", 0.2), 0.09, 0.8))


@clip("Match_TowerDestroyed", -1, 12)
def destroyed():
    dice = random.Random(3)
    return join((noise(0.6, 110, 1100, 7, sweep=0.5), 0, 0.9), *((thump(dice.uniform(80, 170), 0.12, 0.7, 0.6, 26), i * 0.06 + dice.uniform(0, 0.03), 0.8 - i * 0.09) for i in range(7)))


@clip("Match_SelectTower", -6)
def select_tower():
    return join(wood("A4", 0.12), (noise(0.04, 600, 2600, 60), 0, 0.3))


@clip("Match_InvalidAction", -3)
def invalid():
    return join(wood("F#3", 0.13), (wood("F#3", 0.18), 0.09, 0.9))


@clip("Match_PerkPurchased", -1, 15)
def perk():
    return join((swell(noise(0.2, 400, 2200, 1, sweep=2.6), 0.8), 0, 0.4), (run(("A4", "D5", "A5"), 0.06, kalimba, 0.8), 0.08, 0.8), (metal(pitch("D7"), 0.3), 0.2, 0.2))


def merge(level):
    """The same figure each time, a step higher and richer for each star."""
    scale = ("D4", "F#4", "A4", "D5", "F#5", "A5", "D6", "F#6", "A6")
    count = 2 + (level + 1) // 2
    notes = scale[level - 1:level - 1 + count]
    parts = [(swell(noise(0.12, 400, 2400, 1, sweep=2), 0.8), 0, 0.4), (thump(85 + 6 * level, 0.25), 0.1, 0.6),
             (run(notes, 0.055, kalimba, 0.9), 0.1, 0.8)]
    if level >= 4:
        parts.append((run(notes, 0.055, bell, 1.2), 0.12, 0.35))
    if level >= 6:
        parts += [(hold(note, 0.5, WARM, 0.03, 0.7, 0.2, 6), 0.12, 1) for note in ("D4", "A4", "F#5")]
    return join(*parts)


for stars in range(1, 7):
    clip(f"Match_TowerMergedLevel{stars}", -2 + stars * 0.4, 8 + stars * 3)(lambda stars=stars: merge(stars))


@clip("Match_LostLife", 0, 15)
def lost_life():
    return join((thump(70, 0.4, 1.0, 1.2, 10), 0, 0.9), (hold("F#4", 0.12, REED, 0.01, 0.1, 0.4), 0.02, 1), (hold("D4", 0.12, REED, 0.01, 0.1, 0.4), 0.16, 1), (hold("B3", 0.22, REED, 0.01, 0.25, 0.45), 0.3, 1))


@clip("Match_OpponentLostLife", -2, 12)
def opponent_lost_life():
    return join((thump(110, 0.2, 0.7), 0, 0.5), (kalimba("A4", 0.4), 0, 0.7), (kalimba("D5", 0.4), 0.08, 0.7), (kalimba("A5", 0.5), 0.16, 0.6))


@clip("Match_Countdown", -2, 8)
def countdown():
    return join(wood("D4", 0.25), (wood("D5", 0.2), 0, 0.5), (thump(90, 0.15, 0.5), 0, 0.5))


@clip("Match_CountdownGo", 0, 22)
def go():
    return join((thump(70, 0.4), 0, 0.8), *((hold(note, 0.35, BRASS, 0.02, 0.35, 0.2, 5), 0, 1) for note in ("D4", "A4", "D5", "F#5")), (bell("D6", 0.8), 0, 0.4))


@clip("Match_GainTrophies", 0, 20)
def gain_trophies():
    return join(*((bell(note, 0.8), i * 0.06, 0.35 + 0.04 * i) for i, note in enumerate(("D5", "E5", "F#5", "A5", "B5", "D6", "F#6"))), (metal(pitch("D7"), 0.5), 0.4, 0.2))


@clip("Match_LoseTrophies", -2, 20)
def lose_trophies():
    return join(*((kalimba(note, 0.7), i * 0.1, 0.7) for i, note in enumerate(("F#5", "D5", "B4", "F#4"))))


@clip("Match_GainCurrency", -2, 10)
def gain_currency():
    return join((coins(10, 0.05, 21), 0, 0.8), (bell("D6", 0.7), 0.42, 0.35))


@clip("Match_GameOver", 0, 35)
def game_over():
    return join((thump(50, 1.2, 1.0, 1.0, 3.5), 0, 0.8), *((tone(f, 1.8, ((1, 0.4, 2.2), (2.4, 0.15, 3.6), (3.9, 0.06, 6))), 0, 0.7) for f in (pitch("D3"), pitch("A3"))), (swell(noise(0.7, 400, 2600, 1, sweep=0.5), 0.15), 0, 0.3))


@clip("Match_PlayerWon", 1.5, 28)
def won():
    """Two calls and an arrival."""
    chords = ((0.0, 0.16, ("D4", "F#4", "A4")), (0.2, 0.16, ("D4", "F#4", "A4")), (0.4, 0.42, ("G4", "B4", "D5")), (0.9, 0.28, ("A4", "C#5", "E5")), (1.25, 1.3, ("D4", "A4", "D5", "F#5", "A5")))
    parts = [(hold(note, length, BRASS, 0.025, 0.25, 0.17, 5), at, 1) for at, length, notes in chords for note in notes]
    parts += [(thump(62, 0.5, 0.9), at, 0.7) for at in (0, 0.4, 0.9, 1.25)]
    parts += [(run(("D5", "F#5", "A5", "D6", "F#6", "A6"), 0.07, bell, 1.3), 1.25, 0.35), (noise(1.0, 3000, 9000, 4), 1.25, 0.14)]
    return join(*parts)


@clip("Match_PlayerLost", -1, 30)
def lost():
    line = ((0, "F#4", 0.35), (0.4, "E4", 0.35), (0.8, "D4", 0.35), (1.2, "B3", 1.1))
    parts = [(hold(note, length, REED, 0.05, 0.4, 0.35, 3, 0.004), at, 1) for at, note, length in line]
    parts += [(hold(note, 1.0, WARM, 0.12, 0.7, 0.25, 6), 1.2, 1) for note in ("G2", "D3", "G3")]
    parts += [(hold(note, 0.9, WARM, 0.12, 0.4, 0.2, 6), 0, 1) for note in ("B2", "F#3")]
    return join(*parts)


@clip("Match_Found", 0, 20)
def found():
    return join((thump(60, 0.5), 0, 0.9), (metal(pitch("D5"), 0.5), 0.0, 0.45), (metal(pitch("A5"), 0.5), 0.02, 0.35), *((hold(note, 0.4, BRASS, 0.02, 0.4, 0.18, 5), 0.03, 1) for note in ("D3", "A3", "D4")))
