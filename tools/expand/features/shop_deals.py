"""Generates the two tables of daily deals, with every slot in every arena."""
from source import NUMBER, Record, read


def shares(record, known):
    return {record.check(name, name, known): record.get(name, NUMBER) for name in list(record.table)}


def tidy(price):
    """Rounds the price, so that it ends in 0 or 5, or only in 0 if it is large."""
    step = 5 if price < 200 else 10
    return step * round(price / step)


def row(name, deal, growth, discount):
    amount = round(deal["amount"] * growth)
    price = (deal["gems"] or deal["coins"]) * discount * (amount / deal["amount"] if deal["amount"] else 1)
    return {"Class": name, "Payout": amount, "Price": tidy(price), "IsGems": deal["gems"] > 0,
            "CardPool": "BasicCardPool"}


def expand(content, design, texts):
    source = Record.read(content / "shop/deals.toml", content)
    arenas = len(read(content, "bundles/data/arena.json")["arena"])
    deals = {name: {field: each.get(field, int, 0) for field in ("amount", "coins", "gems")}
             for name, each in source.record("deal").named().items()}
    growth = shares(source.record("growth"), deals)
    slots = [(each.get("fromArena", int, 1), shares(each.record("shares"), deals)) for each in source.records("slot")]
    low, churn = source.record("low"), source.record("churn")
    churn_rows = [row(name, deals[name], 1, churn.get("price", NUMBER)) | {"Percent": share, "Category": category}
                  for category in ("Churn", "ChurnPayer") for name, share in shares(churn.record(category), deals).items()]

    def table(slots, discount):
        rows = []
        for arena in range(1, arenas + 1):
            for slot, (opens, offered) in enumerate(slots):
                place = {"Arena": arena, "Slot": slot}
                if arena < opens:
                    rows.append(place | {"Class": "Locked", "Payout": opens, "Percent": 1})
                    continue
                rows += [place | row(name, deals[name], 1 + growth.get(name, 0) * (arena - 1), discount) | {"Percent": share}
                         for name, share in offered.items()]
        return {"deaSlots": len(slots), "allDeals": rows + churn_rows}

    coin_gift = low.get("coinGift", NUMBER)
    low_slots = [(1, {"Coins": coin_gift, "Gems": round(1 - coin_gift, 3)}), *slots[1:]]
    files = {"bundles/data/dailyDeals.json": table(slots, 1),
             "bundles/data/dailyDealsLow.json": table(low_slots, low.get("price", NUMBER))}
    source.finish()
    return files
