#include "engine/core/Json.h"
#include "engine/drawing/Audience.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/persistence/record/UserData.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>
#include <malloc.h>

using namespace TDCore;

namespace {

MatchDescription BotDuel(std::uint32_t seed) {
    MatchDescription duel = MatchDriver::Duel(seed);
    duel.player.driver = duel.opponent.driver = "RandomDriver";
    duel.startingHammers = 2000;                                     // enough for full boards, merges and upgrades
    duel.opponent.deck = MatchDriver::Deck({48, 46, 17, 54, 40}, 3); // some keep state between steps
    return duel;
}

/// Plays the match to its end and returns its final state.
std::string Ending(MatchDriver& match, const MatchDescription& duel,
                   MatchDriver::Visible seen = MatchDriver::Visible::No) {
    match.Start(duel, seen);
    std::string ending;
    onGameOverE.Subscribe(GameControl::Instance().Get(), [&](MatchResult) {
        const GameControl& control = *GameControl::Instance();
        ending = fmt::format("after {} s", control.totalGameTime);
        for (const bool isPlayer : {true, false})
            ending +=
                fmt::format("; {} lives, {} hammers, damage {}", control.Life(isPlayer),
                            RscManager::GetRscAmount(isPlayer), fmt::join(control.statistics.DamagesOf(isPlayer), " "));
    });
    EXPECT_NE(match.PlayToEnd(), MatchResult::None);
    return ending;
}

TEST(Duel, IntroHasFixedLength) {
    MatchDriver match;
    std::vector<float> starts;
    for (const std::uint32_t seed : {1, 2}) {
        match.Start(MatchDriver::Duel(seed));
        EXPECT_EQ(MatchIntro::GetPhase(), MatchIntro::Phase::Versus);
        match.game.Wait(MatchIntro::versusSeconds + 0.1);
        EXPECT_EQ(MatchIntro::GetPhase(), MatchIntro::Phase::BossRoll);
        EXPECT_FALSE(GameControl::HasGameStarted());
        match.PlayIntro();
        EXPECT_EQ(MatchIntro::GetPhase(), MatchIntro::Phase::Go);
        EXPECT_EQ(GameControl::Instance()->waveIdx, 0);
        starts.push_back(GameControl::Instance()->totalGameTime);
    }
    EXPECT_EQ(starts[0], starts[1]);
}

TEST(Duel, EndsTheSameAtEveryFrameRate) {
    MatchDriver match;
    const MatchDescription duel = BotDuel(7);
    const std::string ending = Ending(match, duel);
    EXPECT_NE(Ending(match, BotDuel(8)), ending);
    EXPECT_EQ(Ending(match, engine::FromJson<MatchDescription>(engine::ToJson(duel))), ending);
    for (const double framesPerSecond : {25, 144}) {
        match.game.frameSeconds = 1 / framesPerSecond;
        EXPECT_EQ(Ending(match, duel, MatchDriver::Visible::Yes), ending) << framesPerSecond;
    }
    engine::Audience::Set(false);
    engine::Time::SetScale(20);
    EXPECT_EQ(Ending(match, duel), ending);
}

TEST(Duel, LeaksNoStateOrMemory) {
    MatchDriver match({.frameSeconds = 0.1});
    std::vector<std::string> endings;
    std::size_t bytes[4] = {};
    endings.reserve(5);
    // The first two rounds also allocate what is only needed once: databases, templates, the capacity of lists.
    for (std::size_t& inUse : bytes) {
        for (std::uint32_t seed = 0; seed < 5; ++seed) {
            const std::string ending = Ending(match, BotDuel(seed), MatchDriver::Visible::Yes);
            if (seed < endings.size()) EXPECT_EQ(ending, endings[seed]);
            else endings.push_back(ending);
        }
        match.Start(MatchDriver::Duel());
        inUse = mallinfo2().uordblks;
    }
    EXPECT_LT(bytes[3], bytes[1] + 32 * 1024);
}

TEST(Duel, DamageDependsOnUpgradesLevelsAndFactors) {
    MatchDriver match;
    const auto damageIn = [&](const MatchDescription& duel, bool upgrades) {
        match.Start(duel);
        MatchDriver::Build(3, 7);
        match.game.Wait(1);
        if (upgrades) TowerUpgrades::Repeat(true, duel.player.SlotOf(3)); // also affects existing towers
        match.PlayIntro();
        const auto& cards = GameControl::Instance()->statistics.Of(true).cards;
        match.game.WaitUntil([&] { return !cards.empty(); });
        return cards.front().damage;
    };
    MatchDescription plain = MatchDriver::Duel(), levelled = plain, helped = plain, opposed = plain;
    levelled.player.deck = opposed.opponent.deck = MatchDriver::Deck({0, 1, 2, 3, 5}, 4);
    helped.player.damageFactor = opposed.opponent.damageFactor = 1.5f;
    const float damage = damageIn(plain, false);
    EXPECT_GT(damageIn(plain, true), damage);
    EXPECT_GT(damageIn(levelled, false), damage);
    EXPECT_EQ(damageIn(helped, false), 1.5f * damage);
    EXPECT_EQ(damageIn(opposed, false), damage);
}

TEST(Duel, WinIsSavedAtOnce) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        MatchSetup::CreateOpponent(MatchType::New);
        GameController::match.player.driver = "RandomDriver";
        GameController::match.opponent.driver.clear();
        MatchEntry::StartGame();
        game.frameSeconds = 0.1;
        game.WaitUntil(GameControl::IsGameOver, 120, "the end");
        EXPECT_EQ(Settlement::Last().result, MatchResult::Win);
        EXPECT_TRUE(GameControl::Instance()->statistics.GetTowerMVP().isPlayer);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        EXPECT_EQ(UserData::Instance()->WinCount(), 1);
        EXPECT_EQ(UserData::Instance()->TotalTrophies(), 40);
    });
}

} // namespace
