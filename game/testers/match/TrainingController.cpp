#include "game/testers/match/TrainingController.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/testers/Option.h"
#include "game/testers/match/TestedFight.h"

namespace TDCore {

static const engine::Registered<TrainingController> registeredTrainingController;
static const testers::Action showTrainingAction{"AI",
                                                "ShowTrainingMenu",
                                                [] { TrainingController::Instance()->ForceShowTrainingMenu(); },
                                                {.needs = &TrainingController::Available, .closes = true}};

void TrainingController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("panel", panel)("trainingDropdown", trainingDropdown)("oppDamage", oppDamage)("damage", damage)("time", time);
    f("wave", wave)("buttonTimeText", buttonTimeText)("isMasterClient", isMasterClient);
    f("buttonForceBuildText", buttonForceBuildText);
    f.Method("Hide", this, &TrainingController::Hide)
        .Method("HideShowDropdown", this, &TrainingController::HideShowDropdown);
    f.Method("GrantRsc", this, &TrainingController::GrantRsc)
        .Method("BuildToggle", this, &TrainingController::BuildToggle);
    f.Method("AddTenCreeps", this, &TrainingController::AddTenCreeps);
}

void TrainingController::OnUpdate() {
    if (!panel->IsActive() || !GameControl::Available()) return;
    const GameControl& control = *GameControl::Instance();
    const int seconds = static_cast<int>(control.totalGameTime);
    damage->SetText(fmt::format("{:.0f}", control.statistics.Of(true).totalDamage));
    oppDamage->SetText(fmt::format("{:.0f}", control.statistics.Of(false).totalDamage));
    time->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    wave->SetText(std::to_string(SpawnManager::GetCurrentWaveIndex()));
    buttonTimeText->SetText(fmt::format("x {}", engine::Time::Scale()));
    isMasterClient->SetText(GameController::IsMasterClient() ? "Master: True" : "Master: False");
    trainingDropdown->GetComponent<engine::CanvasGroup>()->interactable = TestedFight::MayChange();
}

void TrainingController::GrantRsc() {
    if (TestedFight::BeginChange()) RscManager::GainRsc(hammers, true, RscManager::GainType::RscTower);
}

void TrainingController::BuildToggle() {
    if (!TestedFight::BeginChange()) return;
    int& place = TowerManager::Instance()->rules.ForceBuildIndex;
    place = place + 1 < TowerManager::deckSize ? place + 1 : -1;
    buttonForceBuildText->SetText(place < 0 ? "Rnd" : std::to_string(place));
}

void TrainingController::AddTenCreeps() {
    if (TestedFight::BeginChange()) SpawnManager::Instance()->spawner.SpawnAdditionalCreeps(additionalCreeps);
}

} // namespace TDCore
