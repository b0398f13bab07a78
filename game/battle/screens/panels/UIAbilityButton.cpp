#include "engine/input/Input.h"
#include "engine/ui/pointer/PointerRouter.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/drag/SelectInfo.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/kit/UIItemCallback.h"
#include "game/battle/screens/kit/UIObject.h"
#include "game/battle/screens/kit/UITooltip.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/core/texts/LocText.h"

#include <map>

namespace TDCore {

using engine::Input;

/// The buttons for the match's abilities. An ability that needs a target is aimed at the board, by a drag from its
/// button or a tap on the board.
///
/// Duels don't have these buttons: their abilities belong to traps, and the player could fire them for free.
class UIAbilityButton : public engine::Component {
public:
    std::vector<int> abilityIds; ///< Ids of abilities that have a button from the start. If empty, all have one.
    /// If true, the first press selects an ability that needs no target, and the second one fires it.
    bool touchMode = false;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("abilityIds", abilityIds)("touchMode", touchMode)("buttonPrefab", buttonPrefab)("buttonClearSelect",
                                                                                          buttonClearSelect);
        f("tgtSelectIndicator", tgtSelectIndicator);
        f.Method("ClearSelect", this, &UIAbilityButton::ClearSelect);
    }

    void OnStart() override {
        if (!AbilityManager::Available()) return object->SetActive(false);
        for (const Ability& ability : Manager().abilityList)
            if (abilityIds.empty() || std::ranges::count(abilityIds, ability.prefabID) > 0) NewAbility(ability);
        onNewAbilityE.Subscribe(this, &UIAbilityButton::NewAbility);
        onActivateAbilityE.Subscribe(this, [this](const Ability&) { ClearSelect(); });
    }

    void OnUpdate() override {
        if (Input::WasPointerPressed(secondaryButton)) ClearSelect();
        if (AbilityManager::InTargetSelectionMode()) Aim(At(Manager().pendingTgtAbilityIdx));
        const int chosen = std::max(Manager().pendingTgtAbilityIdx, touchModeButtonIdx);
        for (const auto& [index, button] : abilityButtons) {
            const Ability& ability = At(index);
            button.lbMain->SetText(ability.GetUseLimitText(true));
            button.imgHighlight->SetEnabled(index == chosen);
            button.imgAlt->fillAmount = ability.UseLimitReached(true) ? 1 : 1 - ability.GetCDRatio(true);
        }
        buttonClearSelect->SetActive(chosen >= 0);
        tgtSelectIndicator->SetActive(AbilityManager::InTargetSelectionMode());
    }

private:
    static constexpr int secondaryButton = 1;
    static constexpr float fingerRadius = 0.25f; ///< In units. A finger may miss its target by this much.

    static AbilityManager& Manager() { return *AbilityManager::Instance(); }
    static Ability& At(int index) { return Manager().abilityList.at(index); }

    /// Adds a button for an ability. An ability that replaces another one takes over its button.
    void NewAbility(const Ability& ability) {
        const int index = ability.instanceID;
        if (!abilityButtons.contains(index)) {
            const UIButton& added =
                abilityButtons.emplace(index, UI::Clone(*buttonPrefab, fmt::format("Button{}", index))).first->second;
            added.SetActive(true);
            added.Callbacks().downCB = [this, index] { OnAbilityButton(index); };
            added.Callbacks().enterCB = [this, index] { ShowTooltip(index); };
            added.Callbacks().exitCB = [this, index] {
                if (index != Manager().pendingTgtAbilityIdx && index != touchModeButtonIdx) UITooltip::Hide();
            };
        }
        if (!ability.icon.IsEmpty()) abilityButtons.at(index).imgMain->SetPicture(ability.icon);
    }

    void ShowTooltip(int index) const {
        const Ability& ability = At(index);
        const bool ownResource = !Manager().useRscManagerForCost;
        UITooltip::Show({ability.name, ability.desp,
                         ownResource ? std::vector{static_cast<float>(ability.GetCost(true))} : ability.GetCostRsc(),
                         ownResource},
                        *abilityButtons.at(index).rootObj);
    }

    void OnAbilityButton(int index) {
        static constexpr std::array refusals{"", "txtAbilityOnCooldown", "txtInsufficientResource", "txtUseExceeded"};
        Ability& ability = At(index);
        if (index == Manager().pendingTgtAbilityIdx) return ClearSelect();
        if (const Ability::Status status = ability.IsReady(); status != Ability::Status::Ready)
            return GameControl::InvalidAction(LocText(refusals.at(static_cast<std::size_t>(status))).Get());

        const bool isConfirmed = !touchMode || index == touchModeButtonIdx;
        ClearSelect();
        if (ability.requireTargetSelection) Manager().pendingTgtAbilityIdx = index;
        else if (!isConfirmed) touchModeButtonIdx = index;
        else return Manager().ActivateAbility(ability, glm::vec3(0), nullptr, nullptr, true);
        ShowTooltip(index);
    }

    void ClearSelect() {
        Manager().pendingTgtAbilityIdx = touchModeButtonIdx = -1;
        UITooltip::Hide();
    }

    /// Returns the unit at `point` that the ability can target, or nullptr if there is none.
    static const Unit* UnitAt(const Ability& ability, const glm::vec3& point) {
        const auto isThere = [&](const Unit* unit) {
            return glm::distance(unit->GetPos(), point) < unit->unitRadius + fingerRadius;
        };
        if (ability.targetType != Ability::TargetType::Friendly)
            for (const Unit* creep : ActiveUnits::GetActiveUnitList())
                if (isThere(creep)) return creep;
        if (ability.targetType != Ability::TargetType::Hostile)
            for (const Unit* tower : TowerManager::GetActiveTowerList())
                if (isThere(tower)) return tower;
        return nullptr;
    }

    void Aim(Ability& ability) {
        glm::vec3 point = SelectInfo::At(Input::PointerPosition()).buildPoint;
        const Unit* unit = ability.requireUnitAsTarget ? UnitAt(ability, point) : nullptr;
        if (unit != nullptr) point = unit->GetPos();
        UI::PlaceOver(*tgtSelectIndicator, point);
        if (!Input::WasPointerReleased() || engine::PointerRouter::IsOverUi(Input::Primary().id)) return;
        if (unit != nullptr || !ability.requireUnitAsTarget)
            Manager().ActivateAbility(ability, point, nullptr, nullptr, true);
    }

    engine::Ref<engine::SceneObject> buttonPrefab, buttonClearSelect, tgtSelectIndicator;
    std::map<int, UIButton> abilityButtons; ///< By the ability's index in the match's list.
    int touchModeButtonIdx = -1;
};

static const engine::Registered<UIAbilityButton> registeredUIAbilityButton;

} // namespace TDCore
