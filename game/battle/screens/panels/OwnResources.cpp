/*
 * On start, shows a resource only if its manager exists and has a separate resource for its costs.
 * It then writes the current amounts and follows the change events, which keep the texts and the
 * slider up to date.
 */
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/perks/PerkManager.h"

namespace TDCore {

/// Shows the separate resources for abilities and perks, unless the match's resources pay for them.
class OwnResources : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("sliderAbilityRsc", sliderAbilityRsc)("lbAbilityRsc", lbAbilityRsc)("lbPerkRsc", lbPerkRsc);
    }

    void OnStart() override {
        const auto& abilities = AbilityManager::Instance();
        const auto& perks = PerkManager::Instance();
        sliderAbilityRsc->object->SetActive(abilities && !abilities->useRscManagerForCost);
        lbPerkRsc->object->SetActive(perks && !perks->useRscManagerForCost);
        // The events report later changes only, so the starting amounts have to be written here.
        // The null checks matter because a match may lack either manager.
        if (abilities) ShowAbilityRsc(abilities->rsc);
        if (perks) ShowPerkRsc(perks->rsc);
        onAbilityRscChangedE.Subscribe(this, &OwnResources::ShowAbilityRsc);
        onPerkRscChangedE.Subscribe(this, &OwnResources::ShowPerkRsc);
    }

private:
    void ShowAbilityRsc(int rsc) {
        const int cap = AbilityManager::Instance()->rscCap;
        lbAbilityRsc->SetText(fmt::format("{}/{}", rsc, cap));
        // With 30 of 120, the slider stands at 0.25. The cast avoids an integer division, which
        // would give 0 until the cap is reached, and a cap of 0 gives an empty slider.
        sliderAbilityRsc->SetValue(cap > 0 ? static_cast<float>(rsc) / static_cast<float>(cap) : 0);
    }
    void ShowPerkRsc(int rsc) { lbPerkRsc->SetText(std::to_string(rsc)); }

    engine::Ref<engine::Slider> sliderAbilityRsc;
    engine::Ref<engine::Label> lbAbilityRsc, lbPerkRsc;
};

static const engine::Registered<OwnResources> registeredOwnResources;

} // namespace TDCore
