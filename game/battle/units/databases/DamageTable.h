#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

struct DamageType {
    std::string name;
    void Describe(engine::Fields& f);
};

/// A kind of armour, with the factor that each damage type has against it.
struct ArmorType {
    std::string name;
    std::vector<float> modifiers;
    void Describe(engine::Fields& f);
};

/// The factors of each type of damage against each type of armour. Without the file, all of them are 1.
class DamageTable {
public:
    /// Returns 1 for types beyond the end of the table.
    static float GetModifier(int armorID, int dmgID);
    static const std::vector<ArmorType>& GetAllArmorType();
    static const std::vector<DamageType>& GetAllDamageType();
};

} // namespace TDCore
