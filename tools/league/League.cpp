#include "tools/league/League.h"

#include "engine/drawing/Audience.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "tests/support/MatchDriver.h"
#include "engine/core/Random.h"
#include "engine/core/Log.h"

#include <ctime>
#include <sys/wait.h>
#include <unistd.h>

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
    return {.type = type, .player = DescribeSide(lower, chance), .opponent = DescribeSide(upper, chance), .seed = seed};
}

void League::PlayShare(int job, int results) const {
    engine::Audience::Set(false);
    engine::Log::SetLevel(engine::Log::Kind::Error);
    static Played played;
    GameDriver::ReportFailuresTo([](const std::string& failure) {
        if (played.errors++ == 0) fmt::print(stderr, "Seed {}: {}\n", played.seed, failure);
    });
    MatchDriver driver;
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
        // A pipe takes so small a record whole, whoever else writes.
        if (write(results, &played, sizeof(played)) != sizeof(played)) throw std::runtime_error("Nobody listens");
    }
}

std::vector<League::Played> League::Play() const {
    int ends[2];
    if (pipe(ends) != 0) throw std::system_error(errno, std::generic_category(), "pipe");
    for (int job = 0; job < std::min(jobs, matches); ++job) {
        const pid_t process = fork(); // one process is one game
        if (process < 0) throw std::system_error(errno, std::generic_category(), "fork");
        if (process > 0) continue;
        close(ends[0]);
        try {
            PlayShare(job, ends[1]);
        } catch (const std::exception& error) {
            fmt::print(stderr, "{}\n", error.what());
        }
        std::_Exit(0);
    }
    close(ends[1]);
    std::vector<Played> all;
    for (Played played; read(ends[0], &played, sizeof(played)) == sizeof(played);) all.push_back(played);
    close(ends[0]);
    while (wait(nullptr) > 0) {
    }
    std::ranges::sort(all, {}, &Played::seed);
    return all;
}
