/*
 * Multiplies the remaining time of the last phase at the moment when one of the card's towers
 * enters it.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/kinds/SaiyanScript.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Prolongs the last phase of the card's towers.
class HurricanePerk : public LevelPerk {
public:
    // Phases count from 0, so this is the one that the field below calls phase 3.
    static constexpr int lastPhase = 2;

    float phase3DurationMultiplier = 3;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("phase3DurationMultiplier", phase3DurationMultiplier);
    }

private:
    void OnSaiyanPhaseChange(SaiyanScript& script, int phase) override {
        if (phase != lastPhase || !IsOfCard(*script.GetTower())) return;
        // With the default multiplier, 5 seconds become 15. This must run once per phase change,
        // since each call multiplies again.
        script.secondsLeft[lastPhase] *= phase3DurationMultiplier;
        ShowSign(*script.GetTower());
    }
};

static const engine::Registered<HurricanePerk> registeredHurricanePerk;

} // namespace TDCore
