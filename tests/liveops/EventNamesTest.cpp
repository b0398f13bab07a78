#include "game/analytics/EventNames.h"

#include <gtest/gtest.h>

TEST(EventNames, AreWhatTheCloudTakes) {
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
