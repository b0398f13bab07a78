#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

TEST(MatchView, OwnBoardIsBelowForHostAndGuest) {
    MatchDriver match;
    for (const MatchType type : {MatchType::New, MatchType::Coop}) {
        for (const bool isHost : {true, false}) {
            MatchDescription description = MatchDriver::Duel();
            description.type = type;
            description.isHost = isHost;
            match.Start(description, MatchDriver::Visible::Yes);
            match.game.PlayFrames();
            EXPECT_GT(match.PositionOfNode(7, true).y, match.PositionOfNode(7, false).y + 100);
        }
    }
}

TEST(MatchView, LosersBoardExplodesUnlessSurrendered) {
    MatchDriver match;
    for (const bool loser : {true, false}) {
        match.Start(MatchDriver::Duel(), MatchDriver::Visible::Yes);
        GameControl::LostLife(3, loser);
        EXPECT_EQ(match.game.Find("Effects/Explosion").transform.Position(),
                  TowerManager::GetPlatform(loser)->Transform().Position());
    }
    match.Start(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    GameControl::Surrender();
    EXPECT_THROW(match.game.Find("Effects/Explosion"), std::runtime_error);
}

} // namespace
