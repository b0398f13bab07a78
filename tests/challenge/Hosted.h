#pragma once

#include "engine/core/DateTime.h"
#include "game/analytics/PlayerStat.h"
#include "tests/support/ScreenCheck.h"
#include "tests/testers/TestersGame.h"

#include <cstdlib>
#include <gtest/gtest.h>

inline void SetTimeZone(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
}

/// A tester's game, for tests that open the windows of rush mode or the daily challenge.
struct HostedGame : TestersGame, engine::Subscriber {
    HostedGame() : TestersGame({.utcTicks = engine::DateTime::Of(2025, 11, 22, 21, 20).ticks, .frameSeconds = 0.04}) {
        PlayerStat::onSendPlayerStat.Subscribe(
            this, [this](const PlayerStat& stat, const std::string& name) { events.emplace_back(name, stat); });
    }

    void Open(std::string_view line) {
        SROptions::Press(line);
        Wait(0.6);
    }

    void Touch(std::string_view path) {
        Tap(path);
        Wait(0.6);
    }

    /// Checks the open windows. Also saves a picture if KORVANE_PICTURES names a folder.
    void CheckScreen(const std::string& name) {
        ScreenCheck check;
        check.CheckScreen(name, &Find("Windows"));
        EXPECT_EQ(check.faults, std::set<std::string>());
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            SavePicture(std::filesystem::path(folder) / (name + ".png"));
    }

    std::vector<PlayerStat> Sent(std::string_view eventName, std::string_view gameMode = {}) const {
        std::vector<PlayerStat> found;
        for (const auto& [name, stat] : events)
            if (name == eventName && (gameMode.empty() || stat.gameMode == gameMode)) found.push_back(stat);
        return found;
    }

    std::vector<std::pair<std::string, PlayerStat>> events;
};
