#pragma once

#include "game/core/singletons/SceneSingleton.h"

namespace engine {
class Label;
}

namespace TDCore {

/// The training panel: a match's figures, and buttons for hammers, chosen cards and more creeps. Against another player
/// only the figures work.
class TrainingController : public SceneSingleton<TrainingController> {
public:
    static constexpr int hammers = 10'000, additionalCreeps = 100;

    void ForceShowTrainingMenu() { panel->SetActive(true); }
    void Hide() { panel->SetActive(false); }
    void HideShowDropdown() { trainingDropdown->SetActive(!trainingDropdown->IsActiveSelf()); }

    void GrantRsc();
    /// Goes through the deck's places, and back to chance.
    void BuildToggle();
    /// The next wave comes now, with a crowd.
    void AddTenCreeps();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> panel, trainingDropdown;
    engine::Ref<engine::Label> oppDamage, damage, time, wave, buttonTimeText, isMasterClient, buttonForceBuildText;
};

} // namespace TDCore
