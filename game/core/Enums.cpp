/*
 * Uses the event's value as an index into a table of names, which must keep the enum's order. A
 * negative value becomes a huge index and fails the same range check.
 */
#include "game/core/Enums.h"

#include <array>

std::string EventIdString(EventID id) {
    constexpr auto names = std::to_array<const char*>(
        {"", "Draft", "Feature", "Mirror", "MergeBonus", "MoveTowers", "TrapMatch", "BossBlitz", "MultiDeck"});
    const auto index = static_cast<std::size_t>(id);
    return index < names.size() ? names[index] : "";
}
