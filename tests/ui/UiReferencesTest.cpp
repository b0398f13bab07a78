/*
 * Searches the code and the layouts as text for windows and badge sources that are asked for by
 * name, and checks that each name exists. A misspelt name thus fails here instead of when somebody
 * opens that page.
 */
#include "engine/core/Json.h"
#include "engine/scene/Layout.h"
#include "game/ui/badges/BadgeSource.h"
#include "tests/support/GameDriver.h"
#include "tests/support/Sources.h"

#include <gtest/gtest.h>
#include <set>

TEST(UiReferences, EveryRequestedWindowExists) {
    GameDriver game;
    // Finds the names of layouts in the code, such as "cards/StatsWindow", which follow the word "Window" or "Popup".
    auto asked = FindInSource("game", std::regex(R"re((?:[wW]indow|Popup)[^"\n/]{0,60}"((?:[a-z]+/)+\w+)")re"));
    asked.merge(FindInSource("content/layouts", std::regex(R"re((?: window="|OpenWindow\()([^#")][^")]*))re")));
    asked.erase("popups/CustomPopupData"); // a catalog, not a window
    // Guards against patterns that no longer match anything, since the loop below would then pass
    // without checking a thing.
    ASSERT_TRUE(asked.contains("cards/StatsWindow") && asked.contains("menu/BattleHistory"));
    for (const auto& [window, file] : asked)
        EXPECT_TRUE(engine::Layout::Exists(window)) << file << " asks for " << window;
}

TEST(UiReferences, EveryBadgeHasAKnownSource) {
    // The attribute holds a JSON list in single quotes, such as notifyOptions='["Post"]', so the
    // captured text can be parsed as it is.
    const auto lists = FindInSource("content/layouts", std::regex("notifyOptions='([^']*)'"));
    ASSERT_FALSE(lists.empty());
    for (const auto& [list, file] : lists)
        for (const std::string& name : engine::FromJson<std::vector<std::string>>(list))
            EXPECT_TRUE(BadgeSource::IsKnown(name)) << file << " names " << name;
}
