#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/tutorial/scripts/MenuTutorialStep.h"

class PointingHand;

enum class ChestFTUEState {
    ShowFirstChest,
    ChestPrefabClicked,
    ChestUnlockTimerStart,
    ChestUnlockTimerEnd,
    ChestOpenForRewardCollection,
    RewardsCollected,
    OpenUpgradePage,
    OpenStatWindow,
    RosterClicked,
    CardSelected,
    CardUpgraded,
    HomeClicked,
    PlayClicked,
    ArenaSelected,
    ShowSecondChest,
    SecondChestPrefabClicked,
    SecondChestUnlockTimerStart,
    SecondChestUnlockTimerEnd,
    SecondChestOpenForRewardCollection,
    SecondRewardsCollected
};

/// The introduction without a script: after a match of the type `Tutorial` it leads through the chest's slot, a new
/// card and back to the play button. It needs chests that are unlocked by time.
class ChestFlow : public SceneSingleton<ChestFlow> {
public:
    /// None unless it runs.
    std::optional<ChestFTUEState> ChestFTUECurrentState() const { return chestFTUEstate; }
    /// Runs that step.
    void SetChestFTUECurrentState(ChestFTUEState state);
    void ShowFtueOverlay(engine::SceneObject& element, float delay);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void OnAction(MenuTutorialStep action, engine::SceneObject* window);
    void OnSlotsChanged();
    void PointAtNewCard();

    engine::Ref<PointingHand> hand;
    std::optional<ChestFTUEState> chestFTUEstate;
};
