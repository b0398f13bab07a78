/*
 * Runs the part of an event's card that belongs to a started run. `InitializeActiveSpecialEvent`
 * takes the run from the card and redraws score, deck, rewards and buttons from it, and the
 * buttons then act on that run. The ends of a run meet in `FinishEvent`, which offers a retry,
 * shows the final reward or closes the run. Closing starts a farewell, which finally refreshes the
 * card. Popups answer later, when the card may be gone, so their actions either go through
 * `WhileHere` or hold their own copy of the run.
 */
#include "game/events/special/screens/SpecialEventActiveDisplay.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/StaticRosterDisplay.h"
#include "game/core/time/NetworkInfo.h"
#include "game/device/AudioManager.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/screens/DraftController.h"
#include "game/events/special/screens/EventRewardRoad.h"
#include "game/events/special/screens/EventRosterInventory.h"
#include "game/events/special/screens/EventTexts.h"
#include "game/events/special/screens/SpecialEventDisplay.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/GenericPopup.h"
#include "game/ui/shell/StandardMenuPageManager.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<SpecialEventActiveDisplay> registeredSpecialEventActiveDisplay;

void SpecialEventActiveDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("road", road);
    // Nothing in this class calls these handlers directly. They are reached through the names
    // given here, so a changed string cuts off whatever refers to the old one.
    f.Method("StartSpecialEvent", this, &SpecialEventActiveDisplay::StartSpecialEvent);
    f.Method("ContinueSpecialEvent", this, &SpecialEventActiveDisplay::ContinueSpecialEvent);
    f.Method("OpenRoster", this, &SpecialEventActiveDisplay::OpenRoster);
    f.Method("RetireFromEvent", this, &SpecialEventActiveDisplay::RetireFromEvent);
    f.Method("FinishButtonClick", this, &SpecialEventActiveDisplay::FinishButtonClick);
    f.Method("RetryButtonClick", this, &SpecialEventActiveDisplay::RetryButtonClick);
}

// ---------------------------------------------------------------- display

void SpecialEventActiveDisplay::InitializeActiveSpecialEvent(SpecialEventDisplay& card) {
    parentDisplay = &card;
    run = card.Run();
    // Ends a farewell that is still waiting, which would otherwise refresh the card in the middle
    // of the new display. The farewell never hides its own panel, so that is done here as well.
    StopRoutines();
    Parts(*object)["Farewell"].SetActive(false);
    SetEventRoster();
    UpdateEventPerformanceText();
    road->UpdateRewardProgress(run);
    ShowActions();
}

void SpecialEventActiveDisplay::SetEventRoster() {
    // The cards stay hidden for a mirror event, for a draft while the backup roster is in use, and
    // as long as the run has no deck. In these cases the "Unknown" part takes their place.
    const bool isDrafting = run.Type() == EventID::Draft && UserData::IsBackupRoster;
    const bool isSecret = run.Type() == EventID::Mirror || isDrafting || run.Roster().empty();
    const Parts parts(*object, "Deck");
    parts["Unknown"].SetActive(isSecret);
    parts["Cards"].SetActive(!isSecret);
    if (isSecret) return;
    StaticRosterDisplay::Deck deck;
    // Each card is paired with the level that `EventRoster` gives it for display in the event, so
    // the level doesn't come from the player's info beside it.
    for (const RosterCard& card : run.Roster())
        deck.emplace_back(Inventory::Instance()->GetPlayerInfoStatic(card.card), EventRoster::EventDisplayLevel(card));
    parts.Get<StaticRosterDisplay>("Cards").Show(deck);
}

void SpecialEventActiveDisplay::UpdateEventPerformanceText() {
    // Dereferenced without a check, so a run must exist. `SpecialEventDisplay::Refresh` ensures
    // this by initializing this part only for an existing run.
    const UserSpecialEventsData& progress = *run.Progress();
    const Parts score(*object, "Score");
    score.Text("Wins/Count", LocText::Final(std::to_string(progress.totalWin)));
    // Losses are shown against their limit, such as "1/3", and wins as a plain count.
    score.Text("Losses/Count", LocText::Final(fmt::format("{}/{}", progress.totalLose, progress.maxLoses)));
    score["Retire"].SetActive(run.CanRetire());
}

void SpecialEventActiveDisplay::ShowActions() {
    const SpecialEventInfo& event = run.Info();
    const bool isOver = run.IsFinished(), hasDeck = !run.Roster().empty();
    // A finished run can be closed by the player if that leads somewhere: to another entry or to a
    // reward at the end.
    const bool finishes = isOver && (event.EntriesRemaining() || run.EndReward());
    // The separate retry button is only for players without entries left. With entries left, a
    // retry can still be offered by `FinishEvent` after a tap on "Finish".
    const bool retries = run.CanRetry() && !event.EntriesRemaining();

    const Parts actions(*object, "Actions");
    actions["Start"].SetActive(!isOver && !hasDeck);
    actions["Continue"].SetActive(!isOver && hasDeck);
    actions["Roster"].SetActive(!isOver && hasDeck && event.useEventRoster);
    actions["Finish"].SetActive(finishes);
    actions["Retry"].SetActive(retries);
    // Stands in when a finished run leaves nothing to do. "Finish" and "Retry" can be visible
    // together, namely when no entry is left but both an end reward and a retry are there.
    actions["Complete"].SetActive(isOver && !finishes && !retries);

    // The order sets the priority. A won run with an unclaimed reward asks for the claim, and a
    // won run that is also over shows the text for winning.
    Parts(*object).Text("Hint", run.IsRewardWaiting()           ? "txtEventHintClaim"
                                : run.IsWon()                   ? "txtEventHintWon"
                                : isOver                        ? "txtEventHintOver"
                                : event.collectRewardsEachMatch ? "txtEventHintEachWin"
                                                                : "txtEventHintAtEnd");
}

// ---------------------------------------------------------------- playing

void SpecialEventActiveDisplay::StartSpecialEvent() {
    if (run.Type() == EventID::Draft) DraftController::Open(run);
    else run.PlayEventWithPresetRoster(); // replaces a deck from which new content has removed a card
}

// Static and given its run, so that a match can be started without a card at hand. The first check
// that fails ends the attempt. Being offline or having an unclaimed reward is told in a toast,
// while a failed `SetUpMatch` gets no message from here. The search begins only after the match
// has been set up.
void SpecialEventActiveDisplay::StartNextMatch(const EventRun& run) {
    if (!NetworkInfo::InternetReachable()) return ToasterManager::Toast("txtNoInternet");
    if (run.IsRewardWaiting()) return ToasterManager::Toast("txtPleaseClaimAvailable");
    if (!run.SetUpMatch()) return;
    StandardMenuPageManager::QueuePageChange(StandardMenuPage::Events);
    MatchStart::StartFindingOpponent(MatchType::SpecialEvent, false, run.Type());
}

void SpecialEventActiveDisplay::OpenRoster() { EventRosterInventory::Open(run); }

// ---------------------------------------------------------------- the end of a run

std::function<void()> SpecialEventActiveDisplay::WhileHere(std::function<void()> action) {
    // The wrapped actions capture a bare `this`, so they may run only after `self` has been found
    // alive. The run is tested at the time of the tap, so an action is also dropped if the run was
    // closed while the popup was open.
    return [self = engine::Ref(this), action = std::move(action)] {
        if (self && self->run.Exists()) action();
    };
}

// The roles of the buttons are swapped: "No" is the OK button and has no action, and giving up
// hangs on cancel.
void SpecialEventActiveDisplay::RetireFromEvent() {
    if (run.IsRewardWaiting()) return ToasterManager::Toast("txtPleaseClaimAvailable3");
    // The green button continues the run, as in a match. A tap beside the popup or the back key doesn't give it up.
    StandardUIController::ShowGenericPopup({.title = "txtRetireTitle",
                                            .messages = {{"txtRetireMsg", engine::Picture("Icons/surrender")}},
                                            .okText = "txtNo",
                                            .cancelText = "txtYes",
                                            .onCancel = WhileHere([this] {
                                                // `false` skips the offer of a retry, as the player
                                                // has just confirmed giving up the run.
                                                if (run.Retire()) FinishEvent(false);
                                            }),
                                            .titleColour = TitleColours::Red,
                                            .manualCloseOnly = true,
                                            .callCancelOnTapOff = false});
}

void SpecialEventActiveDisplay::FinishButtonClick() {
    // Unclaimed rewards come before everything else here, so `FinishEvent` isn't reached from this
    // button while one is waiting.
    if (run.IsRewardWaiting()) return ToasterManager::Toast("txtPleaseClaimAvailable2");
    if (run.IsFinished()) FinishEvent(true);
}

// Takes the first step that applies: retry offer, reward popup, closing. With 3 of 3 losses, a
// retry allowed and a price of 50 gems, the offer comes up. Abandoning calls this method again
// with `false`, which passes the offer and goes on to the reward, so the two can't loop. A retry
// that costs nothing isn't offered here.
void SpecialEventActiveDisplay::FinishEvent(bool checkRetry) {
    const bool isLost = run.Progress()->totalLose >= run.Progress()->maxLoses;
    if (checkRetry && isLost && run.CanRetry() && run.Info().retryEventCostGems > 0)
        AskRetry("txtCancelBtnAbandon", WhileHere([this] { FinishEvent(false); }));
    else if (const auto reward = run.EndReward()) ShowWinPopUp(*reward);
    else CloseEventDisplay();
}

// The caller decides what a refusal means. `RetryButtonClick` passes an empty action, so the run
// stays as it is, whereas `FinishEvent` passes one that ends it.
void SpecialEventActiveDisplay::AskRetry(const char* cancelText, std::function<void()> onCancel) {
    const SpecialEventInfo& event = run.Info();
    const std::string price = std::to_string(event.retryEventCostGems);
    // Empty if the event sets no limit of at least one retry. The message still gets its three
    // values, the last of them blank.
    const std::string left =
        event.maxRetries >= 1 ? LocText("txtRetryPopupRetryString", {std::to_string(event.NumRetriesRemaining())}).Get()
                              : "";
    StandardUIController::ShowGenericPopup(
        {.title = LocText::Final(event.EventName()),
         .messages = {{{"txtRetryPopupContinue", {price, event.EventName(), left}}, engine::Picture("Icons/heart")}},
         .okText = LocText::Final(fmt::format("{}? {} <sprite=0>", LocText("txtContinue").Get(), price)),
         .cancelText = cancelText,
         .onOk =
             [run = run] {
                 // Works on a copy of the run and doesn't touch this component, so the purchase
                 // goes through even if the card was rebuilt while the popup was open. Only a lack
                 // of means is answered here.
                 if (run.Retry() == EventRun::Purchase::Unaffordable)
                     StandardUIController::Instance()->ShowPinchPopup(true);
             },
         .onCancel = std::move(onCancel),
         .costs = true,
         .callCancelOnTapOff = false}); // an accidental tap must not give up the run
}

void SpecialEventActiveDisplay::ShowWinPopUp(const RewardLine& reward) {
    const UserSpecialEventsData& progress = *run.Progress();
    const std::string title = run.Info().EventName();
    const LocText score("txtEventScore", {std::to_string(progress.totalWin), std::to_string(progress.totalLose),
                                          std::to_string(progress.maxLoses)});
    // Only shows the reward. The run stays open until the player taps the button, which leads to
    // `CloseEventDisplay`.
    StandardUIController::ShowGenericPopup(
        {.title = LocText::Final(title),
         .messages = {{{"txtYourEventRewards", {title, EventTexts::Contents(reward)}}, engine::Picture("Icons/gift")},
                      {score, engine::Picture("Icons/crown")}},
         .okText = "txtEventClaim",
         .onOk = WhileHere([this] { CloseEventDisplay(); })});
}

void SpecialEventActiveDisplay::CloseEventDisplay() {
    // Wins and victory are read before `Close`, since the ended run may have no record left to
    // read them from. They are handed to the farewell as plain values for the same reason.
    const int wins = run.Wins();
    const bool isWon = run.IsWon();
    if (run.Close()) StartRoutine(Celebrate(wins, isWon));
}

engine::Routine SpecialEventActiveDisplay::Celebrate(int wins, bool isWon) {
    const Parts farewell(*object, "Farewell");
    Parts(*object)["Farewell"].SetActive(true);
    farewell.Text("Title", isWon ? "txtEventChampion" : "txtEventRunOver");
    farewell.Text("Text", LocText::Final(fmt::format("{} {}", wins, LocText(wins == 1 ? "txtWin" : "txtWins").Get())));
    farewell.Picture("Picture", engine::Picture(isWon ? "Icons/crown" : "Icons/battle"));
    // Gives a popup that comes with the closing a frame to open. Otherwise the next wait could
    // find no modal and end at once.
    co_await engine::NextFrame();
    co_await engine::Until([] { return !NbModal::ModalOpen(); }); // the reward is shown first
    // Without a win there is neither effect nor sound, but the panel still stays for its 1.4
    // seconds.
    if (wins > 0) {
        farewell.Get<Celebration>("Celebration").Play();
        AudioManager::PlaySFX(isWon ? "Match_PlayerWon" : "UI_Reward");
    }
    co_await engine::RealSeconds(isWon ? 2.5f : 1.4f);
    // The card looks at the run again and, if none exists now, goes back to its entry side.
    parentDisplay->Refresh();
}
