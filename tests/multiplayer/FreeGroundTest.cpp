#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/screens/building/HandBuilding.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/core/testers/SROptions.h"
#include "game/multiplayer/RemoteCalls.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

constexpr int freeCard = 0;
const std::vector<int> freeDeck{freeCard, 1, 2, 3, 4};

UnitTower* FreeTowerAt(const glm::vec3& point) { return TowerManager::GetTowerOnNode(true, FreeGround::NodeAt(point)); }
int TowersOf(bool isPlayer) { return static_cast<int>(TowerManager::GetActiveTowerList(isPlayer).size()); }

/// A match between two players that has enough hammers and lives for both.
class FreeMatch {
public:
    explicit FreeMatch(Device& device) : device(device), game(device.game) {
        device.StartMatch(MatchType::Multiplayer, freeDeck);
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        if (device.isHost)
            for (const bool isPlayer : {true, false}) RscManager::GainRsc(1000, isPlayer);
        game.Wait(3); // until the two sides have been introduced
        device.ExpectEqualMatches();
    }
    /// Buys a tower for the player, as if they had dragged it to `point`.
    static void Build(const glm::vec3& point) {
        TowerManager::BuildNewTower(*Tower_DB::GetByPlayerInfoStaticID(freeCard), true, FreeGround::NodeAt(point));
    }
    void Drag(const glm::vec3& from, const glm::vec3& to) {
        game.Drag(game.WorldToScreen(from), game.WorldToScreen(to));
        Settle();
    }
    void Settle() {
        game.Wait(1);
        device.ExpectEqualMatches();
    }

    Device& device;
    GameDriver& game;
};

} // namespace

TEST(FreeGround, BothPlayersSeeAllTowers) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        FreeMatch match(device);
        GameDriver& game = match.game;
        const float end = device.isHost ? -1.f : 1.f; // each player builds at their own end
        const glm::vec3 left(-2.9f, 0, 2 * end), right(2.9f, 0, 2 * end), back(2.9f, 0, 0.7f * end), shared(0, 0, 0.7f);

        // The master's setting decides for both.
        TowerManager::Instance()->freeFormMode = !device.isHost;
        if (!device.isHost) match.Build(left);
        match.Settle();
        EXPECT_EQ(TowersOf(true) + TowersOf(false), 0);
        EXPECT_EQ(TowerManager::GetTowerPrice(true), 0) << "the refused purchase should be undone";
        if (device.isHost) SROptions::Set("FreeFormMode", true);
        match.Settle();

        // The first tower is built by dragging. If both players choose the same place, only the first gets it.
        const glm::vec2 offset = HandBuilding::Instance()->dragNDropOffset;
        game.Press(game.PositionOf("BuildKey"));
        game.Move(game.WorldToScreen(left) + offset);
        game.PlayFrames();
        game.Release(game.WorldToScreen(left) + offset);
        match.Settle();
        ASSERT_NE(FreeTowerAt(left), nullptr);
        EXPECT_LT(glm::distance(FreeTowerAt(left)->GetPos(), left), 0.05f);
        match.Build(shared);
        match.Settle();
        EXPECT_EQ(TowersOf(true) + TowersOf(false), 3);
        EXPECT_EQ(FreeTowerAt(shared)->IsPlayer, device.isHost);

        for (const glm::vec3& point : {right, back}) match.Build(point);
        match.Settle();
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(fmt::format("{}/free-{}.png", folder, device.isHost ? "host" : "guest"));
        match.Drag(back, right);
        ASSERT_NE(FreeTowerAt(right), nullptr);
        EXPECT_EQ(FreeTowerAt(right)->level, 1) << "the towers should merge";
        EXPECT_EQ(FreeTowerAt(back), nullptr);
        match.Drag(right, back);
        ASSERT_NE(FreeTowerAt(back), nullptr);
        EXPECT_EQ(FreeTowerAt(back)->level, 1) << "the tower should move";
        EXPECT_EQ(FreeTowerAt(right), nullptr);
        match.Drag(back, TowerManager::GetNodePosition(!device.isHost, 7));
        EXPECT_NE(FreeTowerAt(back), nullptr) << "a tower beside the boards shouldn't move onto one";

        const int before = TowersOf(true);
        FreeTowerAt(left)->construction.Sell();
        if (device.isHost) TowerManager::RemoveTowerImmediate(*FreeTowerAt(back));
        else BoardRequests::AskToRemove(*FreeTowerAt(back));
        game.Wait(3);
        match.Settle();
        EXPECT_EQ(TowersOf(true), before - 2);
    });
}

TEST(FreeGround, MatchSurvivesLossOfMaster) {
    Device::PlayBoth({.conditions = {.delay = 0.05}}, [](Device& device) {
        FreeMatch match(device);
        const float end = device.isHost ? -1.f : 1.f;
        if (device.isHost) SROptions::Set("FreeFormMode", true);
        match.Settle();
        for (const float x : {-2.9f, 2.9f})
            for (const float z : {0.7f, 1.7f, 2.7f}) match.Build({x, 0, z * end});
        match.game.WaitUntil(&GameControl::HasGameStarted, 30);
        device.PlayAndCompare(15);
        EXPECT_EQ(TowersOf(true), 6);
        EXPECT_EQ(TowersOf(false), 6);

        if (device.isHost) {
            device.SetOffline(true);
            match.game.Wait(12);
            device.SetOffline(false);
            match.game.Wait(0.5);
            NbPlayTests::ClickButtonWithText(match.game, "Reconnect");
            match.game.WaitUntil(
                [] { return GameControl::Instance()->inGameNetworkState == InGameNetworkState::ConnectedAndReady; });
        } else {
            match.game.WaitUntil(&RemoteCalls::IsMaster, 30, "the master's role");
            match.Build({0, 0, 0.7f});
        }
        device.WaitForOther();
        match.Settle();
        EXPECT_EQ(TowersOf(!device.isHost), 7);
        EXPECT_EQ(TowersOf(device.isHost), 6);
        device.PlayByItself();
        device.PlayAndCompare(20);
    });
}
