"""Generates the quests' catalog and their texts from content/quests.toml."""
from design import LANGUAGES
from source import Mistake, enumeration, hint, read

ORIGIN = "content/quests.toml"
WEEKS = ("WeekOne", "WeekTwo", "WeekThree", "WeekFour")
WEEK_SECONDS = 7 * 86400
FULL_BOARD = 15
# For each reward: its type, the code of the cards' rarity, and its icon in texts.
REWARDS = {"hearts": ("Hearts", "", 13), "coins": ("Gold", "", 1), "gems": ("Gems", "", 0),
           "common": ("Cards", "0", 10), "rare": ("Cards", "1", 11), "epic": ("Cards", "2", 8)}
KEYS = {"id", "type", "target", "text", "about", "oneMatch", "noLoss", *REWARDS}


def expand(content, design, texts):
    source = read(content, "quests.toml")
    arenas = len(read(content, "bundles/data/arena.json")["arena"])
    starters = [card for card in design.cards if card.record.get("starter", bool, False)]
    for card in starters:
        texts.add("Quests", f"QuestCard{card.id}", [card.words[code][0] for code in LANGUAGES], ORIGIN)
    texts.add("Quests", "QuestFullBoard", [str(FULL_BOARD)] * len(LANGUAGES), ORIGIN)
    variants = {"starters": {"sID": [card.id for card in starters], "sName": [f"QuestCard{card.id}" for card in starters]},
                "fullBoard": {"sID": [FULL_BOARD], "sName": ["QuestFullBoard"]}}
    rows = []

    def known(name, names, quest):
        if name not in names:
            raise Mistake(f'{ORIGIN}: quest {quest.get("id")} has an unknown value "{name}"{hint(name, names)}')
        return name

    def add(quest, category, expire, **fields):
        for key in quest:
            known(key, KEYS, quest)
        wording = source["wording"]
        name = known(quest.get("text", known(quest["type"], enumeration("QuestType"), quest)), wording, quest)
        words = wording.get(f"{name}{quest['target']}", wording[name])
        texts.add("Quests", f"Quest{quest['id']}", words, ORIGIN)
        paid = [key for key in REWARDS if key in quest]
        row = {"ID": quest["id"], "qType": quest["type"], "qCategory": category, "qExpire": expire,
               "qTarget": quest["target"], "qDescription": words[0].replace("{0}", "NUM").replace("{1}", "REPLACE"),
               "gameEndReset": quest.get("oneMatch", False), "pvpGameLossReset": quest.get("noLoss", False),
               "rType": [REWARDS[key][0] for key in paid], "rSpecial": [REWARDS[key][1] for key in paid],
               "rDisplay": [f"<sprite={REWARDS[key][2]}>" + "    " * (key != paid[-1]) for key in paid], **fields}
        if "about" in quest:
            row |= variants[known(quest["about"], variants, quest)]
        # Rewards of coins grow with the arena, so quests that pay coins have a row for each pair of arenas.
        for first in range(0, arenas, 2) if "coins" in quest else [0]:
            unit = source["coinUnit"]["first"] + first * source["coinUnit"]["perArena"]
            last = min(first + 1, arenas - 1) if "coins" in quest else arenas - 1
            amounts = [quest[key] * (unit if key == "coins" else 1) for key in paid]
            rows.append(row | {"rQuantity": amounts, "minArena": first, "maxArena": last})

    for quest in source["ad"]["quests"]:
        add(quest, "Ad", "Duration")
    for group, category, bonus in ((source["daily"], "Daily", "Bonus"), (source["weekly"], "Weekly", "WeeklyBonus")):
        for number, quests in enumerate(group["sets"], 1):
            for quest in quests:
                add(group["pays"] | quest, category, "Duration", Set=number)
        add(group["bonus"], bonus, "Duration")
    season = source["season"]
    for index, (week, quests, bonus) in enumerate(zip(WEEKS, season["weeks"], season["bonuses"], strict=True)):
        for quest in quests:
            add(season["pays"] | quest, week, "Season", lockDuration=index * WEEK_SECONDS)
        add(season["bonusPays"] | bonus, week + "Bonus", "Season", lockDuration=index * WEEK_SECONDS)
    for chain in source["chain"]:
        for index, target in enumerate(chain["targets"]):
            own = chain["firstId"] + index
            follower = own + 1 if index + 1 < len(chain["targets"]) else 0
            pays = {key: chain[key][index] for key in REWARDS if key in chain}
            add({"id": own, "type": chain["type"], "target": target} | pays, "Main", "OnRedeem",
                allowAddMidseason=index == 0, replacedByID=follower, replacedByIDPayer=follower,
                rerollOnComplete=follower == 0 and chain.get("repeats", False))
    return {"bundles/data/quests.json": {"quests": rows}}
