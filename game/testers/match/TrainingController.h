#pragma once

#include "game/core/singletons/SceneSingleton.h"

namespace engine {
class Label;
}

namespace TDCore {

/// The training panel: figures about the match, and buttons for hammers, chosen cards and more creeps. In a match with
/// another player, these buttons do nothing.
class TrainingController : public SceneSingleton<TrainingController> {
public:
    static constexpr int hammers = 10'000, additionalCreeps = 100;

    void ForceShowTrainingMenu() { panel->SetActive(true); }
    void Hide() { panel->SetActive(false); }
    void HideShowDropdown() { trainingDropdown->SetActive(!trainingDropdown->IsActiveSelf()); }

    void GrantRsc();
    /// Makes the player build the card in the next deck slot and, after the last slot, a random one again.
    void BuildToggle();
    /// Starts the next wave immediately, with many additional creeps unless it is a boss wave.
    void AddTenCreeps();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> panel, trainingDropdown;
    engine::Ref<engine::Label> oppDamage, damage, time, wave, buttonTimeText, isMasterClient, buttonForceBuildText;
};

} // namespace TDCore
