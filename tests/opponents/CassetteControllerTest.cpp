#include "engine/core/Json.h"
#include "engine/core/Time.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbRandom.h"
#include "game/opponents/CassetteController.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

TEST(CombatSources, LastForAMatchAndRepeatWithItsTime) {
    GameDriver game;
    const auto draw = [](bool isPlayer, bool isBossWave) {
        return CassetteController::GetRandom(isPlayer, isBossWave).NextInt();
    };
    engine::Random expected(static_cast<std::uint32_t>(engine::Clock::SystemUtcTicks()));
    const int first = expected.NextInt(), second = expected.NextInt();
    EXPECT_EQ(draw(true, true), first);
    EXPECT_EQ(draw(false, false), second) << "one source for all but the opponent's boss rolls";
    EXPECT_EQ(draw(false, true), first) << "which have their own";

    game.Frames();
    TDCore::onGameOverE(MatchResult::Win);
    expected.Seed(static_cast<std::uint32_t>(engine::Clock::SystemUtcTicks()));
    EXPECT_EQ(draw(true, false), expected.NextInt()) << "the next match begins anew";

    NbRandom::SetGlobalSeed(5, true);
    engine::Random shared = NbRandom::GetFreshRandomInstance();
    EXPECT_EQ(draw(true, false), shared.NextInt());
    EXPECT_EQ(draw(false, true), shared.NextInt()) << "play tests draw everything from the shared source";
}

TEST(UserCassetteConfig, AnswersForAModeAndItsStep) {
    GameDriver game;
    const auto config = engine::FromJson<UserCassetteConfig>(R"({"userCassetteRows": [
        {"mode": "PvP", "bucketKey": "Arena", "bucketValue": 0, "targetPlayerWinPercentage": 65.5, "wavesReachedToRecord": 4},
        {"mode": "PvP", "bucketKey": "Arena", "bucketValue": 1, "targetPlayerWinPercentage": 50, "wavesReachedToRecord": 6}]})");
    EXPECT_EQ(config.GetTargetPlayerWinPercentage("PvP"), 65.5f);
    EXPECT_EQ(config.GetWavesReachedToRecord("PvP", 1), 6);
    EXPECT_EQ(config.GetWavesReachedToRecord("PvP", 9), 0);
    game.ExpectError("Unknown mode: Chess");
    EXPECT_EQ(config.GetWavesReachedToRecord("Chess"), 0);
}

} // namespace
