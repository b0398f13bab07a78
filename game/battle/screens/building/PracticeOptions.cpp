#include "engine/animation/Animator.h"
#include "engine/scene/Scene.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TDSave.h"
#include "game/battle/screens/CameraControl.h"
#include "game/battle/screens/building/HandBuilding.h"
#include "game/battle/screens/hud/UIHUD.h"
#include "game/battle/screens/panels/MatchPanels.h"
#include "game/battle/screens/panels/SelectControl.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/testers/Option.h"
#include "game/core/utilities/NbRandom.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/ui/shell/StandardUIController.h"

// Testers' options for features that duels don't use. Most of them only work in matches with nothing at stake.

namespace TDCore {
namespace {

bool MayStartPractice() { return StandardUIController::Available() && !GameControl::Available(); }
bool IsPractice() {
    const bool isForNothing = !GameController::CountsForPlayer() || GameController::IsInCustomMatch();
    return GameControl::IsReady() && !GameControl::IsGameOver() && isForNothing && HandBuilding::Available();
}

constexpr testers::Details inPractice{.needs = &IsPractice};

/// Starts a match with the player's deck on both boards. Nobody plays the other side.
void StartPracticeMatch() {
    MatchSetup::SetUserRoster();
    MatchSetup::DescribePlayer();
    MatchDescription practice{.type = MatchType::New,
                              .player = GameController::match.player,
                              .seed = static_cast<std::uint32_t>(NbRandom::NextInt())};
    practice.opponent = practice.player;
    GameController::Play(std::move(practice));
}

CameraControl& PracticeCamera() { return *engine::SceneManager::FindFirst<CameraControl>(); }

/// Adds buttons for the traps' abilities. Traps don't choose a target for them, but here the player does.
void AddAbilities() {
    for (Ability& ability : AbilityManager::Instance()->abilityList) ability.requireTargetSelection = true;
    MatchPanels::AddAbilities();
}

void SetCarryOver(bool on) {
    TDSave::carriesInPractice = PerkManager::Instance()->carryOver = RscManager::Instance()->carryOver = on;
}
std::string CarriedOver() {
    return fmt::format("resources {}; perks {} with {} left", fmt::join(TDSave::LoadRsc(), " "),
                       fmt::join(TDSave::LoadPerk(), " "), TDSave::LoadPerkRsc());
}

/// Returns `GetBuildDuration` and `GetSellDuration` of the selected tower.
std::string DescribeWork() {
    Unit* unit = SelectControl::GetSelectedUnit();
    const UnitTower* tower = unit != nullptr ? unit->GetTower() : nullptr;
    if (tower == nullptr) return {};
    return fmt::format("{} s to build, {} s to sell", tower->construction.GetBuildDuration(tower->level),
                       tower->construction.GetSellDuration(tower->level));
}

float towerSwing = 0;

void SwingTowers(float time) {
    towerSwing = time;
    for (const UnitTower* tower : TowerManager::GetActiveTowerList(true)) {
        auto& figure = *tower->renderObj->GetComponent<engine::Animator>();
        figure.SetNumber("Time", time);
        figure.Play("Swing");
    }
}

std::string overlayMessage;

void ShowOverlayMessage(const std::string& text) { UIHUD::ShowMessage(overlayMessage = text); }

const testers::Option practiceOptions[] = {
    {"Practice", "BuildMode", [] { return HandBuilding::Instance()->GetBuildMode(); },
     [](HandBuilding::BuildMode mode) { HandBuilding::Instance()->SetBuildMode(mode); }, inPractice},
    {"Practice", "UsePieMenuForBuild", [] { return HandBuilding::Instance()->UsesPieMenuForBuild(); },
     [](bool on) { HandBuilding::Instance()->SetUsePieMenuForBuild(on); }, inPractice},
    {"Practice",
     "FreeFormMode",
     [] { return TowerManager::Instance()->freeFormMode; },
     [](bool on) { TowerManager::Instance()->freeFormMode = on; },
     {.needs = [] { return IsPractice() && RemoteCalls::IsMaster(); }}},
    {"Practice", "PinchCamera", [] { return PracticeCamera().useTouchInput; },
     [](bool on) { PracticeCamera().useTouchInput = on; }, inPractice},
    {"Practice",
     "TowerSwing",
     [] { return towerSwing; },
     &SwingTowers,
     {.step = 0.05, .min = 0, .max = 1, .needs = &IsPractice}},
    {"Practice", "WorkOnChosenTower", &DescribeWork, inPractice},
    {"Practice", "KillsForOpponent", &UnitCreep::killsForOpponent},
    {"Practice", "CarryOver", [] { return TDSave::carriesInPractice; }, &SetCarryOver, inPractice},
    {"Practice", "CarriedOver", &CarriedOver},
    {"Practice", "OverlayMessage", [] { return overlayMessage; }, &ShowOverlayMessage, inPractice},
};

const testers::Action practiceActions[] = {
    {"Practice", "StartPracticeMatch", &StartPracticeMatch, {.sort = -1, .needs = &MayStartPractice, .closes = true}},
    {"Practice", "AddMatchPanels", &MatchPanels::Add, {.needs = &IsPractice, .closes = true}},
    {"Practice", "AddAbilities", &AddAbilities, {.needs = &IsPractice, .closes = true}},
};

} // namespace
} // namespace TDCore
