"""Generates the testers' ready-made accounts: all of a player's files, as plain text. "$now" and "$season" are replaced
with the time and the season in which an account is loaded."""
import json
import random

from source import NUMBER, Record, read

DECK_SIZE = 5
LEVELS_BELOW = {"Common": 1, "Rare": 3, "Epic": 5, "Legendary": 7}
# These files only contain a marker, so the features that own them start from scratch.
FRESH_FILES = ("user_chests.save", "user_deals.save", "user_quests.save", "user_sales.save", "user_emotedeals.save")


def collection(cards, arena, shown_level, share, chance):
    records = []
    for card in cards:
        in_reach = card.record.get("arena", int) <= arena
        owned = card.record.get("starter", bool, False) or (in_reach and chance.random() < share)
        level = min(max(shown_level - LEVELS_BELOW[card.rarity] - chance.randint(0, 1), 0), card.levels - 1)
        records.append({"id": card.id, "isLocked": not owned, "level": level if owned else 0,
                        "cardCount": chance.randint(0, 2 + level * level) if owned else 0, "rosterSlots": [-1] * 4})
    fighters = [record for card, record in zip(cards, records) if not record["isLocked"] and not card.isSupport]
    for slot, record in enumerate(chance.sample(fighters, DECK_SIZE)):
        record["rosterSlots"][0] = slot
    return {"playerDynamic": records}


def account(name, trophies, numbers, is_payer, tutorials, arenas, cards):
    chance = random.Random(name)
    trophies += chance.randint(0, 60)
    arena = max(each["id"] for each in arenas if each["trophyMin"] <= trophies)
    wins = trophies // 14
    losses = wins * 3 // 4
    record = {
        "nickname": name, "arena": arena, "arenaTrophies": [0] * arena + [trophies] + [0] * (19 - arena),
        "freemiumCurrency": round(numbers["coins"] * chance.uniform(0.8, 1.2)), "premiumCurrency": numbers["gems"],
        "winCount": wins, "lossCount": losses, "totalChests": wins, "cpuGKLevel": 2, "coopModeCount": 5,
        "userRecords": {"allTimeRecords": {"victories": wins, "defeats": losses, "highestTrophies": trophies}},
        "isVip": is_payer, "maxCoopMode": 10 if is_payer else 5,
        "currentBattlePassSeason": "$season", "lastRolloverFinished": "$season", "lastGameOpenInTicks": "$now",
        "skipUpgradeTut": 1, "skipQuestTut": 1, "tutorialProgress": {"tutorialCompletion": dict.fromkeys(tutorials, 999)},
    }
    files = {"gde.save": record, "players.save": collection(cards, arena, numbers["level"], numbers["owns"], chance)}
    files |= dict.fromkeys(FRESH_FILES, {"testProfile": name})
    return {file: json.dumps(content) for file, content in files.items()} | {"user_match_history.json": "~"}


def expand(content, design, texts):
    table = Record.read(content / "testers/profiles.toml", content)
    arenas = read(content, "bundles/data/arena.json")["arena"]
    names, tutorials, payer = table.list("names", str), table.list("tutorials", str), table.record("payer")
    files = {}
    for row in table.records("row"):
        trophies = row.get("trophies", int)
        free = {field: row.get(field, NUMBER) for field in ("level", "owns", "coins", "gems")}
        paid = {field: free[field] + payer.get(field, NUMBER) for field in ("level", "owns")}
        paid |= {field: free[field] * payer.get(field, int) for field in ("coins", "gems")}
        for suffix, numbers, count in (("", free, "accounts"), ("payer", paid, "payerAccounts")):
            for index, name in enumerate(names[:row.get(count, int, len(names))]):
                made = account(f"{name}{trophies}{suffix[:1].upper()}", trophies, numbers, bool(suffix), tutorials,
                               arenas, design.cards)
                files |= {f"resources/UserProfiles/{trophies}{suffix}/{index}/{file}": text for file, text in made.items()}
    table.finish()
    return files
