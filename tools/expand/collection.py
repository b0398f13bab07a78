"""Generates what the menu knows about the cards: their catalog, the pools that they are drawn from, and their texts."""
from design import AIMS, STARS, UNITS, UPGRADES, tidy
from source import enumeration
from texts import xml


def card_record(card, design):
    source, levels = card.record, range(card.levels)
    bonus = list(design.rules.levels).index(card.rarity) * 5
    record = {"id": card.id, "name": card.name, "type": "Tower", "baseColor": design.colour(source, "baseColor"),
              "highlightColor": design.colour(source, "highlightColor"), "arena": source.get("arena", int),
              "rarity": card.rarity, "starter": source.get("starter", bool, False),
              "overall": [(card.shown_level(level) + 1) * 10 + bonus for level in levels],
              "stat6": [tidy(sum(card.damage_range(level)) / 2) for level in levels],
              "stat9": [0 if card.isSupport else card.every] * card.levels,
              "stat12": [0 if card.isSupport else card.reach] * card.levels,
              "stat6Mod1": card.damage_by_stars(), "stat9Mod1": card.speed_by_stars(),
              "stat6Mod2": [card.upgrade_damage(upgrade) for upgrade in range(UPGRADES)], "stat9Mod2": [0] * UPGRADES,
              "category1": source.kind("role", "CardRole"), "category2": enumeration("CardAim")[AIMS[card.aim][1]]}
    for number in (0, 1):
        values, byStars, byUpgrades, unit, title = [0] * card.levels, [0] * STARS, [0] * UPGRADES, "", "-"
        if number < len(card.specials):
            special = card.specials[number]
            values = [special.at(level=level) for level in levels]
            byUpgrades = [tidy(special.at(upgrade=upgrade) - special.at()) for upgrade in range(UPGRADES)]
            byStars, unit, title = special.byStars, special.unit, special.title
        stat = f"stat{10 + number}"
        record |= {stat: values, stat + "Mod1": byStars, stat + "Mod2": byUpgrades,
                   f"category{3 + number}": enumeration("StatUnit")[UNITS[unit]], f"description{1 + number}": title}
    return record | {"description3": card.text, "allowCompare": True}


def basic_pool(design):
    return {"name": "BasicCardPool", "ignoreArena": False, "enforceExplicitCards": True, "defaultWeight": 1,
            "cards": [{"infoStaticId": card.id, "type": "Tower", "rarity": card.rarity,
                       "weight": design.rules.poolWeight[card.rarity]} for card in design.cards]}


# The roles that each theme of the cinema favours, and how much.
CINEMA_ROLES = {"Generic": [], "Attack": ["Attack", "AOE", "Percentage"], "Economy": ["Economy", "Merge"],
                "Support": ["Support", "Slow"]}
CINEMA_FAVOUR = 8


def cinema_pools(design, records):
    role_of = {record["id"]: record["category1"] for record in records}
    for theme, roles in CINEMA_ROLES.items():
        favoured = [enumeration("CardRole")[role] for role in roles]
        pool = basic_pool(design) | {"name": f"Cinema{theme}"}
        for card in pool["cards"]:
            card["weight"] *= CINEMA_FAVOUR if role_of[card["infoStaticId"]] in favoured else 1
        yield pool


def text_file(design, skill_words, code):
    """Returns the names, titles and descriptions of the cards and their skills in one language."""
    texts = {}
    for card in design.cards:
        name, text = card.words[code]
        titles = [design.titles[special.title][code] for special in card.specials] + ["-", "-"]
        for part, words in (("Name", name), ("Desc1", titles[0]), ("Desc2", titles[1]), ("Desc3", text), ("Desc4", "")):
            texts[f"PIS{card.id}{part}"] = words
    for skill, words in sorted(skill_words.items()):
        texts[f"txtLevelPerk{skill}Name"], texts[f"txtLevelPerk{skill}Desc"] = words[code]
    return xml(texts)
