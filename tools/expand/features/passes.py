"""Generates the twelve passes from content/pass.toml."""
from source import Mistake, read

RARITIES = ("Common", "Rare", "Epic", "Legendary")


def reward(text, month):
    if text == "emote":
        return {"rewardType": "Emote", "amount": 1, "rewardId": str(month["emote"]), "feature": True}
    if text.endswith("Chest"):
        return {"rewardType": "Chest", "amount": 1, "rewardId": text, "feature": text == "LegendaryChest"}
    amount, _, what = text.partition(" ")
    if not amount.isdigit():
        raise Mistake(f'content/pass.toml: invalid reward "{text}"')
    if what.startswith("card"):
        card = month["cards"][int(what.removeprefix("card")) - 1]
        return {"rewardType": "Card", "amount": int(amount), "rewardId": str(card), "feature": True}
    if what in RARITIES:
        return {"rewardType": "Card", "amount": int(amount), "rewardId": what}
    return {"rewardType": what, "amount": int(amount)}


def expand(content, design, texts):
    source = read(content, "pass.toml")
    if len(source["ladder"]["months"]) != 12:
        raise Mistake("content/pass.toml: ladder.months must have twelve entries")
    return {f"bundles/battlepass/BattlePass_{number}.json": {"data": source["data"], "rewards": [
        {"tier": tier, "uniqueID": 2 * tier - 1 + premium, "premium": premium} | reward(text, month)
        for tier, pair in enumerate(source["ladder"]["tiers"], 1) for premium, text in enumerate(pair)]}
        for number, month in enumerate(source["ladder"]["months"], 1)}
