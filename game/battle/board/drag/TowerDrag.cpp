#include "game/battle/board/drag/TowerDrag.h"

#include "engine/input/Input.h"
#include "engine/tween/Tween.h"
#include "engine/ui/UiScreen.h"
#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/drag/LiftedTower.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/core/settings/Experiments.h"
#include "game/core/texts/LocText.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

static const engine::Registered<TowerDrag> registeredTowerDrag;

using engine::Ease;
using engine::Input;
using engine::Tween;

// Beginners who merge while their board still has room may get a hint to build more.
constexpr int hintBelowTrophies = 300, hintUpToTowers = 10;

static bool TakesTouches() {
    return TowerManager::ReadyForSpawn() && !GameControl::IsGameOver() && !GameControl::IsGamePaused();
}

static bool MayLift(const UnitTower& tower) {
    const auto& mayDrag = TowerManager::Instance()->rules.mayDrag;
    return tower.IsPlayer && !tower.IsDestroyed() && !tower.IsStunned() && !tower.guestDeleted &&
           (!mayDrag || mayDrag(tower));
}

bool TowerDrag::InDragNDropPhase() {
    return Available() && (Instance()->dndTower || engine::Time::Real() < Instance()->lockedUntil);
}

// ---------------------------------------------------------------- lifting

void TowerDrag::OnUpdate() {
    if (InDragNDropPhase() || !TakesTouches() || AbilityManager::InTargetSelectionMode()) return;
    for (const Input::Pointer& each : Input::Pointers()) {
        if (!each.buttons[0].pressed || engine::UiScreen::ObjectAt(each.pressedAt) != nullptr) continue;
        const SelectInfo under = SelectInfo::At(each.pressedAt);
        UnitTower* tower = under.GetTower();
        if (tower == nullptr) continue;
        onTowerPressedE(*tower);
        if (!MayLift(*tower)) continue;
        pointer = each.id;
        pressedAt = under.buildPoint;
        return CreateDragNDropTower(*tower);
    }
}

void TowerDrag::CreateDragNDropTower(UnitTower& tower) {
    dndOldTower = &tower;
    dndTower = &LiftedTower::Of(tower, tower.GetPos());
    hasMoved = false;
    Tween::Start(dndTower.Get(), ScaleTo(*dndTower->object, liftedScale, liftSeconds).With(Ease::OutBack));
    tower.SetTowerDragStatus(true);
    onDragNDropEnterE(*dndTower);
}

// ---------------------------------------------------------------- carrying

void TowerDrag::OnLateUpdate() {
    if (!dndTower) return;
    const Input::Pointer* finger = Input::FindPointer(pointer);
    const bool towerIsGone = !dndOldTower || dndOldTower->guestDeleted;
    if (finger == nullptr || finger->buttons[1].pressed || towerIsGone || !TakesTouches()) return End();

    const bool isHeld = finger->buttons[0].held;
    const SelectInfo under = SelectInfo::At(isHeld ? finger->position : finger->releasedAt);
    Follow(under);
    if (!isHeld) Drop(under);
}

void TowerDrag::Follow(const SelectInfo& under) {
    hasMoved |= glm::distance(under.buildPoint, pressedAt) > tapDistance;
    dndTower->Transform().SetPosition(under.buildPoint);

    UnitTower* below = under.GetTower();
    if (below != nullptr && TowerManager::CanAmmoRefill(*dndOldTower, *below)) {
        if (RemoteCalls::IsMaster()) TowerManager::RefillTowerAmmo(*dndOldTower);
        else BoardRequests::AskToRefill(*dndOldTower, *below);
    }
    if (dndTower->remainingAmmo != dndOldTower->remainingAmmo)
        dndTower->UpdateRemainingAmmo(dndOldTower->remainingAmmo);
    ShowHints();
    Hover(below != nullptr && Merge::CanMergeTower(*dndOldTower, *below) ? below : nullptr);
}

/// Runs in every frame of a drag, since towers can appear, disappear and be stunned in the meantime.
void TowerDrag::ShowHints() const {
    using enum UnitTower::DragHint;
    for (UnitTower* tower : TowerManager::GetActiveTowerList(true)) {
        if (!dndTower || tower == dndOldTower.Get() || TowerManager::CanAmmoRefill(*dndOldTower, *tower))
            tower->SetDragHint(None);
        else if (!Merge::CanMergeTower(*dndOldTower, *tower)) tower->SetDragHint(Refuses);
        else
            tower->SetDragHint(dndOldTower->mergeEffect == MergeEffect::Swap && tower->prefabID != dndOldTower->prefabID
                                   ? Swaps
                                   : None);
    }
}

void TowerDrag::Hover(UnitTower* target) {
    if (hovered == target) return;
    const auto scale = [](const engine::Ref<UnitTower>& tower, float size) {
        if (tower && tower->renderObj)
            Tween::Start(tower.Get(), ScaleTo(*tower->renderObj, size, liftSeconds).With(Ease::OutQuad));
    };
    scale(hovered, 1);
    scale(hovered = target, hoveredScale);
}

// ---------------------------------------------------------------- letting go

static const char* WhyNot(const UnitTower& dragged, const UnitTower* target) {
    const bool isOnFreeGround = target == nullptr && TowerManager::Instance()->freeFormMode;
    switch (target != nullptr ? Merge::Test(dragged, *target) : Merge::Verdict::NoPair) {
    case Merge::Verdict::Stunned: return "txtCannotMergeStunned";
    case Merge::Verdict::OtherLevel: return "txtCannotMergeOtherLevel";
    case Merge::Verdict::OtherCard: return "txtCannotMergeOtherCard";
    case Merge::Verdict::HighestLevel: return "txtCannotMergeHighestLevel";
    default: return isOnFreeGround ? "txtInvalidBuildPoint" : "txtCannotChangeLocation";
    }
}

static void HintToBuild() {
    if (GameController::match.player.trophies < hintBelowTrophies &&
        std::ssize(TowerManager::GetActiveTowerList(true)) <= hintUpToTowers &&
        Experiments::Value("showBuildOverMergeHint") == 1)
        onPopupMessageE(LocText("BuildTowersHint2").Get(), false);
}

void TowerDrag::Drop(const SelectInfo& under) {
    UnitTower& dragged = *dndOldTower;
    UnitTower* target = under.GetTower();
    const bool cameToRefill = target != nullptr && TowerManager::CanAmmoRefill(dragged, *target);
    if (!hasMoved || cameToRefill) return End();

    if (target != nullptr && Merge::CanMergeTower(dragged, *target)) {
        if (TowerManager::MergeTower(dragged, *target)) HintToBuild();
        lockedUntil = engine::Time::Real() + lockSeconds;
    } else if (!TowerManager::MoveTower(dragged, under.NodeFor(dragged))) {
        GameControl::InvalidAction(LocText(WhyNot(dragged, target)).Get());
    }
    End();
}

void TowerDrag::End() {
    if (!dndTower) return;
    const glm::vec3 letGoAt = dndTower->GetPos();
    engine::Destroy(dndTower->object);
    Hover(nullptr);
    ShowHints();

    if (UnitTower* tower = dndOldTower.Get(); tower != nullptr && !tower->guestDeleted) {
        tower->SetTowerDragStatus(false);
        if (const auto& look = tower->renderObj) {
            look->transform.SetPosition(letGoAt);
            Tween::Start(tower, MoveLocallyTo(*look, glm::vec3(0), returnSeconds).With(Ease::OutCubic));
        }
    }
    onDragNDropExitE();
}

void TowerDrag::ExitDragNDropPhase() {
    if (Instance()) Instance()->End();
}

void TowerDrag::DeleteDraggedTower() {
    UnitTower* tower = GetDraggedTower();
    if (tower == nullptr) return;
    tower->effectSold.Spawn(Instance()->dndTower->GetPos());
    if (RemoteCalls::IsMaster()) TowerManager::RemoveTowerImmediate(*tower);
    else BoardRequests::AskToRemove(*tower);
    Instance()->End();
}

void TowerDrag::OnAppFocus(bool focused) {
    if (!focused) End();
}

} // namespace TDCore
