#pragma once

#include "game/analytics/PlayerStat.h"
#include "game/battle/match/GameControl.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

/// Starts matches from the menu and returns to it.
class MatchFromMenu : public testing::Test, public engine::Subscriber {
protected:
    MatchFromMenu() {
        game.StartGame();
        game.Wait(1);
        PlayerStat::onSendPlayerStat.Subscribe(this, [this](const PlayerStat& stat, const std::string&) {
            reported.insert_or_assign(stat.counter, stat);
        });
    }
    static UserData& Player() { return *UserData::Instance(); }

    void Tap(std::string_view path) {
        game.Tap(path);
        game.Wait(0.6);
    }
    void WaitForScene(const std::string& scene) {
        game.WaitUntil([&] { return engine::SceneManager::ActiveName() == scene && !OverrideFader::IsRunning(); }, 60,
                       scene);
    }
    void WaitForBoards() {
        WaitForScene("Main");
        game.WaitUntil(TDCore::GameControl::IsReady);
    }
    void EnterDuel() {
        MatchStart::StartMatchmaking(MatchType::New);
        WaitForBoards();
    }
    void WaitForResults() {
        game.WaitUntil([] { return VisibleMatch::Shows("Continue"); });
        game.Wait(1);
    }
    void ReturnToMenu() {
        WaitForResults();
        game.Tap("Continue");
        WaitForScene("StandardMenu");
        game.Wait(1);
    }
    static void ExpectSoundScreen() {
        ScreenCheck check;
        check.CheckScreen("the screen");
        EXPECT_EQ(check.faults, std::set<std::string>());
    }

    GameDriver game{{.frameSeconds = 0.05}};
    std::map<std::string, PlayerStat> reported; ///< The last event with each value of `counter`.
};
