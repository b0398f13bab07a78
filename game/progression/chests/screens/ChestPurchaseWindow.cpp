/*
 * Runs the window of a single chest, which may be for sale, wait in a slot or be paid for with
 * goal tickets. After `Open`, the caller calls either `Initialize` or `InitializeSlotChest`, and
 * both fill the common parts through `SetInfo`. A slot's window is refreshed on each update, a
 * goal chest's window when the tickets change. The button handlers pass the work on to the slots,
 * the shop or `GoalChests`. Closing goes through `Leave`, whose flag also turns the handlers off.
 */
#include "game/progression/chests/screens/ChestPurchaseWindow.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/ads/screens/AdOffer.h"
#include "game/core/NbGameManager.h"
#include "game/device/AudioManager.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestReports.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/GoalChests.h"
#include "game/progression/chests/screens/ChestFacts.h"
#include "game/progression/chests/screens/ChestTexts.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<ChestPurchaseWindow> registeredChestPurchaseWindow;

static ChestSaveContainer& Slots() { return *ChestSaveContainer::Instance(); }

void ChestPurchaseWindow::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("chestImage", chestImage)("chestNameText", chestNameText)("tourText", tourText)("facts", facts);
    f("unlockingTextContainer", unlockingTextContainer)("timeToOpen", timeToOpen)("timeCaption", timeCaption);
    f("goalProgressContainer", goalProgressContainer)("goalProgressBar", goalProgressBar);
    f("goalProgressText", goalProgressText)("openButtonContainer", openButtonContainer);
    f("openAllButton", openAllButton)("openAllText", openAllText);
    f("buttons", buttons)("priceTexts", priceTexts)("shopPurchaseButton", shopPurchaseButton);
    f("openNowContainer", openNowContainer)("speedUpContainer", speedUpContainer)("queueContainer", queueContainer);
    f("startUnlockContainer", startUnlockContainer);
    f.Method("PurchaseChest", this, &ChestPurchaseWindow::PurchaseChest);
    f.Method("OpenSingleChest", this, &ChestPurchaseWindow::OpenSingleChest);
    f.Method("OpenAllChests", this, &ChestPurchaseWindow::OpenAllChests);
    f.Method("StartCountdown", this, &ChestPurchaseWindow::StartCountdown);
    f.Method("QueueChest", this, &ChestPurchaseWindow::QueueChest);
    f.Method("StartSpeedUp", this, &ChestPurchaseWindow::StartSpeedUp);
}

ChestPurchaseWindow& ChestPurchaseWindow::Open() {
    return *StandardUIController::Instance()->OpenWindow("chests/ChestWindow")->GetComponent<ChestPurchaseWindow>();
}

void ChestPurchaseWindow::OnCreate() {
    NbWindow::OnCreate();
    // The window belongs to the page it was opened on, so a change of page closes it.
    if (StandardUIController::Available())
        StandardUIController::Instance()->OnPageChanged.Subscribe(this, [this](StandardMenuPage) { Leave(); });
}

void ChestPurchaseWindow::Leave() {
    // Several events can ask for closing, such as a button and a change of page. Only the first
    // call gets to `CloseWindow`.
    if (!std::exchange(isLeaving, true)) CloseWindow();
}

// ---------------------------------------------------------------- what it shows

void ChestPurchaseWindow::Initialize(const ChestInfo& chest, int newPrice, bool showPurchaseButton, bool isDailyDeal,
                                     Chests::ChestOrigin origin) {
    // Has to be set before `SetInfo`, which writes the price on the labels.
    price = newPrice;
    dailyDeal = isDailyDeal;
    chestOrigin = origin;
    ChestInfo offered = chest;
    if (showPurchaseButton) offered.gemMin = offered.gemMax = 0; // chests that are sold for gems don't contain any
    SetInfo(offered, UserData::Instance()->Arena());
    shopPurchaseButton->SetActive(showPurchaseButton);
    buttons->SetActive(showPurchaseButton);
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::ChestWindowOpened, object);
    if (chest.chestType != Chests::ChestType::GoalChest) return;
    // Replaces the name that `SetInfo` has just set, so it has to come after it.
    chestNameText->SetText(Chests::GetGoalChestInfo().ChestName());
    UpdateGoalChestDisplay(GoalChests::Tickets());
    // Redeeming chests leaves the window open, so the progress and buttons have to follow the new
    // number of tickets.
    UserData::OnGoalProgressChange.Subscribe(this, &ChestPurchaseWindow::UpdateGoalChestDisplay);
}

void ChestPurchaseWindow::InitializeSlotChest(const ChestInfo& chest, int newSlotId) {
    slotId = newSlotId;
    // Uses the arena stored with the slot, which may differ from the player's current one.
    SetInfo(chest, Slots().Slot(slotId).arenaId);
    unlockingTextContainer->SetActive(true);
    UpdateSlotDisplay();
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::ChestSlotSelected, object);
}

void ChestPurchaseWindow::SetInfo(const ChestInfo& chest, int arenaId) {
    chestInfo = chest;
    chestImage->SetPicture(Chests::GetChestSprite(chest.chestType));
    chestNameText->SetText(chest.ChestName());
    tourText->SetText(ChestTexts::Arena(arenaId));
    // The bonus cards are added for display only; `chestInfo` keeps the chest as it was passed in.
    // As `ChestFacts::SetInfo` may run only once, so may this method.
    facts->SetInfo(NextMatchOverrides::Instance().WithBonusCards(chest));
    UpdatePriceText();
}

void ChestPurchaseWindow::UpdatePriceText() {
    for (const auto& label : priceTexts) label->SetText(ChestTexts::Gems(price));
}

void ChestPurchaseWindow::OnUpdate() {
    if (ShowsSlot() && !isLeaving) UpdateSlotDisplay();
    NbWindow::OnUpdate();
}

void ChestPurchaseWindow::UpdateSlotDisplay() {
    const ChestSlotInfo& slot = Slots().Slot(slotId);
    // The chest can become ready or leave its slot while the window is open. There is nothing left
    // to offer then, so the window closes itself.
    if (slot.IsEmpty() || slot.readyToOpen) return Leave();
    const bool isAnyUnlocking = Slots().HasAnyCountdown(), hasPass = UserData::Instance()->IsBattlePassUnlocked();
    // If no chest is unlocking, only the start button shows. Otherwise the chest can be opened for
    // gems. In addition, a chest already in the countdown can be sped up by players without the
    // pass, and one outside it can be queued by players with the pass.
    startUnlockContainer->SetActive(!isAnyUnlocking);
    openNowContainer->SetActive(isAnyUnlocking);
    speedUpContainer->SetActive(slot.inCountdown && !hasPass);
    queueContainer->SetActive(isAnyUnlocking && !slot.inCountdown && hasPass);

    timeToOpen->SetText(ChestTexts::Time(slot.inCountdown ? slot.TimeRemainingInSeconds() : slot.timeToOpen));
    timeCaption->SetText(LocText(slot.inCountdown ? "txtUnlocking"
                                 : isAnyUnlocking ? "txtAnotherUnlock"
                                                  : "txtUnlockTakes")
                             .Get());
    // Stores the new price and compares the old one with it, so the labels are only rewritten when
    // the price changes, for example from 12 to 11.
    if (std::exchange(price, slot.GetCostToOpen()) != slot.GetCostToOpen()) UpdatePriceText();
}

void ChestPurchaseWindow::UpdateGoalChestDisplay(int tickets) {
    // `chests` is limited to `MAX_CHESTS_AT_ONCE`. At a target of 10, 250 tickets show "250/10",
    // and the button offers 10 chests for 100 tickets.
    const int target = Chests::GetGoalChestInfo().chestTarget, chests = GoalChests::GetMaxChests();
    goalProgressContainer->SetActive(true);
    goalProgressText->SetText(fmt::format("{}/{}", tickets, target));
    goalProgressBar->SetValueSilently(static_cast<float>(tickets) / static_cast<float>(target));
    buttons->SetActive(chests > 0);
    openButtonContainer->SetActive(chests > 0);
    // With a single chest, this button would do the same as the one for opening one.
    openAllButton->SetActive(chests >= 2);
    openAllText->SetText(
        LocText("txtOpenCoopChestAll", {std::to_string(chests), std::to_string(chests * target)}).Get());
}

// ---------------------------------------------------------------- buttons

void ChestPurchaseWindow::PurchaseChest() {
    if (isLeaving || !NbGameManager::ConnectionCheck()) return;
    if (UserData::Instance()->PremiumCurrency() < price) {
        Report::ChestUnaffordable(chestInfo.chestType);
        // The window stays open behind the popup. It may be gone when the callback runs, so the
        // reference is checked first.
        return StandardUIController::Instance()->ShowPinchPopup(true, [self = engine::Ref(this)] {
            if (self) self->Leave();
        });
    }
    // A custom `sell` takes precedence over the slot, and the slot over the shop. The sound plays
    // only if the sale succeeds, but the window closes either way.
    if (sell          ? sell()
        : ShowsSlot() ? Slots().PurchaseChest(slotId)
                      : Chests::PurchaseChest(chestInfo, price, dailyDeal))
        AudioManager::PlayPresetSFX(AudioManager::AudioTypeEnum::ReceiveChest);
    Leave();
}

void ChestPurchaseWindow::OpenAllChests() { OpenGoalChests(GoalChests::GetMaxChests()); }

void ChestPurchaseWindow::OpenGoalChests(int count) {
    // Doesn't call `Leave`, so the player can go on opening chests while the tickets last.
    if (chestOrigin == Chests::ChestOrigin::GoalChest && !isLeaving && NbGameManager::ConnectionCheck())
        GoalChests::Redeem(count);
}

void ChestPurchaseWindow::StartCountdown() {
    if (isLeaving) return;
    // The countdown has to start before the tutorial is told that it has.
    Slots().StartCountdown(slotId);
    Leave();
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::UnlockStarted);
}

void ChestPurchaseWindow::QueueChest() {
    if (!isLeaving) Slots().QueueChest(slotId);
    Leave();
}

void ChestPurchaseWindow::StartSpeedUp() {
    // `showingAd` keeps a second press from starting another ad while one is playing.
    if (showingAd || isLeaving) return;
    showingAd = true;
    // The slot's number is copied, because the window may close during the ad. The player still
    // gets the shorter countdown then; only resetting the flag needs the window.
    AdOffer::Play("speed_up_chest", [self = engine::Ref(this), slotId = slotId](bool isRewarded) {
        // Comes before the check for the reward, so that the player can try again after an ad that
        // gave none.
        if (self) self->showingAd = false;
        if (!isRewarded) return;
        Slots().SpeedUpCountdown(slotId);
        ToasterManager::Toast({"txtSpeedUpChest", {std::to_string(ChestSaveContainer::speedUpMinutes)}});
    });
}
