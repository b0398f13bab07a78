#pragma once

#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/core/testers/SROptions.h"
#include "game/testers/panel/TestersPanel.h"
#include "tests/support/NbPlayTests.h"

/// A game with the testers' panel, as after a start with `--testers`. Its menu is open.
struct TestersGame : GameDriver {
    explicit TestersGame(Settings settings = {}) : GameDriver(std::move(settings)) {
        TestersPanel::Install();
        StartGame();
    }

    /// Opens the panel if necessary, and searches its lines for `text`.
    void Search(const std::string& text) {
        if (!TestersPanel::Instance()->IsOpen()) PressKey(engine::Key::F12);
        Tap("Sheet/Search");
        PressKey(engine::Key::End);
        while (TextOf("Search/Inside/Text") != "") PressKey(engine::Key::Backspace);
        Type(text);
        PlayFrames(2);
    }

    /// Starts an ordinary match, and plays until its first wave.
    void EnterBotMatch() {
        if (engine::SceneManager::ActiveName() != "StandardMenu") LoadScene("StandardMenu");
        MatchSetup::CreateOpponent(MatchType::New);
        MatchEntry::StartGame();
        WaitUntil(&TDCore::GameControl::IsGamePlaying, 60, "the first wave");
    }

    static bool ShowsText(std::string_view text) { return NbPlayTests::FindText(text) != nullptr; }
};
