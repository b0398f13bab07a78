#include "game/opponents/CassetteController.h"
#include "engine/core/Json.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/core/utilities/NbRandom.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

TEST(CombatRandom, FollowsTheMatchSeed) {
    GameDriver game;
    const auto draw = [](bool isPlayer, bool isBossWave) {
        return CassetteController::GetRandom(isPlayer, isBossWave).NextInt();
    };
    using TDCore::MatchRandom;
    MatchRandom::Seed(7);
    const int first = draw(true, true), second = draw(true, true), boss = draw(false, true);
    const int card = MatchRandom::Get().NextInt();
    EXPECT_NE(card, first);
    EXPECT_NE(boss, first);

    MatchRandom::Seed(7);
    EXPECT_EQ(MatchRandom::Get().NextInt(), card);
    EXPECT_EQ(draw(true, false), first);
    EXPECT_EQ(draw(false, false), second) << "one source for all but the opponent's boss rolls";

    MatchRandom::Seed(8, 7);
    EXPECT_NE(draw(true, true), first);
    EXPECT_EQ(draw(false, true), boss) << "the opponent's boss rolls should repeat with the recording";

    NbRandom::SetGlobalSeed(5, true);
    engine::Random shared = NbRandom::GetFreshRandomInstance();
    EXPECT_EQ(draw(true, false), shared.NextInt());
    EXPECT_EQ(draw(false, true), shared.NextInt()) << "play tests draw everything from the shared source";
}

TEST(UserCassetteConfig, IsReadByModeAndStep) {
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
