#pragma once

#include "engine/core/DateTime.h"
#include "game/battle/match/GameController.h"
#include "game/events/special/EventRun.h"
#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

/// A new player on the events page on 2 January 2026: the week of a featured card, before that of MergeBonus.
class EventsGame : public testing::Test {
protected:
    GameDriver game{{.utcTicks = engine::DateTime::Of(2026, 1, 2, 12).ticks}};

    void SetUp() override;

    static UserData& Record() { return *UserData::Instance(); }
    /// Of the listed event of that type.
    static EventRun RunOf(EventID type);
    /// As if a match had been played.
    static void Count(EventID type, bool isWon);
    void MoveClockTo(engine::DateTime time);

    /// Scrolls the page until a part of a card is in sight, and taps it.
    void TapOnPage(const std::string& path);
    void Answer(const char* button);
    bool Shows(const std::string& path) const;

    /// From the search to the first wave.
    void AwaitMatch();
    /// From the fight back to the menu.
    void EndMatch(MatchResult result);

    /// Checks the screen for what a player couldn't read or hit. KORVANE_PICTURES names a folder for a picture of it.
    void Look(const std::string& name, const std::string& part);
};
