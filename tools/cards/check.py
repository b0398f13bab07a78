#!/usr/bin/env python3
"""Names everything in the card content that is missing or doesn't fit together."""
import json
import sys
import xml.etree.ElementTree as xml
from pathlib import Path

CONTENT = Path(__file__).resolve().parent.parent.parent / "content"
LANGUAGES = ("EN", "DE", "HI", "ZH")
# Effects and abilities that the match looks up by id or by name.
EFFECT_IDS = [69, 104, 105, 106, 108, 109, 110, *range(113, 130), 146, 147, 148, *range(150, 166)]
EFFECT_NAMES = ["Tide Slow", "Tide Speed", "Tide Slow Effect", "Tide Speed Effect", "Wolf Bite Visual", "Wolf Bite Demote",
                "Wolf Boost Visual", "Wolf Boost Promote", "CatapultTowerStun", "CatapultCreepStun", "Transform", "Nuke Support",
                "InspirePromote", "InspireDemote"]
ABILITY_IDS = [19, 20]
ID_LISTS = {"effectOnHitIDList": "effect", "supportEffectIDList": "effect", "switchOnHitIDList": "effect",
            "timeTriggeredEffect": "effect", "switchAbilityIDList": "ability", "specialAbilityIDList": "ability"}
# What the renderer of the game doesn't know.
UNDRAWABLE = ("<text", "<filter", "<mask", "<clipPath", "<use", "<style", "class=")

problems = []


def expect(condition, problem):
    if not condition:
        problems.append(problem)


def read(path, key):
    return json.loads((CONTENT / path).read_text(encoding="utf-8"))[key]


def unique(records, kind, key="prefabID"):
    ids = [record[key] for record in records]
    expect(len(ids) == len(set(ids)), f"{kind}: an id is used twice")
    return set(ids)


def check_cards(players, towers):
    templates = {tower["PlayerInfoStaticId"] for tower in towers}
    for position, card in enumerate(players):
        name = f"card {card['id']} {card['name']}"
        expect(card["id"] == position, f"{name} stands at position {position}")
        expect(position in templates, f"{name} has no tower")
        levels = len(card["overall"])
        for field, values in card.items():
            if isinstance(values, list):
                wanted = 7 if field.endswith("Mod1") else 5 if field.endswith("Mod2") else levels
                expect(len(values) == wanted, f"{name}: {field} has {len(values)} entries instead of {wanted}")
        expect(0 not in card["stat9Mod1"], f"{name}: the interval is divided by 0")
        for picture in (f"Players/Tower_{position}", f"Icons/Tower_{position}_Icon"):
            expect((CONTENT / f"resources/Sprites/{picture}.svg").exists(), f"{name} lacks the picture {picture}")
    expect(sum(card["starter"] for card in players) >= 5, "fewer than five starters")
    rarities = {card["rarity"] for card in players}
    expect({card["rarity"] for card in players if card["arena"] == 0} == rarities, "the first arena can't draw every rarity")
    rows = {row["rarity"]: row for row in read("bundles/data/inventoryUpgrade.json", "upgrade")}
    for rarity in rarities:
        row = rows.get(rarity, {"required": [], "currency": [], "experience": []})
        expect(row["required"] and row["required"] == sorted(row["required"]), f"{rarity}: copies don't rise")
        expect(len(row["required"]) == len(row["currency"]) == len(row["experience"]), f"{rarity}: unequal upgrade arrays")
        expect({len(card["overall"]) for card in players if card["rarity"] == rarity} == {len(row["required"])},
               f"{rarity}: cards and upgrade table disagree on the number of levels")
    pool = read("bundles/data/cardPools.json", "pools")[0]
    expect(pool["name"] == "BasicCardPool", "BasicCardPool isn't the first pool")
    expect({item["infoStaticId"] for item in pool["cards"] if item["weight"] > 0} == set(range(len(players))),
           "BasicCardPool doesn't hold every card with a weight")


def check_combat(towers):
    effects, abilities = read("resources/DB/EffectDB.json", "effectList"), read("resources/DB/AbilityDB.json", "abilityList")
    perks, creeps = read("resources/DB/PerkDB.json", "perkList"), read("resources/DB/CreepDB.json", "creepList")
    ids = {"effect": unique(effects, "effects"), "ability": unique(abilities, "abilities"), "perk": unique(perks, "perks")}
    unique(towers, "towers")
    unique(creeps, "creeps")
    shots = unique(read("resources/DB/ShootObjects.json", "shootObjects"), "shots", "name")
    traps = unique(read("resources/DB/TrapObjects.json", "trapObjects"), "traps", "name")
    for kind, wanted in (("effect", EFFECT_IDS), ("ability", ABILITY_IDS)):
        expect(not set(wanted) - ids[kind], f"missing {kind} ids {sorted(set(wanted) - ids[kind])}")
    missing = set(EFFECT_NAMES) - {effect["name"] for effect in effects}
    expect(not missing, f"missing effects {sorted(missing)}")

    for unit in towers + creeps:
        for field in ("shootObject", "critShootObject", "uniqueShootObject", "shootEffectObj"):
            expect(unit.get(field, next(iter(shots))) in shots, f"{unit['unitName']}: unknown shot {unit.get(field)}")
        expect(unit.get("trapObject", next(iter(traps))) in traps, f"{unit['unitName']}: unknown trap {unit.get('trapObject')}")
        for field in unit:
            if "PerkIdsLevel" in field:
                expect(set(unit[field]) <= ids["perk"], f"{unit['unitName']}: {field} names a missing perk")
        for stats in unit["statsList"]:
            for field, kind in ID_LISTS.items():
                expect(set(stats.get(field, [])) <= ids[kind], f"{unit['unitName']}: {field} names a missing {kind}")
    for record in effects + creeps + read("resources/DB/RscDB.json", "rscList"):
        expect((CONTENT / f"resources/{record['icon']}.svg").exists(), f"missing picture {record['icon']}")
    for file in ("ShootObjects.json", "TrapObjects.json"):
        for records in json.loads((CONTENT / "resources/DB" / file).read_text(encoding="utf-8")).values():
            for record in records:
                picture = record["visControl"].get("projSprite")
                expect(not picture or (CONTENT / f"resources/{picture}.svg").exists(), f"{record['name']}: missing picture {picture}")


def check_texts(players):
    tags = [f"PIS{card['id']}{part}" for card in players for part in ("Name", "Desc1", "Desc2", "Desc3")]
    tags += [f"txtLevelPerk{perk['StaticPerkId']}{part}" for perk in read("bundles/databases/LevelPerkDB.json", "lvlPerkList")
             for part in ("Name", "Desc")]
    for language in LANGUAGES:
        texts = {entry.get("name"): entry.get("text")
                 for entry in xml.parse(CONTENT / f"bundles/localization/PIS-{language}.xml").getroot()}
        missing = [tag for tag in tags if not texts.get(tag)]
        expect(not missing, f"{language} lacks {missing[:5]}")


def check_pictures():
    for path in (CONTENT / "resources").rglob("*.svg"):
        text = path.read_text(encoding="utf-8")
        for word in UNDRAWABLE:
            expect(word not in text, f"{path.name}: the renderer doesn't know {word}")


def main():
    players, towers = read("bundles/data/players.json", "playerStatic"), read("resources/DB/TowerDB.json", "towerList")
    check_cards(players, towers)
    check_combat(towers)
    check_texts(players)
    check_pictures()
    print("\n".join(problems) or "The card content fits together.")
    return 1 if problems else 0


if __name__ == "__main__":
    sys.exit(main())
