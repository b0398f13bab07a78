/*
 * Looks up how strongly a damage type works against an armour type. The table is read from its
 * resource on the first call of any of the three getters, and later calls share that one constant
 * copy. A failed read is logged as a warning and isn't tried again.
 */
#include "game/battle/units/databases/DamageTable.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

#include <algorithm>

namespace TDCore {

void DamageType::Describe(engine::Fields& f) { f("name", name); }
void ArmorType::Describe(engine::Fields& f) { f("name", name)("modifiers", modifiers); }

namespace {

struct Table {
    std::vector<ArmorType> armorTypeList;
    std::vector<DamageType> damageTypeList;
    void Describe(engine::Fields& f) { f("armorTypeList", armorTypeList)("damageTypeList", damageTypeList); }

    Table() {
        try {
            // For a missing resource, value() throws, so it ends in the same warning as a
            // malformed file.
            engine::FromJson(engine::Assets::Read(engine::Assets::FindResource("DB/DamageTableDB").value()), *this);
        } catch (const std::exception& error) {
            engine::Log::Warning("Loading Damage Table failed: {}", error.what());
        }
    }
};

const Table& LoadedTable() {
    static const Table table;
    return table;
}

} // namespace

float DamageTable::GetModifier(int armorID, int dmgID) {
    // Negative ids count as 0, so -1 gets the factor of the first type, not the neutral 1.
    const auto armor = static_cast<std::size_t>(std::max(armorID, 0)),
               damage = static_cast<std::size_t>(std::max(dmgID, 0));
    const Table& table = LoadedTable();
    if (armor >= table.armorTypeList.size() || damage >= table.damageTypeList.size()) return 1;
    // Each armour type needs a modifier for every damage type in the list, or at() throws.
    return table.armorTypeList[armor].modifiers.at(damage);
}

const std::vector<ArmorType>& DamageTable::GetAllArmorType() { return LoadedTable().armorTypeList; }
const std::vector<DamageType>& DamageTable::GetAllDamageType() { return LoadedTable().damageTypeList; }

} // namespace TDCore
