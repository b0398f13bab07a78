#include "game/battle/screens/building/HandBuilding.h"

#include "engine/input/Input.h"
#include "engine/ui/pointer/PointerRouter.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/screens/building/PieMenu.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/kit/UIItemCallback.h"
#include "game/battle/screens/kit/UITooltip.h"
#include "game/battle/screens/panels/SelectControl.h"
#include "game/ui/localization/LocalizedTMPro.h"

namespace TDCore {

static const engine::Registered<HandBuilding> registeredHandBuilding;

void HandBuilding::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("buildMode", buildMode)("dragNDropOffset", dragNDropOffset)("usePieMenuForBuild", usePieMenuForBuild);
    f("buildButton", buildButton)("pieButton", pieButton)("dragLabel", dragLabel);
}

void HandBuilding::OnCreate() {
    SceneSingleton::OnCreate();
    UIItemCallback::Of(*pieButton).downCB = [this] {
        Buy(sInfo);
        ClosePie();
    };
    for (const auto& button : {buildButton, pieButton}) {
        UIItemCallback::Of(*button).enterCB = [this] { OnHoverBuildButton(); };
        UIItemCallback::Of(*button).exitCB = [this] {
            UITooltip::Hide();
            if (!isCarrying) HideSampleTower();
        };
    }
}

// ---------------------------------------------------------------- the options

void HandBuilding::SetBuildMode(BuildMode mode) {
    buildMode = mode;
    UpdateRules();
}

void HandBuilding::SetUsePieMenuForBuild(bool on) {
    usePieMenuForBuild = on;
    UpdateRules();
}

void HandBuilding::UpdateRules() const {
    if (TowerManager::Available())
        TowerManager::Instance()->rules.buildsByHand = usePieMenuForBuild || buildMode == BuildMode::DragNDrop;
}

// ---------------------------------------------------------------- buying

static bool MayChoosePlace() { return TowerManager::ReadyForSpawn() && !GameControl::IsGameOver(); }

const UnitTower& HandBuilding::NextCard() {
    const auto deck = TowerManager::GetDeck(true);
    if (card == nullptr) card = deck[MatchRandom::Get().Range(0, static_cast<int>(deck.size()))];
    return *card;
}

void HandBuilding::Buy(const SelectInfo& place) {
    const UnitTower& prefab = NextCard();
    if (!RscManager::HasSufficientRsc(prefab.GetCost(true), true))
        return GameControl::InvalidAction(LocText("txtNotEnoughHammers").Get());
    const int node = place.NodeFor(prefab);
    if (node < 0) return GameControl::InvalidAction(LocText("txtInvalidBuildPoint").Get());
    TowerManager::BuildNewTower(prefab, true, node);
    card = nullptr;
}

// ---------------------------------------------------------------- samples

void HandBuilding::ShowSampleTower(const UnitTower& prefab, const glm::vec3& position) {
    HideSampleTower();
    sample = &prefab.CreatePreview(true, 0, position);
    SelectControl::SelectUnit(*sample);
}

void HandBuilding::HideSampleTower() {
    if (!sample) return;
    SelectControl::ClearUnit();
    engine::Destroy(sample->object);
}

void HandBuilding::OnHoverBuildButton() {
    if (!MayChoosePlace() || isCarrying) return;
    if (sInfo.HasValidPoint()) ShowSampleTower(NextCard(), TowerManager::GetNodePosition(true, sInfo.nodeID));
    else if (buildMode == BuildMode::DragNDrop)
        UITooltip::Show({.name = NextCard().unitName, .cost = NextCard().GetCost(true)}, *buildButton);
}

// ---------------------------------------------------------------- dragging

bool HandBuilding::TakesPress() {
    if (!Available() || Instance()->buildMode != BuildMode::DragNDrop || !MayChoosePlace()) return false;
    if (!RscManager::HasSufficientRsc(TowerManager::GetTowerPrice(true), true)) return false;
    HandBuilding& self = *Instance();
    self.isCarrying = true;
    self.ShowSampleTower(self.NextCard(), {});
    return true;
}

void HandBuilding::OnLateUpdate() {
    if (buildMode == BuildMode::PointNBuild && TowerManager::Available() && TowerManager::Instance()->freeFormMode) {
        engine::Log::Warning("PointNBuild mode is not supported when using FreeFormMode in TowerManager, changed to "
                             "DragNDrop instead");
        SetBuildMode(BuildMode::DragNDrop);
    }
    if (isCarrying) Carry();
    else if (usePieMenuForBuild && buildMode == BuildMode::PointNBuild && MayChoosePlace()) PointAtNode();
}

void HandBuilding::Carry() {
    const SelectInfo under = SelectInfo::At(engine::Input::PointerPosition() + dragNDropOffset);
    const int node = under.NodeFor(*card);
    const bool fits = node >= 0;
    sample->Transform().SetPosition(fits ? TowerManager::GetNodePosition(true, node) : under.buildPoint);
    isCarrying = engine::Input::IsPointerHeld();
    dragLabel->object->SetActive(isCarrying && !fits);
    UI::PlaceOver(*dragLabel->object, under.buildPoint, {0, 110});
    if (isCarrying) return;
    HideSampleTower();
    if (MayChoosePlace()) Buy(under);
}

// ---------------------------------------------------------------- the pie menu

void HandBuilding::PointAtNode() {
    if (!engine::Input::WasPointerPressed() || engine::PointerRouter::IsOverUi(engine::Input::Primary().id)) return;
    ClosePie();
    const SelectInfo under = SelectInfo::At(engine::Input::PointerPosition());
    if (under.NodeFor(NextCard()) < 0) return;
    sInfo = under;
    pieButton->SetActive(true);
    const glm::vec3 node = TowerManager::GetNodePosition(true, under.nodeID);
    UI::PlaceOver(*pieButton, node, GetPieMenuPos(1, {0, pieSize}, pieCutoff, pieSize).front());
}

void HandBuilding::ClosePie() {
    sInfo = {};
    HideSampleTower();
    pieButton->SetActive(false);
}

} // namespace TDCore
