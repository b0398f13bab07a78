/*
 * Supplies the names that `LeaderboardBotHandler` draws for its rivals, and checks that there are
 * enough different ones.
 */
#include "game/rush/RivalNames.h"

#include "game/core/bundles/Catalog.h"
#include "game/rush/LeaderboardBotHandler.h"

#include <set>

static Catalog<RivalNames> rivalNamesCatalog("data/rushRivals");

const RivalNames& RivalNames::Current() { return rivalNamesCatalog.Get(); }

void RivalNames::Describe(engine::Fields& f) { f("botNames", botNames); }

void RivalNames::Check(CatalogCheck& check) const {
    // Even the largest field needs a separate name for each rival, and `MakeField` stops early
    // when the names run out.
    check.That(std::ssize(botNames) >= LeaderboardBotHandler::maxBots, "there must be at least {} names",
               LeaderboardBotHandler::maxBots);
    std::set<std::string_view> seen;
    for (const std::string& name : botNames) {
        // `insert` reports false for a name already seen.
        check.That(seen.insert(name).second, "the name {} is listed twice", name);
        check.That(name.size() >= 3 && name.size() <= 17, "the name {} doesn't have 3 to 17 letters", name);
    }
}
