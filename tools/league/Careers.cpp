/*
 * Plays careers of new players and sums up how they went. `Play` spreads the players over
 * processes, each of which runs `PlayCareer`: it starts a game of its own and plays the matches
 * one after another in it, so each match builds on the record that the earlier ones left. Each
 * result becomes a `Played`, and `Print` turns the collected list into lines and averages.
 */
#include "tools/league/Careers.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/cards/inventory/Inventory.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "tests/support/GameDriver.h"
#include "tools/league/Workers.h"

using TDCore::GameControl;

namespace Careers {
namespace {

// In seconds, so 1800. It's the limit for the wait for a match's end.
constexpr double longestMatch = 30 * 60;

std::vector<Played> PlayCareer(const std::string& driver, std::uint32_t seed) {
    GameDriver game({.seed = static_cast<std::int32_t>(seed), .frameSeconds = 0.2});
    game.StartGame();
    std::vector<Played> career;
    for (int number = 1; number <= length; ++number) {
        MatchSetup::CreateOpponent(MatchType::New);
        // The search runs on while the game does, so frames must pass until it's over. Only then
        // can the match be set up.
        game.WaitUntil([] { return !CassetteFinder::IsSearching(); }, 30, "the opponent");
        MatchSetup::DescribePlayer();
        // Must come after `DescribePlayer`, whose driver and deck it replaces, and before the
        // match starts with them.
        SeatBeginner(GameController::match.player, driver);
        MatchEntry::StartGame();
        game.WaitUntil(GameControl::IsGamePlaying, 60, "the match");
        game.WaitUntil(GameControl::IsGameOver, longestMatch, "the end");

        // The result is read now, because the next round sets up a new opponent and match.
        const AiManager& opponent = *AiManager::Instance();
        career.push_back({seed, number, GameController::match.player.trophies, GameControl::Instance()->result,
                          GameControl::Instance()->totalGameTime, opponent.wasPlayingFromCassette,
                          opponent.waveAtGoapInit >= 0, static_cast<int>(opponent.shutdownReason)});
    }
    return career;
}

void PrintRow(const std::string& title, const std::vector<Played>& all, int from, int to) {
    // These are doubles so that the divisions below keep their fractions: 1 win in 3 matches gives
    // 33.3 %.
    double count = 0, won = 0, replays = 0, takenOver = 0, seconds = 0, trophies = 0;
    for (const Played& played : all) {
        if (played.number < from || played.number > to) continue;
        ++count;
        won += played.result == MatchResult::Win ? 1 : 0;
        replays += played.wasReplay ? 1 : 0;
        takenOver += played.wasTakenOver ? 1 : 0;
        seconds += played.seconds;
        trophies += played.trophies;
    }
    fmt::print("{:<10}{:>8}{:>7.1f} %{:>7.1f} %{:>10.1f} %{:>9.0f}{:>10.0f}\n", title, count, 100 * won / count,
               100 * replays / count, 100 * takenOver / count, seconds / count, trophies / count);
}

} // namespace

void SeatBeginner(MatchSide& side, const std::string& driver) {
    // Without a bracket for these trophies, the cards get level 0. The deck takes starter cards in
    // the inventory's order until it's full.
    const TrophyMatchmakingInfo* bracket = TrophyMatchmakingCatalog::Current().Find(side.trophies);
    side.driver = driver;
    side.deck.clear();
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (card->starter && side.deck.size() < MatchSide::deckSize)
            side.deck.push_back({card->id, bracket != nullptr ? bracket->LevelsOf(card->rarity).min : 0});
}

std::vector<Played> Play(const std::string& driver, int players, std::uint32_t firstSeed, int jobs) {
    // The seed is also the player's number in the output: with a first seed of 100, three players
    // are 100, 101 and 102.
    return Workers::Gather<Played>(players, jobs, [&](int player) { return PlayCareer(driver, firstSeed + player); });
}

void Print(const std::vector<Played>& all, bool eachMatch) {
    if (eachMatch)
        for (const Played& played : all)
            fmt::print("player {}\tmatch {}\t{} trophies\t{}\t{:.0f} s\t{}\tcode {}\n", played.player, played.number,
                       played.trophies, played.result == MatchResult::Win ? "won" : "lost", played.seconds,
                       played.wasReplay ? "replay" : "bot", played.shutdownCode);
    // `PrintRow` divides by the number of matches. A career that comes back holds all its matches,
    // so if the list isn't empty, no row is either.
    if (all.empty()) return;
    fmt::print("{:<10}{:>8}{:>9}{:>9}{:>12}{:>9}{:>10}\n", "matches", "played", "won", "replays", "taken over",
               "seconds", "trophies");
    PrintRow(fmt::format("1 to {}", firstMatches), all, 1, firstMatches);
    PrintRow(fmt::format("{} to {}", firstMatches + 1, length), all, firstMatches + 1, length);
    PrintRow("all", all, 1, length);
}

} // namespace Careers
