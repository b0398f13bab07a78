/*
 * Reads the bot's strategy table from JSON on the first lookup and keeps it for the rest of the
 * run. An id outside the table gets the value-initialized strategies, so a lookup has a valid
 * reference to return either way.
 */
#include "game/opponents/planner/Strategies.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"

namespace TDCore {
namespace {

struct Table {
    std::vector<Strategies> cards; ///< Indexed by card id.
    void Describe(engine::Fields& f) { f("cards", cards); }
};

} // namespace

std::vector<BuildStrategy> Strategies::AllBuildStrategies() {
    std::vector<BuildStrategy> all;
    // The loop ends at `Odds`, so an enumerator added after it would be left out.
    for (int each = 0; each <= static_cast<int>(BuildStrategy::Odds); ++each)
        all.push_back(static_cast<BuildStrategy>(each));
    return all;
}

void Strategies::Describe(engine::Fields& f) { f("build", build)("merge", merge)("upgrade", upgrade); }

const Strategies& Strategies::Of(int cardId) {
    static const auto table = engine::FromJson<Table>(engine::Assets::Read("resources/DB/BotStrategies.json"));
    static const Strategies plain;
    return cardId >= 0 && cardId < std::ssize(table.cards) ? table.cards[cardId] : plain;
}

} // namespace TDCore
