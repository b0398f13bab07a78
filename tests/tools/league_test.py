"""Checks that a small league has the same results in one process as in three, and that they add up.

    league_test.py <the league program>
"""
import json
import subprocess
import sys


def play(*options):
    command = [sys.argv[1], "--matches", "6", "--seed", "3", "--json", "--list", *options]
    return json.loads(subprocess.run(command, check=True, stdout=subprocess.PIPE).stdout)


league = play("--jobs", "1")
assert league == play("--jobs", "3")

matches = league["list"]
assert [match["arena"] for match in matches] == [3, 4, 5, 6, 7, 8]
assert sum(boss["came"] for boss in league["bosses"]) == sum(len(match["bosses"]) for match in matches) > 0
for card in league["cards"]:
    won = [(card["id"] in match["lowerDeck"]) == (match["result"] == "lower won") for match in matches
           if (card["id"] in match["lowerDeck"]) != (card["id"] in match["upperDeck"])]
    assert (card["matches"], card["wonPercent"]) == (len(won), round(100 * sum(won) / len(won), 1)), card
