#pragma once

#include "engine/scene/Layout.h"
#include "game/progression/chests/screens/opening/ChestItem.h"
#include "game/ui/framework/NbModal.h"

class AnimatedChest;
class ChestCardIcon;
class RevealedItem;
namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

/// The screen on which a chest is opened. A tap reveals the next item. Taps during the animation are ignored.
class ChestOpenContainer : public NbModal {
public:
    /// The first arena in which players can skip the rest, counted from 1.
    int skipChestMinArena = 2;
    float promptSeconds = 6; ///< Seconds without a tap until a hand shows what to do.

    /// Shows the chest, and calls `onFinished` after the last item or when the player skips the rest.
    void OpenChest(const OpenedChest& opened, std::function<void()> onFinished);
    void ShowQueuedCards();
    void SkipChest();
    /// Fades the screen out, and then destroys it. Without the fade, the menu would flash up before the reward popup.
    void FadeOut();
    bool WaitsForTap() const { return !overrideClick; }
    bool TakesQuickTaps() const override { return true; }

    void Describe(engine::Fields& f) override;

private:
    engine::Routine Arrive();
    engine::Routine BringOut(std::size_t index);
    void BlockTap();
    void AllowTap();
    void ShowItemsLeft();

    engine::Ref<engine::CanvasGroup> screen;
    engine::Ref<AnimatedChest> chest;
    engine::Ref<RevealedItem> shownItem;
    engine::Ref<engine::Label> chestName, itemsLeftCount;
    engine::Ref<engine::SceneObject> greeting, itemsLeft, cardIconContainer, skipButton, promptFinger;
    engine::TemplateName chestCardIconPrefab;

    std::vector<ChestItem> items;
    std::vector<engine::Ref<ChestCardIcon>> icons;
    std::size_t shownCount = 0;
    bool overrideClick = true;
    engine::RoutineHandle prompt;
    std::function<void()> finishOpenChestAction;
};
