#pragma once

#include "engine/core/DateTime.h"
#include "game/battle/match/GameController.h"
#include "game/events/special/EventRun.h"
#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

/// A new player on the events page on 2 January 2026, in the week of a featured card. The MergeBonus event comes next.
class EventsGame : public testing::Test {
protected:
    GameDriver game{{.utcTicks = engine::DateTime::Of(2026, 1, 2, 12).ticks}};

    void SetUp() override;

    static UserData& Record() { return *UserData::Instance(); }
    /// Returns the run of the listed event of this type.
    static EventRun RunOf(EventID type);
    /// Counts a match of this event as played.
    static void Count(EventID type, bool isWon);
    void MoveClockTo(engine::DateTime time);

    /// Scrolls the page until this object is visible, and taps it.
    void TapOnPage(const std::string& path);
    void Answer(const char* button);
    bool Shows(const std::string& path) const;

    /// Waits until the opponent has been found and the first wave begins.
    void AwaitMatch();
    /// Ends the match with this result, and returns to the menu.
    void EndMatch(MatchResult result);

    /// Checks that players can read and touch everything in `part`. Saves a picture if KORVANE_PICTURES names a folder.
    void CheckScreen(const std::string& name, const std::string& part);
};
