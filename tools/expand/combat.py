"""Generates what a match knows about the cards: towers, effects, abilities, perks, skills, shots and traps.

Stars change `damageMultiplier` and `cooldownMultiplier`. Card levels, and upgrades in a match, use perks that add to the
base value. So a match uses the numbers that the card's window shows. Fields that a record leaves out have the game's
defaults.
"""
from design import AIMS, STARS, UPGRADES, read_words, tidy
from source import NUMBER, enumeration

FOREVER = 99999
SHOWN_ON_UNIT = {"Slow", "Burn", "Poison", "Stun"}  # icons that also have a layout in layouts/battle/effects


def ranged(field, value):
    """Returns the field with its value. Damage is one number in the design, but a range in the records."""
    return {field + "Min": value, field + "Max": value} if field in ("damage", "switchDamage") else {field: value}


class Family:
    """An effect or an ability. It has one record, or one for each number of stars if merging changes it."""

    def __init__(self, name, record, card, place):
        self.name, self.record, self.card, self.place = name, record, card, place
        self.ids, self.targets = [], []

    def number(self, grows):
        record = self.record
        if "idByStars" in record:
            self.ids = record.list("idByStars", int, length=STARS)
        elif "id" in record or self.card is None:
            self.ids = [record.get("id", int)]
            if grows:
                record.fail("id", "its values change with the stars, so it needs idByStars or no id")
        else:
            first = 1000 + self.card.id * 100 + self.place * 10
            self.ids = list(range(first, first + (STARS if grows else 1)))

    def grows(self):
        return any(any(target.special.byStars) for target in self.targets)

    def at(self, stars):
        return self.ids[min(stars, len(self.ids) - 1)]


class Combat:
    def __init__(self, design):
        self.design, self.perks, self.skillWords = design, [], {}
        self.effects = self.families("effect", design.sharedEffects)
        self.abilities = self.families("ability", {})
        for card in design.cards:
            for owner, families in (("effect", self.effects), ("ability", self.abilities)):
                for target in card.targets(owner):
                    families[target.record.check(owner, target.name, families)].targets.append(target)

        self.effectRecords = self.records(self.effects, self.effect_records)
        self.abilityRecords = self.records(self.abilities, self.ability_records)
        self.towerRecords = [self.tower_record(card) for card in design.cards]
        skills = [(skill.get("id", int), skill, card) for card in design.cards for skill in card.record.records("skill")]
        design.unique([skill[:2] for skill in skills], "id")
        self.skillRecords = [self.skill_record(*skill) for skill in sorted(skills, key=lambda skill: skill[0])]
        self.shotRecords = [self.shot_record(*shot) for shot in design.shots.items()]
        self.trapRecords = [self.trap_record(*trap) for trap in design.traps.items()]

    # ---------------------------------------------------------------- effects and abilities

    def families(self, kind, shared):
        found = [Family(name, record, None, 0) for name, record in shared.items()]
        for card in self.design.cards:
            own = card.record.record(kind, {}).named()
            found += [Family(name, record, card, place) for place, (name, record) in enumerate(own.items())]
        self.design.unique([(family.name, family.record) for family in found], "name")
        return {family.name: family for family in found}

    def records(self, families, make):
        records = [record | {"source": family.record.file} for family in families.values() for record in make(family)]
        self.design.unique([(id, family.record) for family in families.values() for id in family.ids], "id")
        return sorted(records, key=lambda record: record["prefabID"])

    def effect_records(self, family):
        source = family.record
        table = source.record("statsByStars", {})
        byStars = {field: table.list(field, NUMBER, length=STARS) for field in table.table}
        family.number(family.grows() or bool(byStars))
        icon = source.get("icon", str)
        shared = {"icon": self.design.picture(source, "icon", "Pictures/Effect/" + icon),
                  "effType": source.kind("type", "EffType"), "duration": source.get("duration", NUMBER, FOREVER)}
        if icon in SHOWN_ON_UNIT:
            shared["activeVisualEffect"] = "battle/effects/" + icon
        if mark := source.word("mark", ("Help", "Harm"), None):  # for effects on towers
            shared["activeVisualEffect"] = f"battle/effects/{mark}Mark"
        fixed = source.record("stats", {}).rest()
        shared |= source.rest()

        for stars, id in enumerate(family.ids):
            name = f"{family.name} {stars + 1}" if byStars else family.name
            record = {"prefabID": id, "name": name} | shared | {"stats": {}}
            values = fixed | {field: values[stars] for field, values in byStars.items()}
            for field, value in (values | {target.field: target.at(stars) for target in family.targets}).items():
                (record if field == "duration" else record["stats"]).update(ranged(field, value))
            yield record

    def ability_records(self, family):
        source = family.record
        model = self.abilities[source.word("like", self.abilities, family.name)]
        effects = [self.effects[name] for name in source.words("effects", self.effects)]
        family.number(model.grows() or any(len(effect.ids) > 1 for effect in effects))
        factor = source.get("factor", NUMBER, 1)
        for stars, id in enumerate(family.ids):
            low, high, stats = 0, 0, {}
            if source.get("cardDamage", bool, False):
                (low, high), stats["damagePerLevel"] = family.card.damage_range(), True
            for target in model.targets:
                target.record.check("field", target.field, ["damage"])
                low = high = target.at(stars)
            stats.update(aoeRange=source.get("area", NUMBER), damageMin=tidy(low * factor), damageMax=tidy(high * factor))
            if effects:
                stats["effectOnHitIDList"] = [effect.at(stars) for effect in effects]
            yield {"prefabID": id, "name": family.name, "desp": source.get("about", str),
                   "icon": f"Sprites/Icons/Tower_{family.card.id}_Icon", "requireTargetSelection": False, "cost": 0, "stats": stats}

    @staticmethod
    def ids(record, field, families, stars):
        return [families[name].at(stars) for name in record.words(field, families)]

    # ---------------------------------------------------------------- towers

    def tower_record(self, card):
        source, attack = card.record, card.attack
        record = {"PlayerInfoStaticId": card.id, "prefabID": card.templateId,
                  "unitName": source.get("unitName", str, card.name + " Tower"),
                  "icon": f"Sprites/Icons/Tower_{card.id}_Icon", "desp": card.text,
                  "towerType": enumeration("TowerType")[card.kind],
                  "towerElement": source.kind("element", "TowerElement", "None"),
                  "mergeEffect": source.kind("merge", "MergeEffect", "Random"),
                  "targetMode": enumeration("TargetMode")[AIMS[card.aim][0]],
                  "resetTargetOnAttack": card.aim in ("Spread", "Random") or card.moreTargets > 0 or None,
                  "look": source.get("look", str, None), "trapObject": card.trap.word("lays", self.design.traps, None)}
        for word, field in (("shot", "shootObject"), ("critShot", "critShootObject"),
                            ("specialShot", "uniqueShootObject"), ("show", "shootEffectObj")):
            record[field] = attack.word(word, self.design.shots, None)
        if "show" in attack:
            record["shootEffectDuration"] = self.design.shots[record["shootEffectObj"]].get("seconds", NUMBER)
        record["onHitBehavioursSource"] = self.components(card, "behaviour")
        record["scripts"] = self.components(card, "script")
        record |= source.record("tower", {}).rest()

        parts = {name: source.record(name, {}) for name in ("gives", "switch", "timer")}
        further = source.record("stats", {}).rest()
        record["statsList"] = [self.tower_stats(card, stars, further, **parts) for stars in range(STARS)]
        for upgrade in range(1, UPGRADES):
            record[f"dmgPerkIdsLevel{upgrade}"] = self.add_perks(card, upgrade=upgrade)
        for level in range(1, card.levels):
            record[f"cardPerkIdsLevel{level}"] = self.add_perks(card, level=level)
        return {field: value for field, value in record.items() if value is not None} | {"source": source.file}

    @staticmethod
    def components(card, kind):
        found = [{kind: each.get("class", str)} | each.rest() for each in card.record.records(kind)]
        byClass = {each[kind]: each for each in found}
        for target in card.targets(kind):
            byClass[target.record.check(kind, target.name, byClass)][target.field] = target.at()
        return found or None

    def tower_stats(self, card, stars, further, gives, switch, timer):
        attack, rules = card.attack, self.design.rules
        low, high = card.damage_range()
        stats = {"cost": [10, 0], "damageMin": low, "damageMax": high, "cooldown": card.every,
                 "cooldownMultiplier": card.speed_by_stars()[stars], "attackRange": card.reach}
        if not card.isTrap:
            stats["damageMultiplier"] = card.damage_by_stars()[stars]
        if card.power != 0:
            stats.update(critChance=attack.get("critChance", NUMBER, rules.critChance),
                         critMultiplier=rules.critMultiplier)
        if card.area:
            stats.update(aoeRange=card.area, aoeDamageRatio=card.splash)
        if card.moreTargets:
            stats["bonusTargets"] = card.moreTargets
        if "ammo" in attack:
            ammo = attack.record("ammo")
            refill = self.design.cards[ammo.check("refillBy", ammo.get("refillBy", int), range(len(self.design.cards)))]
            stats.update(useAmmo=True, maxAmmo=ammo.get("max", int), refillAmmo=refill.templateId)
        if "phases" in attack:
            stats["saiyanPhaseCooldowns"] = attack.list("phases", NUMBER)

        if "every" in switch or card.isTrap:
            stats["switchInterval"] = switch.get("every", int, 1)
        if "area" in switch:
            stats.update(switchAOERange=switch.get("area", NUMBER), switchAOEDamageRatio=switch.get("splash", NUMBER))
        if timer.table:
            stats |= self.timer_stats(card, stars, timer)

        for word, field in (("onHit", "effectOnHitIDList"), ("itself", "effectOnHitIDList"),
                            ("neighbours", "supportEffectIDList"), ("whenSwitched", "switchOnHitIDList")):
            if ids := self.ids(gives, word, self.effects, stars):
                stats[field] = ids
        if "itself" in gives:
            if "onHit" in gives:
                gives.fail("itself", "can't be used together with onHit, because a tower has one list for both")
            stats["effectOnHitChance"] = 0
        if "whenSwitched" in gives:
            stats["useSwitchEffects"] = True
        for word, field in (("abilities", "switchAbilityIDList"), ("specialAbilities", "specialAbilityIDList")):
            if ids := self.ids(card.trap, word, self.abilities, stars):
                stats[field] = ids
        if "abilities" in card.trap and card.kind in ("Trap", "Claymore"):
            stats["useTrapAbility"] = True

        stats |= further
        for target in card.targets("tower"):
            if target.field == "switchDamage":
                stats["useSwitchDamage"] = True
            if not target.perksOnly:
                stats |= self.stat(target.field, target.at(stars))
        return stats

    @staticmethod
    def stat(field, value):
        return {field: [value, 0]} if field == "rscGain" else ranged(field, value)

    def timer_stats(self, card, stars, timer):
        dividing = {special.title: special for special in card.specials if special.divides}
        like = timer.word("fasterLike", dividing, None)
        stats = {"timeInterval": timer.get("every", NUMBER),
                 "timeIntervalMultiplier": dividing[like].byStars[stars] if like else 1}
        if not timer.get("silent", bool, False):
            stats.update(hasTimeTriggeredEffect=True, timeTriggeredEffectDuration=1,
                         timeTriggeredEffect=self.ids(timer, "effects", self.effects, stars))
            if timer.get("onItself", bool, False):
                stats["isTimeEffectSelf"] = True
        return stats

    # ---------------------------------------------------------------- what a card level or an upgrade adds

    def add_perks(self, card, level=0, upgrade=0):
        """Adds the perks of one card level or upgrade, and returns their ids."""
        if upgrade:
            added = card.upgrade_damage(upgrade) - card.upgrade_damage(upgrade - 1)
            varies = round(added * card.spread)
            low, high = added - varies, added + varies
        else:
            low, high = (now - before for now, before in zip(card.damage_range(level), card.damage_range(level - 1)))

        changes = {"tower": {}, "effect": {}, "ability": {}}
        own = [family for family in self.abilities.values() if family.card is card]
        if low or high:
            changes["tower"][""] = {"damageMin": low, "damageMax": high}
            for family in own:
                if family.record.get("cardDamage", bool, False):
                    changes["ability"][family.name] = {"damageMin": low, "damageMax": high}
        for special in card.specials:
            before = special.at(level=max(level - 1, 0), upgrade=max(upgrade - 1, 0))
            if change := special.at(level=level, upgrade=upgrade) - before:
                for target in special.targets:
                    changed = changes[target.owner].setdefault(target.name, {})
                    changed |= self.stat(target.field, tidy(change * target.scale))
        plain = dict(changes["ability"])
        for family in own:
            if (model := family.record.get("like", str, family.name)) in plain:
                factor = family.record.get("factor", NUMBER, 1)
                changes["ability"][family.name] = {field: tidy(value * factor) for field, value in plain[model].items()}

        ids, first = [], 100000 + card.id * 200 + (150 + upgrade * 8 if upgrade else level * 8)
        name = f"{card.name} upgrade {upgrade}" if upgrade else f"{card.name} level {level}"
        for owner, families in (("tower", None), ("effect", self.effects), ("ability", self.abilities)):
            for changed, stats in changes[owner].items():
                ids.append(first + len(ids))
                self.perks.append({
                    "prefabID": ids[-1], "name": name, "type": enumeration("PerkType")["Modify" + owner.title()],
                    "effType": 0, owner + "PIDList": families[changed].ids if families else [card.templateId],
                    "effect": {"effType": 0, "duration": stats.pop("duration", 0), "stats": stats}})
        return ids

    # ---------------------------------------------------------------- skills, shots, traps

    def skill_record(self, id, source, card):
        self.skillWords[id] = words = read_words(source)
        record = {"perk": source.get("class", str), "towerStaticId": card.id, "prefabID": id, "StaticPerkId": id,
                  "perkName": words["EN"][0], "perkDescription": words["EN"][1],
                  "perkIcon": self.design.picture(source, "icon", source.get("icon", str)),
                  "unlockLevel": source.get("unlockLevel", int), "unlockSeason": source.get("unlockSeason", int, 0)}
        if not card.shown_level(0) + 1 < record["unlockLevel"] <= card.shown_level(card.levels):
            source.fail("unlockLevel", "must be above the card's first level, and not above its last one")
        for field, value in source.rest().items():
            record[field] = self.named_effect(source.record(field)) if isinstance(value, dict) else value
        return record | {"source": source.file}

    def named_effect(self, source):
        if "effect" in source:
            return self.effects[source.word("effect", self.effects)].at(0)
        way = "effectIndexByStars" if "effectIndexByStars" in source else "effectByStars"
        ids = [self.effects[source.word(way, self.effects)].at(stars) for stars in range(STARS)]
        places = [record["prefabID"] for record in self.effectRecords]
        return ids if way == "effectByStars" else [places.index(id) for id in ids]

    def shot_record(self, name, source):
        record = {"name": name, "type": source.kind("type", "Type", header="ShootObject.h")}
        kind, look = source.get("type", str), {"useUnitColours": False}
        if kind == "Projectile":
            record.update(speed=source.get("speed", NUMBER), elevation=source.get("elevation", NUMBER, 0))
        elif kind == "Beam":
            record.update(beamDuration=source.get("seconds", NUMBER), startWidth=source.get("width", NUMBER))
        elif kind == "Lightning":
            record.update(timeOfZap=source.get("seconds", NUMBER), lightningWidth=source.get("width", NUMBER, 0.05))
        else:
            record.update(effectDuration=source.get("seconds", NUMBER))
        if kind in ("Beam", "Lightning"):
            record["colour"] = self.design.colour(source, "colour")
        else:
            look["projSprite"] = self.design.picture(source, "picture", "Pictures/Shot/" + source.get("picture", str))
        if sound := source.get("sound", str, None):
            record["shootSound"] = "Shot_" + sound
        if size := source.get("size", NUMBER, None):
            look.update(scaleOverTime=True, startScale=size, endScale=size)
        if spin := source.get("spin", NUMBER, None):
            look.update(rotateOverTime=True, rotateSpeed=spin)
        return record | {"visControl": look}

    def trap_record(self, name, source):
        picture = self.design.picture(source, "picture", "Pictures/Trap/" + source.get("picture", str))
        return ({"trap": source.get("class", str, "TrapObject"), "name": name} | source.rest() |
                {"visControl": {"useUnitColours": False, "projSprite": picture}, "source": source.file})
