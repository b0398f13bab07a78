"""Generates the special events of a year with their opponents, and a point event for each month."""
import random
from datetime import datetime, timedelta

import collection
from design import LANGUAGES
from source import NUMBER, Record, enumeration

ORIGIN = "content/events/events.toml"
DECK_SIZE, WEEKS = 5, 52
PLAIN_YEAR = 2025  # the times of the events are written for a year without 29 February


def ticks(time):
    return (time - datetime.min) // timedelta(seconds=1) * 10_000_000


def sample(items, count, chance):
    """Returns random items. Uses only random(), which gives the same numbers in every version of Python."""
    return sorted(items, key=lambda _: chance.random())[:count]


def translations(source, name):
    return source.list(name, str, length=len(LANGUAGES))


def rewards(source):
    def reward(number, text):
        kind, *rest = text.split()
        source.check("rewards", kind, ("Coins", "Gems", "EventTicket", "Card", "Emote", "Chest"))
        if not rest or kind == "Card" and len(rest) != 2:
            source.fail("rewards", f'"{text}" is incomplete')
        if kind == "Chest":
            chest = source.check("rewards", rest[0], enumeration("ChestType"))
            fields = {"amount": 1, "rewardId": chest, "rewardArena": int(rest[1]) if rest[1:] else 0}
        elif kind == "Emote":
            fields = {"amount": 1, "rewardId": rest[0]}
        else:
            fields = {"amount": int(rest[-1]), "rewardId": rest[0] if kind == "Card" else ""}
        return {"rewardType": kind, "uniqueID": number} | fields

    return [reward(number, text) for number, text in enumerate(source.list("rewards", str), 1)]


class SpecialEvents:
    def __init__(self, source, design, texts):
        self.source, self.texts = source, texts
        self.chance = random.Random(source.get("seed", int))
        self.cards = {card.name: card for card in design.cards}
        roles = [enumeration("CardRole")[role] for role in ("Attack", "AOE")]
        self.fighters = [card for card in design.cards if collection.card_record(card, design)["category1"] in roles]
        self.level = source.get("cardLevel", int)
        top = max(design.rules.levels.values())
        self.levels = {rarity.lower() + "Level": self.level - (top - count + 1)
                       for rarity, count in design.rules.levels.items()}
        self.words, self.bots, self.runs = (source.record(name) for name in ("words", "opponents", "run"))
        self.runs = self.runs.named()
        self.templates, self.roads, self.files = [], {}, {}

    def named(self, source, field, names=None):
        return [self.cards[source.check(field, name, self.cards)] for name in names or source.list(field, str)]

    def add_template(self, name, kind, run, source, title, rows, presets=(), allowed=()):
        """Adds a template and returns its name. Sets every field, because the defaults don't suit these events."""
        wins, losses, tickets = (run.get(field, int) for field in ("wins", "losses", "tickets"))
        length = [text.format(wins=wins, losses=losses, level=self.level) for text in translations(self.words, "run")]
        self.texts.add("SpecialEvents", f"{name}|Title", title, ORIGIN)
        for number, row in enumerate([*rows, *([translations(self.words, "swap")] if allowed else []), length]):
            self.texts.add("SpecialEvents", f"{name}|Message{number}", row, ORIGIN)
        self.roads[kind] = rewards(run)
        rosters = [[card.id for card in preset] for preset in presets]
        self.templates.append({
            "templateId": name, "eventName": title[0], "eventGraphicIndex": source.get("picture", int),
            "eventType": kind, "localizationKey": name, "cassettePath": name if kind == "Feature" else "",
            "towerName": presets[0][0].name if kind == "Feature" else "", "recordingsReady": False,
            "recordingsNote": "", "totalMatches": wins + losses - 1, "maxWins": wins, "maxLoses": losses,
            "maxEntry": run.get("entries", int), "eventCostGems": run.get("gems", int), "allowUseTickets": tickets > 0,
            "eventCostTickets": tickets, "firstEntryFree": True, "allowRetryEvent": run.get("retries", int) > 0,
            "retryEventCostGems": run.get("retryGems", int), "maxRetries": run.get("retries", int),
            "collectRewardsEachMatch": run.get("paysEachWin", bool), "arenaUnlock": 0, "useEventRoster": bool(allowed),
            "rosterIncludesInventory": False, "validEventIds": [card.id for card in allowed],
            "eventRosterIds": rosters[0] if rosters else [], "additionalRosters": [{"ids": ids} for ids in rosters[1:]],
            **self.levels, "critOverride": self.source.get("critDamage", NUMBER),
            "startingResources": self.source.get("hammers", int), "durationDays": run.get("days", int),
            "cooldownDays": 0, "weight": 1, "allowedSeasons": []})
        return name

    def add_opponents(self, name, run, damage, decks):
        """Adds an event's opponents. `decks` returns their decks for one number of wins. Fields that are named
        after trophies contain wins."""
        first, last = damage
        levels = {name + end: level for name, level in self.levels.items() for end in ("Min", "Max")}
        wins, loadouts = run.get("wins", int), []
        for won in range(wins):
            for deck in decks():
                loadouts.append({"Id": len(loadouts), "trophyBracketMin": won, "trophyBracketMax": won,
                                 "statSuppressor": round(first + (last - first) * won / max(wins - 1, 1), 2), **levels,
                                 "cardID": [card.id for card in deck],
                                 "aiGoal": self.bots.list("goals", int, length=DECK_SIZE)})
        self.files[f"SpecialEventAILoadout_{name}"] = {"trophyLoadout": loadouts}

    def several(self, deal):
        return lambda: [deal() for _ in range(self.bots.get("forEachWin", int))]

    def deck_from(self, cards, fixed=()):
        fighters = [card for card in cards if card in self.fighters]
        deck = [*fixed, *sample(fighters, self.bots.get("fighters", int) - len(fixed), self.chance)]
        return deck + sample([card for card in cards if card not in fighters], DECK_SIZE - len(deck), self.chance)

    def add_draft(self, source):
        groups, run = source.record("groups"), self.runs["draft"]
        pairs = [self.named(groups, group) for group in source.list("pairs", str, length=DECK_SIZE)]
        profiles = [[sample(group, 2, self.chance) for group in pairs] for _ in range(source.get("profiles", int))]
        self.files["DraftingEventPairs"] = self.levels | {"drafts": [
            {"draftId": number, "draftPairs": [{"towerID1": one.id, "towerID2": other.id} for one, other in profile]}
            for number, profile in enumerate(profiles)]}
        self.add_opponents("Draft", run, source.list("damage", NUMBER, length=2),
                           self.several(lambda: [sample(group, 1, self.chance)[0] for group in pairs]))
        return self.add_template("draft", "Draft", run, source, translations(source, "title"), source.list("text", list))

    def add_mirror(self, source):
        decks, run = [self.named(source, "decks", deck) for deck in source.list("decks", list)], self.runs["mirror"]
        self.add_opponents("Mirror", run, source.list("damage", NUMBER, length=2), lambda: decks)
        return self.add_template("mirror", "Mirror", run, source, translations(source, "title"),
                                 source.list("text", list), presets=decks)

    def offered(self, source, weeks):
        return list(dict.fromkeys(self.named(source, "cards") + self.named(weeks, "staples")))

    def add_feature(self, source, weeks):
        card, run = self.cards[source.word("card", self.cards)], self.runs["weekly"]
        allowed = [each for each in self.offered(source, weeks) if each is not card]
        names, about = zip(*(card.words[code] for code in LANGUAGES))
        title, lead = ([text.format(card=name) for text, name in zip(translations(self.words, field), names)]
                       for field in ("featureTitle", "feature"))
        self.add_opponents(f"Feature_{source.get('picture', int)}", run, weeks.list("featureDamage", NUMBER, length=2),
                           self.several(lambda: self.deck_from(allowed, [card])))
        return self.add_template("feature_" + card.name.lower().replace(" ", "_"), "Feature", run, source, title,
                                 [lead, list(about)], [[card]], allowed)

    def add_rule(self, kind, source, weeks):
        allowed, run = self.offered(source, weeks), self.runs["weekly"]
        self.add_opponents(kind, run, source.list("damage", NUMBER, length=2),
                           self.several(lambda: self.deck_from(allowed)))
        return self.add_template(kind.lower(), kind, run, source, translations(source, "title"),
                                 source.list("text", list), allowed=allowed)

    def add_weeks(self, weeks):
        features = [self.add_feature(each, weeks) for each in weeks.records("feature")]
        rules = [self.add_rule(weeks.check("rule", kind, enumeration("EventID")), each, weeks)
                 for kind, each in weeks.record("rule").named().items()]
        # Operators may add a featured card without opponents of its own. These are for such cards.
        self.add_opponents("Feature", self.runs["weekly"], weeks.list("featureDamage", NUMBER),
                           self.several(lambda: self.deck_from(self.named(weeks, "staples"))))
        days = timedelta(days=self.runs["weekly"].get("days", int))
        starts = [datetime(PLAIN_YEAR, 1, 1) + week * days for week in range(WEEKS)] + [datetime(PLAIN_YEAR + 1, 1, 1)]
        for week in range(WEEKS):
            turn = rules if week % 2 else features
            yield {"templateId": turn[week // 2 % len(turn)], "uniqueID": f"week{week + 1}", "timeRestricted": True,
                   "repeatYearly": True, "hideWhenFinished": True, "startTime": ticks(starts[week]),
                   "endTime": ticks(starts[week + 1]), "previewTime": ticks(starts[max(week - 1, 0)])}

    def expand(self):
        permanent = [self.add_mirror(self.source.record("mirror")), self.add_draft(self.source.record("draft"))]
        events = [{"templateId": name, "uniqueID": name} for name in permanent]
        events += self.add_weeks(self.source.record("weeks"))
        roads = [{"eventId": enumeration("EventID")[kind], "rewards": road} for kind, road in self.roads.items()]
        return self.files | {"SpecialEventsData": {"specialEventInfos": events},
                             "SpecialEventRewards": {"eventRewardCatalogs": roads},
                             "LiveOpsTemplateCatalog": {"specialEventTemplates": self.templates}}


def point_events(source, texts):
    themes, steps = source.records("theme"), source.list("steps", int)
    files, creeps, months = {}, [], []
    for number, theme in enumerate(themes, 1):
        texts.add("Data", f"PointTheme{number}|Title", translations(theme, "title"), ORIGIN)
        texts.add("Data", f"PointTheme{number}|Description", translations(theme, "text"), ORIGIN)
        theme.list("rewards", str, length=len(steps))
        files[f"PointEventRewards_{number}"] = {
            "rewards": [reward | {"points": points} for reward, points in zip(rewards(theme), steps)]}
        creeps.append({"eventId": number, "eventName": theme.get("name", str), "creepSkin": theme.get("skin", int),
                       "percentChance": source.get("percentInCostume", NUMBER),
                       "baseEventPoints": source.get("perCreep", NUMBER),
                       "speedCreepPointFactor": source.get("speederFactor", NUMBER), "largeCreepPointFactor": 1,
                       "creepExclusions": "boss", "gameModeExclusions": "tutorial"})

    first, last = source.list("years", int, length=2)
    starts = [datetime(year, month, 1) for year in range(first, last + 2) for month in range(1, 13)]
    for start, end in zip(starts[:-12], starts[1:]):
        theme = creeps[len(months) % len(themes)]
        name = f"{theme['eventName']}_{start:%Y_%m}"
        # The game excludes both the start and the end of an event, so each event begins one tick early.
        months.append({"eventName": name, "progressKey": name, "eventId": theme["eventId"],
                       "eventGraphicIndex": theme["eventId"], "eventStartTimeTicks": ticks(start) - 1,
                       "eventEndTimeTicks": ticks(end)})
    return files | {"PointEventData": {"infos": months}, "EventCreepData": {"events": creeps}}


def expand(content, design, texts):
    source = Record.read(content / "events/events.toml", content)
    bundles = {"specialevent": SpecialEvents(source, design, texts).expand(),
               "pointevent": point_events(source.record("points"), texts)}
    source.finish()
    return {f"bundles/{bundle}/{name}.json": fields for bundle, files in bundles.items() for name, fields in files.items()}
