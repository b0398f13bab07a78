#!/usr/bin/env python3
"""A build step that expands the TOML files of content/ into the catalogs, databases and texts that the game loads.

    expand.py <content folder> <output folder>
"""
import importlib
import json
import sys
from pathlib import Path

import bots
import chests
import collection
import source
from combat import Combat
from design import LANGUAGES, Design
from texts import Texts


def catalog(**fields):
    """Returns JSON with one record per line, so that people can read it."""
    def text(value):
        if not isinstance(value, list):
            return json.dumps(value)
        return "[\n" + ",\n".join(json.dumps(each, ensure_ascii=False, separators=(",", ":")) for each in value) + "\n]"

    return "{\n" + ",\n".join(f'"{name}":{text(value)}' for name, value in fields.items()) + "\n}\n"


def features(content, design):
    """Runs the modules in features/, one for each feature with its own source. Their `expand(content, design, texts)`
    adds the feature's texts and returns its files. Strings are written as they are, and records as JSON."""
    texts, files = Texts(content), {}
    for path in sorted((Path(__file__).parent / "features").glob("*.py")):
        try:
            made = importlib.import_module(f"features.{path.stem}").expand(content, design, texts)
        except KeyError as missing:
            raise source.Mistake(f"{path.stem}: {missing} is missing or misspelt") from None
        files |= {name: each if isinstance(each, str) else catalog(**each) for name, each in made.items()}
    return files | texts.files()


def expand(content):
    """Returns the generated files by their path in the game's content."""
    design = Design(content)
    cards = [collection.card_record(card, design) for card in design.cards]
    combat = Combat(design)
    strategies = [bots.strategies(card) for card in design.cards]
    brackets, decks, coop_decks, streaks = bots.catalogs(design, cards)
    chest_catalog = chests.catalog(design)
    design.finish()
    return {
        "bundles/data/players.json": catalog(playerStatic=cards),
        "bundles/data/cardPools.json": catalog(pools=[collection.basic_pool(design), *collection.cinema_pools(design, cards)]),
        "bundles/data/chestsNew.json": catalog(**chest_catalog),
        "bundles/data/trophyMatchmaking.json": catalog(trophyMatchmaking=brackets),
        "bundles/data/trophyMatchmaking_Loadout.json": catalog(trophyLoadout=decks),
        "bundles/data/trophyMatchmaking_Loadout_Coop.json": catalog(trophyLoadout=coop_decks),
        "bundles/data/PVP_Streaks.json": catalog(PVP_Streaks=streaks),
        "resources/DB/BotStrategies.json": catalog(cards=strategies),
        "bundles/databases/LevelPerkDB.json": catalog(lvlPerkList=combat.skillRecords,
                                                      availablePerkList=sorted(combat.skillWords)),
        "resources/DB/TowerDB.json": catalog(towerList=combat.towerRecords),
        "resources/DB/EffectDB.json": catalog(effectList=combat.effectRecords),
        "resources/DB/AbilityDB.json": catalog(abilityList=combat.abilityRecords),
        "resources/DB/PerkDB.json": catalog(perkList=combat.perks),
        "resources/DB/ShootObjects.json": catalog(shootObjects=combat.shotRecords),
        "resources/DB/TrapObjects.json": catalog(trapObjects=combat.trapRecords),
    } | {f"bundles/localization/PIS-{code}.xml": collection.text_file(design, combat.skillWords, code)
         for code in LANGUAGES} | features(content, design)


def main(content, output):
    try:
        files = expand(content)
    except source.Mistake as mistake:
        sys.exit(f"error: {mistake}")
    for stale in [path for path in output.rglob("*.*") if str(path.relative_to(output)) not in files]:
        stale.unlink()
    for name, text in files.items():
        (output / name).parent.mkdir(parents=True, exist_ok=True)
        (output / name).write_text(text, encoding="utf-8")
    # Tell the build which headers the enumerations were read from.
    headers = " ".join(str(path).replace(" ", "\\ ") for path in sorted(source.headers_read))
    stamp = output / "expanded.d"
    stamp.write_text(str(stamp).replace(" ", "\\ ") + f": {headers}\n")


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    main(Path(sys.argv[1]), Path(sys.argv[2]))
