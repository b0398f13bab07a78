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

/// An introduction without a script. After a match of type `Tutorial`, it leads the player through the chest's slot and
/// a new card, and back to the play button. It only works with chests that are unlocked by time.
class ChestFlow : public SceneSingleton<ChestFlow> {
public:
    /// Returns nothing unless the introduction is running.
    std::optional<ChestFTUEState> ChestFTUECurrentState() const { return chestFTUEstate; }
    /// Starts a step of the introduction.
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
