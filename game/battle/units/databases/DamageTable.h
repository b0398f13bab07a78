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

/// How well each type of damage does against each armour. Without the file everything counts alike.
class DamageTable {
public:
    /// 1 for a type that the table doesn't have.
    static float GetModifier(int armorID, int dmgID);
    static const std::vector<ArmorType>& GetAllArmorType();
    static const std::vector<DamageType>& GetAllDamageType();
};

} // namespace TDCore
