#pragma once

#include "game/cards/chests/ChestInfo.h"
#include "game/goods/ChestOrigin.h"
#include "game/ui/framework/NbWindow.h"

class ChestFacts;
namespace engine {
class Label;
class Slider;
} // namespace engine

/// Shows the possible contents of a chest, and the ways to open it: gems in the shop, tickets for a goal chest, and
/// time or gems for one in a slot.
///
///     ChestPurchaseWindow::Open().Initialize(chest, price, true);
class ChestPurchaseWindow : public NbWindow {
public:
    static ChestPurchaseWindow& Open();

    void Initialize(const ChestInfo& chest, int newPrice, bool showPurchaseButton, bool isDailyDeal = false,
                    Chests::ChestOrigin origin = {});
    void InitializeSlotChest(const ChestInfo& chest, int newSlotId);

    /// Set by offers that have their own rule. Takes the price and opens the chest, or returns false if it can't.
    std::function<bool()> sell;

    void PurchaseChest();
    void OpenSingleChest() { OpenGoalChests(1); }
    void OpenAllChests();
    void StartCountdown();
    void QueueChest();
    void StartSpeedUp();

    // Used by lessons.
    int SlotId() const { return slotId; }
    engine::SceneObject& UnlockButton() const { return *startUnlockContainer; }
    engine::SceneObject& BuyButton() const { return ShowsSlot() ? *openNowContainer : *shopPurchaseButton; }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void SetInfo(const ChestInfo& chest, int arenaId);
    void UpdateSlotDisplay();
    void UpdateGoalChestDisplay(int tickets);
    void UpdatePriceText();
    void OpenGoalChests(int count);
    /// Closes the window. Its buttons stop working immediately.
    void Leave();
    bool ShowsSlot() const { return slotId >= 0; }

    engine::Ref<engine::Image> chestImage;
    engine::Ref<engine::Label> chestNameText, tourText, timeToOpen, timeCaption, goalProgressText, openAllText;
    std::vector<engine::Ref<engine::Label>> priceTexts;
    engine::Ref<ChestFacts> facts;
    engine::Ref<engine::Slider> goalProgressBar;
    engine::Ref<engine::SceneObject> buttons, unlockingTextContainer, goalProgressContainer;
    engine::Ref<engine::SceneObject> shopPurchaseButton, openNowContainer, speedUpContainer, queueContainer;
    engine::Ref<engine::SceneObject> startUnlockContainer, openButtonContainer, openAllButton;

    ChestInfo chestInfo;
    Chests::ChestOrigin chestOrigin{};
    int slotId = -1;
    int price = 0;
    bool dailyDeal = false, showingAd = false, isLeaving = false;
};
