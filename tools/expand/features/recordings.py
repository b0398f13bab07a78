"""Generates the rules for recordings of players' matches: the wave to reach, and how many players should win."""
from source import read

EVENTS, MOST_EVENT_WINS = ("Draft", "Feature", "Mirror"), 12


def expand(content, design, texts):
    wanted = read(content, "recordings.toml")
    arenas = len(read(content, "bundles/data/arena.json")["arena"])

    def rows(mode, key, steps, source):
        """Returns a row for each step. Each number changes evenly from its first value to its last."""
        def at(name, step):
            first, last = source[name]
            return round(first + (last - first) * step / (steps - 1))
        return [{"mode": mode, "bucketKey": key, "bucketValue": step, "targetPlayerWinPercentage": at("playerWins", step),
                 "wavesReachedToRecord": at("waves", step)} for step in range(steps)]

    found = rows("PvP", "Arena", arenas, wanted["duel"]) + rows("Coop", "Arena", arenas, wanted["coop"])
    for event in EVENTS:
        found += rows(event, "Wins", MOST_EVENT_WINS + 1, wanted["event"])
    return {"bundles/cassettedata/userCassettesConfig.json": {"userCassetteRows": found}}
