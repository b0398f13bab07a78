#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/cards/RageScript.h"

namespace TDCore {

/// Hits harder for every creep on its side, up to a limit, and rages when there are enough of them.
class BerserkerTowerScript : public RageScript {
public:
    int berserkActivationThreshold = 8;
    static constexpr float maxBonus = 5; ///< As a multiple of the base damage.

    BerserkerTowerScript() : RageScript({ItemConstants::BERSERK_DMG_MULT, ItemConstants::BERSERK_AOE}) {}

    void Describe(engine::Fields& f) override {
        RageScript::Describe(f);
        f("berserkActivationThreshold", berserkActivationThreshold);
    }

    void OnStep() override {
        if (IsReady() && CountCreeps() >= berserkActivationThreshold) Enrage();
        Advance(berserkActivationThreshold);
    }

    void OnEnabled() override {
        tower->AddDamageBonus(*this, [this](float baseDamage, Unit&) {
            return std::clamp(CustomStat() / 100 * static_cast<float>(CountCreeps()), 0.0f, maxBonus) * baseDamage;
        });
    }
    void OnDisabled() override { tower->RemoveDamageBonus(*this); }
};

static const engine::Registered<BerserkerTowerScript> registeredBerserkerTowerScript;

} // namespace TDCore
