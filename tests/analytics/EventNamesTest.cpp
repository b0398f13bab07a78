/*
 * Checks how event names are rewritten for cloud analytics, and that just one required event has
 * no attribution token.
 */
#include "game/analytics/EventNames.h"
#include "engine/core/Log.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

TEST(EventNames, AreConvertedForCloud) {
    // A leading digit moves to the end, while leading spaces are dropped. The long name is cut to
    // 40 characters but keeps its capital and spaces, unlike "My Event 2".
    const std::pair<const char*, const char*> cases[] = {
        {"Purchase", "in_app_purchase"},
        {"startup_quit", "startup_quit"},
        {"My Event 2", "my_event_2"},
        {"2nd Event", "nd_event_2"},
        {"  lead", "lead"},
        {"a-b.c", "abc"},
        {"ga", "ga"},
        {"google_analytics_x", "invalid_event_prefix_scrubbed"},
        {"", "invalid_event_empty_name"},
        {"A name that is much longer than forty letters", "A name that is much longer than forty le"},
    };
    for (const auto& [name, expected] : cases) EXPECT_EQ(EventNames::ForCloud(name), expected);
}

TEST(EventNames, HaveTokensInDeployment) {
    GameDriver game;
    std::vector<std::string> missing;
    const int listener = engine::Log::ListenOnMainThread([&](auto, const std::string& text, const auto&) {
        if (text.starts_with("Missing event token")) missing.push_back(text);
    });
    EventNames::ValidateEventTokens();
    // The listener writes to a local vector, so it must be removed before the test returns.
    engine::Log::StopListening(listener);
    EXPECT_EQ(missing, (std::vector<std::string>{
                           "Missing event token mapping for required event: ltv from interface IAdjustEvents"}));
    EXPECT_EQ(EventNames::AttributionToken("ltv"), "");
}
