"""Generates the catalog of chests. Most kinds have a record for each arena, and contain more in higher ones."""
from source import NUMBER, enumeration, read

DEAL_FIELDS = ("commonPayout", "rarePayout", "epicPayout", "epicMaxPayout", "legendaryPayout", "newCardCommonPrice",
               "newCardRarePrice", "newCardEpicPrice", "newCardLegendaryPrice")


def record(kind, chest, arena, growth):
    """Returns the record of a chest from `read_chest`. The upper ends of its ranges are exclusive."""
    def grown(amount, what):
        return amount * (1 + growth[what] * arena) if chest["grows"] else amount

    fields = {"chestType": enumeration("ChestType")[kind], "chestName": chest["name"], "cardPool": "BasicCardPool",
              "arena": arena, "goldMin": round(grown(chest["coins"][0], "coins")),
              "goldMax": round(grown(chest["coins"][1], "coins")), "gemMin": chest["gems"][0],
              "gemMax": chest["gems"][1], "eventTickets": chest["eventTickets"], "shopPrice": chest["price"]}
    for rarity, (copies, cards, new) in chest["cards"].items():
        whole, chance = divmod(round(grown(copies, rarity), 2), 1)
        if whole >= 5:  # one more or less doesn't matter here
            whole, chance = round(whole + chance), 0
        fields |= {"guaranteedCards" + rarity: int(whole), "extraCardChance" + rarity: round(chance, 2),
                   "cardChunks" + rarity: cards, "newCards" + rarity: new}
    return {name: value for name, value in fields.items() if value or name in ("chestType", "arena")}


def read_chest(source, rarities):
    cards = {rarity: source.record(rarity) for rarity in rarities if rarity in source}
    return {"name": source.get("name", str), "grows": source.get("grows", bool, True),
            "coins": source.list("coins", int, [0, 0], length=2), "gems": source.list("gems", int, [0, 0], length=2),
            "eventTickets": source.get("eventTickets", int, 0), "price": source.get("price", int, 0),
            "cards": {rarity: (of.get("copies", NUMBER, 0), of.get("cards", int, 1), of.get("new", int, 0))
                      for rarity, of in cards.items()}}


def catalog(design):
    source = design.read("chests.toml")
    arenas = read(design.content, "bundles/data/arena.json")["arena"]
    rarities = list(design.rules.levels)
    growth, goal, deals, kinds = (source.record(name) for name in ("growth", "goalChest", "dailyDeals", "chest"))
    growth = {what: growth.get(what, NUMBER) for what in ["coins", *rarities]}

    records = []
    for kind, each in kinds.named().items():
        kinds.check(kind, kind, enumeration("ChestType"))
        chest = read_chest(each, rarities)
        records += [record(kind, chest, arena, growth) for arena in range(len(arenas) if chest["grows"] else 1)]
    return {"chestsData": records,
            "goalChestData": {"chestName": goal.get("name", str), "chestTarget": goal.get("tickets", int),
                              "chestCooldown": goal.get("restHours", int)},
            "dailyDealData": {name: deals.get(name, int) for name in DEAL_FIELDS}}
