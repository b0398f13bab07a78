"""Generates how bots play the cards, and the decks that they have at each number of trophies."""
import math
import random

from source import NUMBER, enumeration, read

DECK_SIZE, MOST_TROPHIES = 5, 2**31 - 1


def strategies(card):
    source = card.record.record("bot", {})
    return {move: source.kind(move, move.title() + "Strategy") for move in ("build", "merge", "upgrade") if move in source}


def strength_at(rows, trophies):
    for low, high in zip(rows, rows[1:]):
        if trophies < high["trophies"]:
            part = (trophies - low["trophies"]) / (high["trophies"] - low["trophies"])
            return {name: low[name] + (high[name] - low[name]) * part for name in low}
    return rows[-1]


def bands(design, parts_by_arena):
    """Yields the arena, and the lowest and highest trophies of each bracket. The last bracket has no end."""
    arenas = read(design.content, "bundles/data/arena.json")["arena"]
    starts = [arena["trophyMin"] for arena in arenas] + [MOST_TROPHIES + 1]
    for arena, (low, high) in enumerate(zip(starts, starts[1:])):
        parts = parts_by_arena[min(arena, len(parts_by_arena) - 1)]
        edges = [low + (high - low) * part // parts for part in range(parts + 1)]
        yield from ((arena, first, beyond - 1) for first, beyond in zip(edges, edges[1:]))


def deal(cards, fighters, count, chance):
    """Returns a deck of `count` fighters, followed by any other cards."""
    deck = []
    while len(deck) < DECK_SIZE:
        free = [card for card in cards if card not in deck]
        free = [card for card in free if card in fighters and len(deck) < count] or free
        # Don't use choice(): only random() gives the same numbers in every version of Python.
        deck.append(free[int(chance.random() * len(free))])
    return deck


def catalogs(design, cards):
    source = design.read("bots.toml")
    chance = random.Random(source.get("seed", int))
    rows = [{name: row.get(name, NUMBER) for name in ("trophies", "level", "damage", "crit")}
            for row in source.records("strength")]
    roles = [enumeration("CardRole")[role] for role in source.words("fighterRoles", enumeration("CardRole"))]
    fighters = [card for card in cards if card["category1"] in roles]
    levels = design.rules.levels
    first_level = {rarity: max(levels.values()) - count + 1 for rarity, count in levels.items()}

    brackets, decks, streaks = [], [], []
    for arena, low, high in bands(design, source.list("bracketsPerArena", int)):
        strength = strength_at(rows, low)
        bracket = {"expectedArenaMin": arena, "expectedArenaMax": arena, "trophyBracketMin": low,
                   "trophyBracketMax": high, "enemyTrophyDeviation": source.get("trophyDeviation", int),
                   "statSuppressor": round(strength["damage"], 2)}
        for rarity, first in first_level.items():
            bracket[rarity.lower() + "LevelMin"] = max(math.floor(strength["level"]) - first, 0)
            bracket[rarity.lower() + "LevelMax"] = max(math.ceil(strength["level"]) - first, 0)
        rarities = [rarity for rarity, first in first_level.items()
                    if first <= strength["level"] + source.get("rarityLead", NUMBER)]
        brackets.append({"id": len(brackets)} | bracket | {
            "cardArenaMin": 0, "cardArenaMax": arena, "startersAllowed": True, "startersOnly": False,
            "maxRarity": rarities[-1], "tuningVersion": 1})

        streaks.append({"trophyBracketMin": low, "trophyBracketMax": high,
                        "loseStreakBeforeEasyCassette": source.get("lossesBeforeEasy", int),
                        "winStreakBeforeHardCassette": source.get("winsBeforeHard", int),
                        "sameDeckBeforePinchCassette": source.get("winsBeforeHard", int),
                        "useWavesForDifficulty": low >= source.get("beginnersBelow", int)})

        allowed = [card for card in cards if card["starter"] or card["arena"] <= arena and card["rarity"] in rarities]
        for _ in range(source.get("decksPerBracket", int)):
            deck = deal(allowed, fighters, source.get("fighters", int), chance)
            decks.append({"Id": len(decks)} | bracket | {
                "probability": 1, "cardName": [card["name"] for card in deck], "cardID": [card["id"] for card in deck],
                "aiGoal": source.list("goals", int, length=DECK_SIZE), "critMultiplier": round(strength["crit"], 2)})
    return brackets, decks, [deck | {"statSuppressor": source.get("coopDamage", NUMBER)} for deck in decks], streaks
