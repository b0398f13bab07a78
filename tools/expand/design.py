"""The files of content/cards as objects, and the numbers that are calculated from them."""
import re

from source import NUMBER, Mistake, Record, enumeration, read

STARS, UPGRADES = 7, 5
LANGUAGES = ("EN", "DE", "HI", "ZH")
UNITS = {"": "None", "%": "Percent", "s": "Seconds"}
# The designer's word for each way of aiming, with the tower's target mode and the word in the card's window.
AIMS = {
    "None": ("NearestToDestination", "None"),
    "Front": ("NearestToDestination", "Front"),
    "Spread": ("NearestToDestinationNoStatusEffect", "Front"),
    "Strongest": ("MostHP", "Strongest"),
    "Weakest": ("LeastHP", "Weakest"),
    "Random": ("Random", "Random"),
    "All": ("NearestToDestination", "All"),
    "Trap": ("NearestToDestination", "Trap"),
}


def tidy(value):
    """Returns a short, stable number: an integer if possible, or at most four decimals."""
    value = round(value, 4)
    return int(value) if value == int(value) else value


def read_words(record):
    """Returns the name and text in each language."""
    words = record.record("words")
    said = {code: words.record(code) for code in LANGUAGES}
    return {code: (each.get("name", str), each.get("text", str)) for code, each in said.items()}


class Rules:
    def __init__(self, record, levels):
        self.levels = levels
        for name in ("damagePerSecond", "growthPerCardLevel", "splashPrice", "targetPrice", "critChance",
                     "critMultiplier"):
            setattr(self, name, record.get(name, NUMBER))
        for name in ("damageByStars", "speedByStars", "trapDamageByStars", "trapSpeedByStars"):
            setattr(self, name, record.list(name, NUMBER, length=STARS))
        for name in ("rarityBonus", "poolWeight"):
            table = record.record(name)
            setattr(self, name, {rarity: table.get(rarity, NUMBER) for rarity in levels})
        self.damageByUpgrades = record.list("damageByUpgrades", NUMBER, length=UPGRADES)
        self.ranges = {name: (each.get("reach", NUMBER), each.get("price", NUMBER))
                       for name, each in record.record("range").named().items()}


class Target:
    """A field of the match that a special value sets."""

    def __init__(self, record, special):
        self.record, self.special = record, special
        self.owner = next((kind for kind in ("effect", "ability", "behaviour", "script") if kind in record), "tower")
        self.name = record.get(self.owner, str) if self.owner != "tower" else ""
        self.field = record.get("field", str)
        self.scale, self.offset = record.get("scale", NUMBER, 1), record.get("offset", NUMBER, 0)
        # If set, only the tower's perks contain this field, not its record. The card's rule in the game has a base
        # value of its own, to which it adds the perks.
        self.perksOnly = record.get("perksOnly", bool, False)

    def at(self, stars=0):
        return tidy(self.offset + self.scale * self.special.at(stars=stars))


class Special:
    """A special value of a card: what its window shows, and which fields of the match it sets."""

    def __init__(self, record, design):
        self.title, self.unit = record.word("title", design.titles), record.word("unit", UNITS, "")
        self.value = record.get("value", NUMBER)
        self.perLevel, self.perUpgrade = record.get("perCardLevel", NUMBER, 0), record.get("perUpgrade", NUMBER, 0)

        ways = [name for name in ("perStar", "addedByStars", "dividedByStars", "growsLike") if name in record]
        if len(ways) > 1:
            record.fail(ways[1], f"can't be used together with {ways[0]}")
        like = record.word("growsLike", ("damage", "speed"), None)
        divisors = record.list("dividedByStars", NUMBER, design.rules.speedByStars if like == "speed" else None, STARS)
        added = record.list("addedByStars", NUMBER, None, STARS)
        perStar = record.get("perStar", NUMBER, 0)
        if like == "damage":
            added = [self.value * (factor - 1) for factor in design.rules.damageByStars]
        self.divides = divisors is not None
        self.byStars = [tidy(value) for value in divisors or added or [perStar * stars for stars in range(STARS)]]

        self.targets = [Target(each, self) for each in record.records("sets")]
        self.whole = record.get("whole", bool, False) or any(target.field == "rscGain" for target in self.targets)
        for target in self.targets:
            if target.owner in ("behaviour", "script") and (self.perLevel or self.perUpgrade or any(self.byStars)):
                target.record.fail(target.owner, "its fields can't grow, so let it read the tower's customStat instead")

    def at(self, level=0, stars=0, upgrade=0):
        added = 0 if self.divides else self.byStars[stars]
        value = self.value + self.perLevel * level + added + self.perUpgrade * upgrade
        return tidy(int(value) if self.whole else value)


class Card:
    """What both the collection and the match need to know about a card. The rest is read directly from `record`."""

    def __init__(self, record, design):
        self.record, self.rules = record, design.rules
        self.id = record.get("id", int)
        self.templateId = record.get("templateId", int, self.id)
        self.rarity = record.word("rarity", self.rules.levels)
        self.levels = self.rules.levels[self.rarity]
        self.kind = record.word("kind", enumeration("TowerType"), "Turret")
        self.words = read_words(record)
        self.name, self.text = self.words["EN"]

        self.attack, self.trap = record.record("attack"), record.record("trap", {})
        self.aim, self.every = self.attack.word("aim", AIMS), self.attack.get("every", NUMBER)
        self.reach, self.rangePrice = self.rules.ranges[self.attack.word("range", self.rules.ranges)]
        self.power, self.spread = self.attack.get("power", NUMBER, 1), self.attack.get("spread", NUMBER, 0)
        self.area, self.splash = self.attack.get("area", NUMBER, 0), self.attack.get("splash", NUMBER, 0)
        self.moreTargets = self.attack.get("moreTargets", int, 0)
        self.fasterByStars = self.attack.get("fasterByStars", bool, True)
        self.isTrap = self.trap.get("everyAttack", bool, False)
        self.isSupport = self.power == 0 and self.kind not in ("Resource", "Growth", "Tide")
        if self.every <= 0:
            self.attack.fail("every", "must be more than 0")

        self.specials = [Special(each, design) for each in record.records("special")]
        if len(self.specials) > 2:
            record.fail("special", "a card's window only has room for two")

    def targets(self, owner, name=None):
        return [target for special in self.specials for target in special.targets
                if target.owner == owner and name in (None, target.name)]

    def shown_level(self, level):
        """Returns the level that players see, from 0. Rarer cards begin higher, so that all end at the same level."""
        return level + max(self.rules.levels.values()) - self.levels

    def damage(self, level=0):
        """Returns the damage of one attack. It depends on the card's rarity, level and `power` and on the time between
        attacks, and is reduced by the price of its range, splash damage and additional targets."""
        rules = self.rules
        if self.power == 0:
            return 0
        growth = rules.growthPerCardLevel ** self.shown_level(level)
        perSecond = rules.damagePerSecond * rules.rarityBonus[self.rarity] * growth
        price = self.rangePrice * (1 + rules.splashPrice * self.area * self.splash)
        price *= 1 + rules.targetPrice * self.moreTargets
        return max(1, round(perSecond * self.power * self.every / price))

    def damage_range(self, level=0):
        damage = self.damage(level)
        return round(damage * (1 - self.spread)), round(damage * (1 + self.spread))

    def upgrade_damage(self, upgrade):
        return round(self.damage(self.levels // 2) * self.rules.damageByUpgrades[upgrade])

    def damage_by_stars(self):
        return self.rules.trapDamageByStars if self.isTrap else self.rules.damageByStars

    def speed_by_stars(self):
        if not self.fasterByStars or self.isSupport:
            return [1] * STARS
        return self.rules.trapSpeedByStars if self.isTrap else self.rules.speedByStars


class Design:
    def __init__(self, content):
        self.content, self.files = content, []
        upgrades = read(content, "bundles/data/inventoryUpgrade.json")["upgrade"]
        self.rules = Rules(self.read("rules.toml"), {row["rarity"]: len(row["required"]) for row in upgrades})
        self.titles = {title: {"EN": title} | {code: each.get(code, str) for code in LANGUAGES[1:]}
                       for title, each in self.read("titles.toml").named().items()}
        self.shots, self.traps = self.read("shots.toml").named(), self.read("traps.toml").named()
        self.sharedEffects = self.read("effects.toml").record("effect").named()

        cards = (Card(self.read("towers/" + path.name), self) for path in sorted((content / "cards/towers").iterdir())
                 if path.suffix == ".toml")
        self.cards = sorted(cards, key=lambda card: card.id)
        for position, card in enumerate(self.cards):
            if card.id != position:
                card.record.fail("id", f"ids must count up from 0 without gaps or duplicates, and the next one is {position}")
            for picture in (f"Sprites/Players/Tower_{card.id}", f"Sprites/Icons/Tower_{card.id}_Icon"):
                self.picture(card.record, "id", picture)
        self.unique([(card.templateId, card.record) for card in self.cards], "templateId")

    def read(self, name):
        if not (self.content / "cards" / name).is_file():
            raise Mistake(f"content/cards/{name} is missing")
        self.files.append(Record.read(self.content / "cards" / name, self.content))
        return self.files[-1]

    def picture(self, record, field, name):
        if not (self.content / "resources" / f"{name}.svg").is_file():
            record.fail(field, f"content/resources/{name}.svg is missing")
        return name

    @staticmethod
    def colour(record, field):
        if not re.fullmatch(r"#[0-9A-Fa-f]{6}", record.get(field, str)):
            record.fail(field, 'must be a colour such as "#FF8800"')
        return record.get(field, str)

    @staticmethod
    def unique(keyed, field):
        seen = {}
        for key, record in keyed:
            if seen.setdefault(key, record) is not record:
                record.fail(field, f"{key} is already used in {seen[key].file}")

    def finish(self):
        for file in self.files:
            file.finish()
