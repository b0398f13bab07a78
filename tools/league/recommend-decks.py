#!/usr/bin/env python3
"""Finds the decks that the collection recommends, three for each arena but the last. Rerun it after rebalancing cards:

    tools/league/recommend-decks.py [--matches 200] [--trials 30] [--jobs 2]

A league in each arena shows which cards win there. Decks of these cards then play against random ones, and the best are
kept. The deck that the window shows first only has cards that every player owns when they reach the arena.
"""
import argparse
import json
import pathlib
import subprocess

ROOT = pathlib.Path(__file__).resolve().parents[2]
BIN = ROOT / "build/release/bin"
TARGET = ROOT / "content/bundles/data/RecommendedDeckData.json"
DECKS_TRIED, DECKS_KEPT, DECK_SIZE = 6, 3, 5
ATTACKING_ROLES = (1, 2, 3)
CAREERS, MATCHES_OF_CAREER = 25, 500


def league(options, arena, matches, *more):
    command = [BIN / "league", "--json", "--list", "--jobs", options.jobs, "--arena", arena, "--matches", matches, *more]
    return json.loads(subprocess.run([str(word) for word in command], capture_output=True, text=True).stdout)


def surely_owned(options, catalog, arenas):
    """Returns the cards that every player owns in each arena: the starters, later what all simulated careers had."""
    command = ["career", "--arrivals", CAREERS, "--matches", MATCHES_OF_CAREER, "--jobs", options.jobs]
    arrivals = {}
    for line in subprocess.run([BIN / command[0], *map(str, command[1:])], capture_output=True, text=True).stdout.splitlines():
        arena, cards = json.loads(line)
        arrivals.setdefault(arena, []).append(set(cards))
    owned = [{card["id"] for card in catalog if card.get("starter")}]
    for arena in range(1, arenas):
        owned.append(owned[-1] | set.intersection(*arrivals.get(arena, [owned[-1]])))
    return owned


def candidates(cards, strength, arena):
    """Returns decks with a new or strong card first, at least three attackers and at most one Legendary."""
    newest = sorted(cards, key=lambda card: (card["arena"] == arena, strength(card)), reverse=True)
    uses = {card["id"]: 0 for card in cards}
    decks = []
    for leader in newest[:DECKS_TRIED]:
        deck = [leader]
        for card in sorted(cards, key=lambda card: strength(card) - 0.04 * uses[card["id"]], reverse=True):
            larger = deck + [card]
            helpers = sum(each["category1"] not in ATTACKING_ROLES for each in larger)
            legendaries = sum(each["rarity"] == "Legendary" for each in larger)
            if card not in deck and len(larger) <= DECK_SIZE and helpers <= 2 and legendaries <= 1:
                deck = larger
        for card in deck:
            uses[card["id"]] += 1
        ids = [card["id"] for card in deck]
        if len(ids) == DECK_SIZE and all(set(ids) != set(other) for other in decks):
            decks.append(ids)
    return decks


def main():
    parser = argparse.ArgumentParser()
    for name, default in (("matches", 200), ("trials", 30), ("jobs", 2)):
        parser.add_argument(f"--{name}", type=int, default=default)
    options = parser.parse_args()
    catalog = json.loads((BIN / "expanded/bundles/data/players.json").read_text())["playerStatic"]
    arenas = json.loads((ROOT / "content/bundles/data/arena.json").read_text())["arena"][:-1]

    owned = surely_owned(options, catalog, len(arenas))
    wins, played, rows = {}, {}, []  # the first two count the matches of each card in all arenas so far
    for arena in range(len(arenas)):
        for match in league(options, arena, options.matches)["list"]:
            for deck, verdict in ((match["lowerDeck"], "lower won"), (match["upperDeck"], "upper won")):
                for card in deck:
                    played[card] = played.get(card, 0) + 1
                    wins[card] = wins.get(card, 0) + (match["result"] == verdict)

        def strength(card):  # few matches say little, so each card starts as if it had won half of forty
            return (wins.get(card["id"], 0) + 20) / (played.get(card["id"], 0) + 40)

        def trial(deck):
            matches = league(options, arena, options.trials, "--seed", 100_000, "--deck", ",".join(map(str, deck)))["list"]
            return sum(match["result"] == "lower won" for match in matches)

        def ranked(cards):
            return sorted((trial(deck), deck) for deck in candidates(cards, strength, arena))

        cards = [card for card in catalog if card["arena"] <= arena and not card.get("nonDiscoverable")]
        first = ranked([card for card in cards if card["id"] in owned[arena]])[-1]
        others = [each for each in ranked(cards) if set(each[1]) != set(first[1])]
        kept = others[1 - DECKS_KEPT:] + [first]
        print(f"arena {arena}: won {[won for won, _ in kept]} of {options.trials}", flush=True)
        for _, deck in kept:  # the window shows the last one first
            rows.append({"arena": arena, "cardID": deck, "cardName": [catalog[card]["name"] for card in deck]})
    lines = ",\n".join("    " + json.dumps(row, ensure_ascii=False) for row in rows)
    TARGET.write_text(f'{{\n  "RecommendedDecks": [\n{lines}\n  ]\n}}\n')


main()
