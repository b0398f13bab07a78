/*
 * Answers which bosses belong to an arena, from a list of gates that is loaded once and then
 * shared. The arena queries filter a copy of that list, and the check of a recording subtracts the
 * arena's bosses from the recorded ones.
 */
#include "game/battle/waves/bosses/BossArenaInfo.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/Catalog.h"

#include <algorithm>
#include <ranges>

namespace TDCore {
namespace {

using BossGate = BossArenaInfo::BossGate;
const std::string iconFolder = "Sprites/Bosses/";

struct BossGateList {
    std::vector<BossGate> allBossGates;
    void Describe(engine::Fields& f) { f("allBossGates", allBossGates); }
    void Check(CatalogCheck& check) const { check.That(!allBossGates.empty(), "there are no bosses"); }
};

Catalog<BossGateList> bossGateCatalog("data/PVPBossInfo", &AssetManager::LoadPVPBossInfo);

// Falls back to a built-in list if the catalog has no gates, so the arena queries still have
// bosses to work with.
std::vector<BossGate> LoadGates() {
    if (const auto& gates = bossGateCatalog.Get().allBossGates; !gates.empty()) return gates;
    return {{"King", 1, 3},    {"Golem", 0, 4},  {"Mage", 3, 99},
            {"Dragon", 2, 99}, {"Queen", 4, 99}, {"Random Random", 4, 99}};
}

/// Removes " duplicate" from a boss's name, in upper or lower case.
std::string WithoutDuplicate(std::string name) {
    constexpr std::string_view mark = " duplicate";
    // The parameter is an unsigned char because `std::tolower` is undefined for negative values.
    // Only the name is lowered, so `mark` itself must stay in lower case.
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    while (const auto found = std::ranges::search(name, mark, {}, lower)) name.erase(found.begin(), found.end());
    return name;
}

} // namespace

const std::vector<BossGate>& BossArenaInfo::AllBossGates() {
    static const std::vector<BossGate> gates = LoadGates();
    return gates;
}

std::vector<BossGate> BossArenaInfo::BossesAtArena(int arena) {
    std::vector<BossGate> gates = AllBossGates();
    // Both limits are inclusive: a gate from 1 to 3 is kept in arenas 1, 2 and 3.
    std::erase_if(gates, [&](const BossGate& gate) { return arena < gate.arenaMin || arena > gate.arenaMax; });
    return gates;
}

std::set<std::string> BossArenaInfo::CassetteBossesOutsideArena(std::span<const std::string> recordedBosses,
                                                                int arena) {
    // With the built-in gates, arena 0 has just Golem, so the recorded names "Golem Duplicate" and
    // "King" leave "King". Apart from the duplicate mark, names must match exactly, including
    // case.
    std::set<std::string> outside;
    for (const std::string& name : recordedBosses) outside.insert(WithoutDuplicate(name));
    outside.erase("");
    for (const BossGate& gate : BossesAtArena(arena)) outside.erase(WithoutDuplicate(gate.bossName));
    return outside;
}

std::vector<engine::Picture> BossGate::BossIcons() const {
    std::vector<engine::Picture> icons;
    // "King_Golem" gives two paths. A missing picture is skipped, so the result can be shorter
    // than the list of names, and positions in the two need not agree.
    for (const auto part : std::views::split(bossName, '_')) {
        const std::string path = iconFolder + std::string(part.begin(), part.end());
        if (engine::Assets::FindResource(path)) icons.emplace_back(path);
        else engine::Log::Info("Didn't find sprite at {}", path);
    }
    return icons;
}

void BossGate::Describe(engine::Fields& f) { f("bossName", bossName)("arenaMin", arenaMin)("arenaMax", arenaMax); }

} // namespace TDCore
