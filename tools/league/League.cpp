#include "tools/league/League.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/opponents/matchups/Matchups.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/progression/arenas/ArenaCatalog.h"
#include "tests/support/MatchDriver.h"
#include "engine/core/Random.h"
#include "tools/league/Workers.h"

#include <ctime>

using TDCore::GameControl;

static MatchSide DescribeSide(const League::Entrant& entrant, engine::Random& chance) {
    MatchSide side{.driver = entrant.driver};
    for (const int card : entrant.deck) side.deck.push_back({card, entrant.level});
    const auto& towers = TDCore::Tower_DB::GetList();
    while (side.deck.size() < MatchSide::deckSize) {
        const int card = towers[chance.Range(0, static_cast<int>(towers.size()))]->PlayerInfoStaticId;
        if (card >= 0 && side.FindCard(card) == nullptr) side.deck.push_back({card, entrant.level});
    }
    return side;
}

MatchDescription League::Describe(std::uint32_t seed) const {
    engine::Random chance(~std::uint64_t{seed}); // not the draws of the match itself
    MatchDescription match{
        .type = type, .player = DescribeSide(lower, chance), .opponent = DescribeSide(upper, chance), .seed = seed};
    if (!trophies) return match;
    static const auto decks = TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(type);
    match.player.deck = match.opponent.deck =
        Matchups::GenerateMatchupLevelUsingTrophies(decks, *trophies, chance).deck;
    match.player.arena = ArenaCatalog::Current().GetCurrentArenaLevel(*trophies);
    return match;
}

std::vector<League::Played> League::PlayShare(int job) const {
    static Played played;
    GameDriver::ReportFailuresTo([](const std::string& failure) {
        if (played.errors++ == 0) fmt::print(stderr, "Seed {}: {}\n", played.seed, failure);
    });
    MatchDriver driver;
    if (trophies) driver.game.StartGame(); // for the catalogs
    std::vector<Played> share;
    for (int number = job; number < matches; number += jobs) {
        const std::clock_t began = std::clock();
        played = {.seed = firstSeed + number};
        driver.Start(Describe(played.seed));
        played.result = driver.PlayToEnd();
        played.seconds = GameControl::instance->totalGameTime;
        played.wave = GameControl::instance->waveIdx + 1;
        played.cpuSeconds = static_cast<float>(std::clock() - began) / CLOCKS_PER_SEC;
        std::ranges::transform(GameController::match.player.deck, played.lowerDeck.begin(), &MatchCard::id);
        std::ranges::transform(GameController::match.opponent.deck, played.upperDeck.begin(), &MatchCard::id);
        share.push_back(played);
    }
    return share;
}

std::vector<League::Played> League::Play() const {
    std::vector<Played> all =
        Workers::Gather<Played>(std::min(jobs, matches), jobs, [&](int job) { return PlayShare(job); });
    std::ranges::sort(all, {}, &Played::seed);
    return all;
}
