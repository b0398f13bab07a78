#!/usr/bin/env python3
"""Writes the card catalogs, the combat databases and the card texts.

All balance numbers stand in design.json (one row a card) and combat.json
(effects, abilities, traps, creeps). Change them there and run this script;
the generated files are committed with the change.
"""
import json
from pathlib import Path
from xml.sax.saxutils import quoteattr

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent.parent / "content"

TOWER_TYPES = ["Turret", "AOE", "Support", "Resource", "Mine", "Growth", "Hybrid", "Energy", "Saiyan", "Solar",
               "Hive", "Even", "Odd", "Spy", "BossKiller", "Combo", "Yang", "Delayed", "Block", "Death", "Trap",
               "Atomic", "Builder", "Gravity", "Nuke", "Wolf", "Ninja", "Tide", "Lunar", "Claymore", "RandomGrowth",
               "Cultist", "Berserker", "Loner", "Starscale"]
MERGE_EFFECTS = ["Random", "Duplicate", "GainRsc", "Supplement", "Swap", "Wildcard", "Build", "Nuke", "Wolf",
                 "Summoner", "Silence", "Transform", "Smelt", "SpawnTrap", "Math", "Exhaust", "Witch", "Bubble", "Jolt"]
ELEMENTS = ["None", "Electric", "Fire", "Ice", "Poison", "Water"]
CARD_TYPES = ["None", "Attack", "AOE", "Percentage", "Slow", "Support", "Economy", "Merge"]
TARGET_WORDS = ["None", "Front", "Strongest", "Random", "All", "Weakest", "Trap"]
# How the words of the design table read as the unit's target mode.
TARGET_MODES = {"None": 0, "Front": 0, "Strongest": 2, "Weakest": 3, "Random": 4, "All": 0, "Trap": 0, "Spread": 5}
EFFECT_TYPES = ["Modifier", "Multiplier", "AdditiveMultiplier"]
SHOT_TYPES = ["Projectile", "Beam", "Effect", "Lightning"]
CREEP_TYPES = ["Default", "Turret", "AOE", "Support", "Spawner", "Dasher", "SelfHeal", "Rest"]
UNITS = {"%": 1, "s": 2, "": 0}
MODIFY_TOWER, MODIFY_ABILITY, MODIFY_EFFECT = 2, 3, 4
FOREVER = 99999
# The icons of effects that also show on the unit.
EFFECT_LOOKS = {"Slow", "Burn", "Poison", "Stun"}
MERGE_LEVELS, UPGRADE_LEVELS = 7, 5


def load(name):
    return json.loads((HERE / name).read_text(encoding="utf-8"))


design, combat, shots = load("design.json"), load("combat.json"), load("shots.json")["shots"]
rules = design["rules"]


def tidy(value):
    """Short, stable numbers: whole ones without a point, others with few digits."""
    value = round(value, 4)
    return int(value) if value == int(value) else value


def spread(field):
    """Damage is one number in the design and a range in the records."""
    return {"damage": ["damageMin", "damageMax"], "switchDamage": ["switchDamageMin", "switchDamageMax"]}.get(field, [field])


def template_id(card_id):
    return design["templateIds"].get(str(card_id), card_id)


class Special:
    """One of a card's two special values: what it shows, and which fields of the match it sets."""

    def __init__(self, row):
        self.title, self.unit, self.value, self.perLevel, merge, self.perUpgrade, self.targets = row
        self.divides = merge == "speed" or (self.title == "Production Speed")
        if merge == "speed":
            merge = rules["mergeSpeed"]
        elif merge == "damage":
            merge = [self.value * (factor - 1) for factor in rules["mergeDamage"]]
        elif not isinstance(merge, list):
            merge = [merge * level for level in range(MERGE_LEVELS)]
        self.merge = [tidy(value) for value in merge]
        self.whole = "gain" in self.targets

    def at(self, level=0, merge=0, upgrade=0):
        added = 0 if self.divides else self.merge[merge]
        value = self.value + self.perLevel * level + added + self.perUpgrade * upgrade
        return tidy(int(value) if self.whole else value)

    def fields(self, kind):
        """The targets of one kind as (name, field, scale, offset)."""
        for target in self.targets:
            parts = target.split(":")
            if parts[0] != kind:
                continue
            name = parts.pop(1) if kind in ("effect", "ability") else ""
            yield name, parts[1], float(parts[2]) if len(parts) > 2 else 1, float(parts[3]) if len(parts) > 3 else 0


class Card:
    def __init__(self, row):
        self.row, self.id, self.rarity = row, row["id"], row["rarity"]
        self.specials = [Special(row[key]) for key in ("s1", "s2") if key in row]
        self.levels = rules["cardLevels"][self.rarity]
        self.templateId = template_id(self.id)
        self.isTrap = "trapAlways" in row
        self.support = row.get("power") == 0 and row.get("kind") not in ("Resource", "Growth", "Tide")

    def get(self, key, default=None):
        return self.row.get(key, default)

    def damage(self, level=0):
        """What one attack deals: the damage per second that the rarity and level buy, less what range,
        splash and further targets cost."""
        row = self.row
        power = row.get("power", 1)
        if power == 0:
            return 0
        shown = level + max(rules["cardLevels"].values()) - self.levels
        perSecond = rules["damagePerSecond"] * rules["rarityBonus"][self.rarity] * rules["growthPerCardLevel"] ** shown
        price = rules["rangePrice"][row["range"]]
        price *= 1 + rules["splashPrice"] * row.get("area", 0) * row.get("splash", 0)
        price *= 1 + rules["targetPrice"] * row.get("targets", 0)
        return max(1, round(perSecond * power * row["every"] / price))

    def damage_range(self, level=0):
        damage, spread_ = self.damage(level), self.get("spread", 0)
        return round(damage * (1 - spread_)), round(damage * (1 + spread_))

    def upgrade_damage(self, upgrade):
        """An in-match upgrade adds a share of what the card deals at half of its levels."""
        return round(self.damage(self.levels // 2) * rules["upgradeDamage"][upgrade])

    def merge_damage(self):
        return rules["trapMergeDamage" if self.isTrap else "mergeDamage"]

    def merge_speed(self):
        if self.get("noSpeed") or self.support:
            return [1] * MERGE_LEVELS
        return rules["trapMergeSpeed" if self.isTrap else "mergeSpeed"]


cards = [Card(row) for row in design["cards"]]


# ---- Effects and abilities: one record, or one for each merge level when merging changes them -----------------

class Family:
    """Records that share a name; a merge level picks one of them."""

    def __init__(self, ids):
        self.ids = ids

    def at(self, merge):
        return self.ids[min(merge, len(self.ids) - 1)]


effect_families, ability_families = {}, {}


def grown(key, kind):
    """The special values that set a field of this effect or ability, with their card."""
    return [(card, special, field, scale, offset) for card in cards for special in card.specials
            for name, field, scale, offset in special.fields(kind) if name == key]


def effect_records():
    records, next_id = [], 1000
    for row in combat["effects"]:
        growth = grown(row["key"], "effect")
        count = MERGE_LEVELS if any(any(special.merge) for _, special, *_ in growth) else 1
        if "id" in row:
            ids = [row["id"]]
            assert count == 1, row["key"]
        else:
            ids, next_id = [next_id + i for i in range(count)], next_id + 10
        effect_families[row["key"]] = Family(ids)
        for merge, effect_id in enumerate(ids):
            record = effect(effect_id, row["key"], row)
            for name, value in row.get("stats", {}).items():
                for field in spread(name):
                    record["stats"][field] = value
            for _, special, name, scale, offset in growth:
                value = tidy(offset + scale * special.at(merge=merge))
                if name == "duration":
                    record["duration"] = value
                else:
                    for field in spread(name):
                        record["stats"][field] = value
            records.append(record)
    for table in combat["effectTables"]:
        for merge, (effect_id, value) in enumerate(zip(table["ids"], table["values"])):
            record = effect(effect_id, f"{table['name']} {merge + 1}", table)
            for field in spread(table["stat"]):
                record["stats"][field] = value
            records.append(record)
    return sorted(records, key=lambda record: record["prefabID"])


def effect(effect_id, name, row):
    record = {"prefabID": effect_id, "name": name, "icon": "Pictures/Effect/" + row["icon"],
              "effType": EFFECT_TYPES.index(row["effType"]), "duration": row.get("duration", FOREVER)}
    for key in ("stackable", "maxStacks", "tempImmunity", "stun", "transform", "promote", "demote", "randomSprout",
                "overrideTargetMode", "newTargetMode", "useTOOverride", "overrideTrapObject"):
        if key in row:
            record[key] = row[key]
    if row["icon"] in EFFECT_LOOKS:
        record["activeVisualEffect"] = "battle/effects/" + row["icon"]
    record["stats"] = {}
    return record


def ability_records():
    records, next_id = [], 200
    trap_cards = {name: card for card in cards if card.isTrap
                  for name in card.get("trapAbilities", []) + card.get("specialAbilities", [])}
    for row in combat["abilities"]:
        growth = grown(row.get("like", row["key"]), "ability")
        ids = [row["id"]]
        if any(any(special.merge) for _, special, *_ in growth):
            ids, next_id = [next_id + i for i in range(MERGE_LEVELS)], next_id + 10
        effects = row.get("effects", [])
        if any(len(effect_families[name].ids) > 1 for name in effects):
            ids, next_id = [next_id + i for i in range(MERGE_LEVELS)], next_id + 10
        ability_families[row["key"]] = Family(ids)
        for merge, ability_id in enumerate(ids):
            damage = (0, 0)
            stats = {}
            if row.get("card"):
                damage, stats["damagePerLevel"] = trap_cards[row["key"]].damage_range(), True
            for _, special, _, scale, _ in growth:
                damage = (special.at(merge=merge) * scale,) * 2
            factor = row.get("factor", 1)
            stats.update(aoeRange=row["range"], damageMin=tidy(damage[0] * factor), damageMax=tidy(damage[1] * factor))
            if effects:
                stats["effectOnHitIDList"] = [effect_families[name].at(merge) for name in effects]
            records.append({"prefabID": ability_id, "name": row["key"], "desp": row["desp"],
                            "requireTargetSelection": False, "cost": 0, "stats": stats})
    return sorted(records, key=lambda record: record["prefabID"])


# ---- Towers ---------------------------------------------------------------------------------------------------

def tower_stats(card, merge):
    row, stats = card.row, {"cost": [10, 0]}
    low, high = card.damage_range()
    stats.update(damageMin=low, damageMax=high)
    if card.isTrap:
        stats["cooldownMultiplier"] = card.merge_speed()[merge]
    else:
        stats.update(damageMultiplier=card.merge_damage()[merge], cooldownMultiplier=card.merge_speed()[merge])
    stats.update(cooldown=row["every"], attackRange=rules["ranges"][row["range"]])
    if row.get("power") != 0:
        stats.update(critChance=row.get("critChance", rules["critChance"]), critMultiplier=rules["critMultiplier"])
    if "area" in row:
        stats.update(aoeRange=row["area"], aoeDamageRatio=row["splash"])
    if "switchEvery" in row or card.isTrap:
        stats["switchInterval"] = row.get("switchEvery", 1)
    if "switchDamage" in row:
        stats["useSwitchDamage"] = True
    if "switchArea" in row:
        stats.update(switchAOERange=row["switchArea"], switchAOEDamageRatio=row["switchSplash"])
    if "ammo" in row:
        stats.update(useAmmo=True, maxAmmo=row["ammo"]["max"], refillAmmo=template_id(row["ammo"]["refillBy"]))
    if "phases" in row:
        stats["saiyanPhaseCooldowns"] = row["phases"]
    if "timed" in row:
        stats.update(timed_stats(card, merge))

    for key, field in (("hit", "effectOnHitIDList"), ("self", "effectOnHitIDList"), ("support", "supportEffectIDList"),
                       ("switch", "switchOnHitIDList")):
        if key in row:
            stats[field] = [effect_families[name].at(merge) for name in row[key]]
    if "self" in row:
        stats["effectOnHitChance"] = 0  # these effects are for the tower itself, not for what it hits
    if "switch" in row:
        stats["useSwitchEffects"] = True
    if "trapAbilities" in row:
        stats["switchAbilityIDList"] = [ability_families[name].at(merge) for name in row["trapAbilities"]]
        if row.get("kind") in ("Trap", "Claymore"):
            stats["useTrapAbility"] = True
    if "specialAbilities" in row:
        stats["specialAbilityIDList"] = [ability_families[name].at(merge) for name in row["specialAbilities"]]

    stats.update(row.get("stats", {}))
    for special in card.specials:
        if special.whole:
            stats["rscGain"] = [special.at(merge=merge), 0]
        for _, name, scale, offset in special.fields("stat"):
            for field in spread(name):
                stats[field] = tidy(offset + scale * special.at(merge=merge))
    return stats


def timed_stats(card, merge):
    timed = card.row["timed"]
    stats = {"timeInterval": timed["interval"], "timeIntervalMultiplier": 1}
    if card.get("timeDivides"):
        stats["timeIntervalMultiplier"] = card.specials[1].merge[merge]
    if not timed.get("silent"):
        stats.update(hasTimeTriggeredEffect=True, timeTriggeredEffectDuration=1,
                     timeTriggeredEffect=[effect_families[name].at(merge) for name in timed["effects"]])
        if timed.get("self"):
            stats["isTimeEffectSelf"] = True
    return stats


def behaviours(card):
    """On-hit behaviours; "@1" and "@2" stand for the card's special values."""
    for row in card.get("behaviours", []):
        yield {key: card.specials[int(value[1]) - 1].value if isinstance(value, str) and value[0] == "@" else value
               for key, value in row.items()}


def tower_records(perks):
    records = []
    for card in cards:
        row = card.row
        record = {"PlayerInfoStaticId": card.id, "prefabID": card.templateId,
                  "unitName": row.get("unit", row["name"] + " Tower"), "icon": f"Sprites/Icons/Tower_{card.id}_Icon",
                  "desp": row["text"], "towerType": TOWER_TYPES.index(row.get("kind", "Turret")),
                  "towerElement": ELEMENTS.index(row.get("element", "None")),
                  "mergeEffect": MERGE_EFFECTS.index(row.get("merge", "Random")),
                  "targetMode": TARGET_MODES[row["aim"]]}
        for key, field in (("look", "look"), ("shot", "shootObject"), ("crit", "critShootObject"),
                           ("unique", "uniqueShootObject"),
                           ("effect", "shootEffectObj"), ("trap", "trapObject"), ("script", "towerScript"),
                           ("pun", "towerScriptPun")):
            if key in row:
                record[field] = row[key]
        if row["aim"] in ("Spread", "Random") or row.get("targets"):
            record["resetTargetOnAttack"] = True
        if "effect" in row:
            record["shootEffectDuration"] = shots[row["effect"]][2]
        if "behaviours" in row:
            record["onHitBehavioursSource"] = list(behaviours(card))
        record.update(row.get("unitFields", {}))
        record["statsList"] = [tower_stats(card, merge) for merge in range(MERGE_LEVELS)]
        for upgrade in range(1, UPGRADE_LEVELS):
            record[f"dmgPerkIdsLevel{upgrade}"] = card_perks(card, perks, upgrade=upgrade)
        for level in range(1, card.levels):
            record[f"cardPerkIdsLevel{level}"] = card_perks(card, perks, level=level)
        records.append(record)
    return records


# ---- Perks: what a card level or an in-match upgrade adds ------------------------------------------------------

def card_perks(card, perks, level=0, upgrade=0):
    """Adds the perks of one step of a card and returns their ids."""
    def step(special):
        if upgrade:
            return special.at(upgrade=upgrade) - special.at(upgrade=upgrade - 1)
        return special.at(level=level) - special.at(level=level - 1)

    if upgrade:
        low = high = card.upgrade_damage(upgrade) - card.upgrade_damage(upgrade - 1)
    else:
        (low0, high0), (low1, high1) = card.damage_range(level - 1), card.damage_range(level)
        low, high = low1 - low0, high1 - high0

    tower, effects, abilities = {}, {}, {}
    if low or high:
        tower.update(damageMin=low, damageMax=high)
        for name in card.get("trapAbilities", []) + card.get("specialAbilities", []):
            row = next(row for row in combat["abilities"] if row["key"] == name)
            if row.get("card"):
                factor = row.get("factor", 1)
                abilities[name] = {"damageMin": low * factor, "damageMax": high * factor}
    for special in card.specials:
        change = step(special)
        if not change:
            continue
        if special.whole:
            tower["rscGain"] = [change, 0]
        for kind, changes in (("stat", {"": tower}), ("perk", {"": tower}), ("effect", effects), ("ability", abilities)):
            for name, stat, scale, _ in special.fields(kind):
                for field in spread(stat):
                    changes.setdefault(name, {})[field] = tidy(change * scale)
    for row in combat["abilities"]:
        if row.get("like") in abilities:
            abilities[row["key"]] = {field: tidy(value * row["factor"]) for field, value in abilities[row["like"]].items()}

    ids, next_id = [], 100000 + card.id * 200 + (150 + upgrade * 8 if upgrade else level * 8)

    def add(kind, list_name, covered, changes):
        perk_effect = {"effType": 0, "duration": changes.pop("duration", 0), "stats": changes}
        perks.append({"prefabID": next_id + len(ids), "name": f"{card.row['name']} {'upgrade' if upgrade else 'level'} "
                      f"{upgrade or level}", "type": kind, "effType": 0, list_name: covered, "effect": perk_effect})
        ids.append(next_id + len(ids))

    if tower:
        add(MODIFY_TOWER, "towerPIDList", [card.templateId], tower)
    for name, changes in effects.items():
        add(MODIFY_EFFECT, "effectPIDList", effect_families[name].ids, changes)
    for name, changes in abilities.items():
        add(MODIFY_ABILITY, "abilityPIDList", ability_families[name].ids, changes)
    return ids


def level_perk_records(effects):
    index = {record["prefabID"]: position for position, record in enumerate(effects)}

    def resolve(value):
        if isinstance(value, list):
            resolved = [resolve(entry) for entry in value]
            return resolved * MERGE_LEVELS if len(resolved) == 1 else resolved
        if isinstance(value, str) and ":" in value:
            kind, name = value.split(":")
            family = effect_families[name]
            if kind == "effects":
                return [family.at(merge) for merge in range(MERGE_LEVELS)]
            return index[family.ids[0]] if kind == "index" else family.ids[0]
        return value

    records = []
    for row in combat["levelPerks"]:
        record = {"perk": row["perk"], "towerStaticId": row["card"], "prefabID": row["id"], "StaticPerkId": row["id"],
                  "perkName": row["name"], "perkDescription": row["text"],
                  "perkIcon": row["icon"], "unlockLevel": row["level"], "unlockSeason": 0}
        record.update({key: resolve(value) for key, value in row.get("fields", {}).items()})
        records.append(record)
    return records


# ---- Shots, traps, creeps --------------------------------------------------------------------------------------

def shot_records():
    records = []
    for name, (kind, picture, pace, extra) in shots.items():
        look = {"useUnitColours": False}
        if picture:
            look["projSprite"] = "Pictures/Shot/" + picture
        if "size" in extra:
            look.update(scaleOverTime=True, startScale=extra["size"], endScale=extra["size"])
        if "spin" in extra:
            look.update(rotateOverTime=True, rotateSpeed=extra["spin"])
        record = {"name": name, "type": SHOT_TYPES.index(kind)}
        if kind == "Projectile":
            record.update(speed=pace, elevation=extra.get("elevation", 0))
        elif kind == "Beam":
            record.update(beamDuration=pace, startWidth=extra["width"], colour=extra["colour"])
        elif kind == "Lightning":
            record.update(timeOfZap=pace, lightningWidth=extra.get("width", 0.07), colour=extra["colour"])
        else:
            record.update(effectDuration=pace)
        record["visControl"] = look
        records.append(record)
    return records


def trap_records():
    records = []
    for row in combat["traps"]:
        record = {"trap": "TrapObject", **row}
        record["visControl"] = {"useUnitColours": False, "projSprite": "Pictures/Trap/" + record.pop("picture")}
        records.append(record)
    return records


def creep_records():
    records = []
    for row in combat["creeps"]:
        stats = {"hp": row["hp"], "speed": row["speed"], "damageMin": 0, "damageMax": 0}
        if "armour" in row:
            stats["armorType"] = row["armour"]
        record = {"prefabID": row["prefabID"], "name": row["name"], "unitName": row["unitName"], "desp": row["desp"],
                  "icon": "Pictures/Creep/" + row["name"], "colour": row["colour"], "lifeLostOnDestination": row["lives"],
                  "rscGainOnDestroyed": [row["hammers"], 0]}
        if "boss" in row:
            attack = row["attack"]
            record.update(isBoss=True, creepType=CREEP_TYPES.index(row["boss"]))
            stats.update(attackRange=attack["range"], cooldown=attack["cooldown"],
                         effectOnHitIDList=[effect_families[name].ids[0] for name in attack["effects"]])
            for key, field in (("fraction", "AOEfraction"), ("number", "AOEspecifiedNumber"), ("shot", "shootObject")):
                if key in attack:
                    record[field] = attack[key]
        record.update(row.get("fields", {}))
        record["statsList"] = [stats]
        records.append(record)
    return records


# ---- The card catalogs -----------------------------------------------------------------------------------------

def player_records():
    records = []
    for card in cards:
        row, levels = card.row, range(card.levels)
        shown = max(rules["cardLevels"].values()) - card.levels + 1
        bonus = list(rules["cardLevels"]).index(card.rarity) * 5
        middle = [sum(card.damage_range(level)) / 2 for level in levels]
        every = 0 if card.support else row["every"]
        aim = "Front" if row["aim"] == "Spread" else row["aim"]
        record = {"id": card.id, "name": row["name"], "type": "Tower", "baseColor": row["colors"][0],
                  "highlightColor": row["colors"][1], "arena": row["arena"], "rarity": card.rarity,
                  "starter": row.get("starter", False),
                  "overall": [(shown + level) * 10 + bonus for level in levels],
                  "stat6": [tidy(value) for value in middle], "stat9": [every] * card.levels,
                  "stat6Mod1": card.merge_damage(), "stat9Mod1": card.merge_speed(),
                  "stat6Mod2": [card.upgrade_damage(upgrade) for upgrade in range(UPGRADE_LEVELS)],
                  "stat9Mod2": [0] * UPGRADE_LEVELS,
                  "category1": CARD_TYPES.index(row["type"]), "category2": TARGET_WORDS.index(aim)}
        for number in (0, 1):
            stat = f"stat{10 + number}"
            if number < len(card.specials):
                special = card.specials[number]
                record[stat] = [special.at(level=level) for level in levels]
                record[stat + "Mod1"] = special.merge
                record[stat + "Mod2"] = [tidy(special.at(upgrade=upgrade) - special.at()) for upgrade in range(UPGRADE_LEVELS)]
                record[f"category{3 + number}"] = UNITS[special.unit]
                record[f"description{1 + number}"] = special.title
            else:
                record.update({stat: [0] * card.levels, stat + "Mod1": [0] * MERGE_LEVELS,
                               stat + "Mod2": [0] * UPGRADE_LEVELS, f"category{3 + number}": 0, f"description{1 + number}": "-"})
        record["description3"] = row["text"]
        record["allowCompare"] = True
        records.append(record)
    return records


def upgrade_records():
    return [{"type": "Tower", "rarity": rarity, **row} for rarity, row in design["upgrades"].items()]


def pool_records():
    return [{"name": "BasicCardPool", "ignoreArena": False, "enforceExplicitCards": True, "defaultWeight": 1,
             "cards": [{"infoStaticId": card.id, "type": "Tower", "rarity": card.rarity,
                        "weight": rules["poolWeight"][card.rarity]} for card in cards]}]


# ---- Texts -----------------------------------------------------------------------------------------------------

def write_texts(code, words):
    """One language's text file: names, titles and descriptions of the cards and their skills."""
    titles = words.get("titles", {})
    lines = ['<?xml version="1.0" encoding="utf-8"?>', "<texts>"]

    def add(tag, text):
        lines.append(f'    <string name={quoteattr(tag)} text={quoteattr(text)}/>')

    for card in cards:
        name, text = words["cards"][card.id] if "cards" in words else (card.row["name"], card.row["text"])
        add(f"PIS{card.id}Name", name)
        for number in (0, 1):
            title = card.specials[number].title if number < len(card.specials) else "-"
            add(f"PIS{card.id}Desc{number + 1}", titles[title] if titles and title != "-" else title)
        add(f"PIS{card.id}Desc3", text)
        add(f"PIS{card.id}Desc4", "")
    for row in combat["levelPerks"]:
        name, text = words["perks"][str(row["id"])] if "perks" in words else (row["name"], row["text"])
        add(f"txtLevelPerk{row['id']}Name", name)
        add(f"txtLevelPerk{row['id']}Desc", text)
    lines.append("</texts>\n")
    path = CONTENT / "bundles/localization" / f"PIS-{code}.xml"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text("\n".join(lines), encoding="utf-8")


def write(path, document):
    """JSON with one record a line, so that a change of balance reads well in a diff."""
    path = CONTENT / path
    path.parent.mkdir(parents=True, exist_ok=True)
    parts = []
    for key, value in document.items():
        if isinstance(value, list) and value and isinstance(value[0], dict):
            rows = ",\n".join(json.dumps(record, ensure_ascii=False, separators=(",", ":")) for record in value)
            parts.append(f"{json.dumps(key)}:[\n{rows}\n]")
        else:
            parts.append(f"{json.dumps(key)}:{json.dumps(value, ensure_ascii=False)}")
    path.write_text("{\n" + ",\n".join(parts) + "\n}\n", encoding="utf-8")


def main():
    data, databases = "bundles/data/", "resources/DB/"
    effects, abilities, perks = effect_records(), ability_records(), []
    towers = tower_records(perks)
    level_perks = level_perk_records(effects)

    write(data + "players.json", {"playerStatic": player_records()})
    write(data + "inventory.json", {"inventory": [{"title": "Towers", "subtitle": "", "type": "Tower", "rosterCount": 5}],
                                    "UseNativeScrollRect": True})
    write(data + "inventoryUpgrade.json", {"upgrade": upgrade_records()})
    write(data + "cardPools.json", {"pools": pool_records()})
    write(data + "expMods.json", {"damageLevelBuffs": [1.0, 1.0], "creepHPBuffs": [1.0, 1.0]})

    write(databases + "TowerDB.json", {"towerList": towers})
    write(databases + "CreepDB.json", {"creepList": creep_records()})
    write(databases + "EffectDB.json", {"effectList": effects})
    write(databases + "AbilityDB.json", {"rscIcon": "Sprites/Icons/Spark", "abilityList": abilities})
    write(databases + "PerkDB.json", {"rscIcon": "Sprites/Icons/Hammer", "perkList": perks})
    write(databases + "RscDB.json", {"rscList": combat["resources"]})
    table = combat["damageTable"]
    write(databases + "DamageTableDB.json", {
        "armorTypeList": [{"name": name, "modifiers": modifiers} for name, *modifiers in table["armorTypes"]],
        "damageTypeList": [{"name": name} for name in table["damageTypes"]]})
    write(databases + "ShootObjects.json", {"shootObjects": shot_records()})
    write(databases + "TrapObjects.json", {"trapObjects": trap_records()})
    write("bundles/databases/LevelPerkDB.json", {"lvlPerkList": level_perks,
                                                 "availablePerkList": [record["StaticPerkId"] for record in level_perks]})

    write_texts("EN", {})
    for words in sorted((HERE / "texts").glob("*.json")):
        write_texts(words.stem, json.loads(words.read_text(encoding="utf-8")))
    print(f"{len(towers)} cards, {len(effects)} effects, {len(abilities)} abilities, {len(perks)} perks")


if __name__ == "__main__":
    main()
