/*
 * Keeps the card of one event in step with the player's record. `SetEventDisplay` fills in what is
 * fixed for the event, subscribes to changes of tickets, arena and event data, and ends with
 * `Refresh`, which chooses between the entry side and the part for a started run. Taps go by the
 * same run: a locked event may explain itself in a toast, a started one shows its details, and
 * otherwise a popup offers entry at the current price. The run is entered only from that popup's
 * OK button.
 */
#include "game/events/special/screens/SpecialEventDisplay.h"

#include "engine/ui/Image.h"
#include "game/cards/chests/ChestType.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/CountdownText.h"
#include "game/core/time/Calendar.h"
#include "game/device/AudioManager.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/events/special/screens/EventTexts.h"
#include "game/events/special/screens/SpecialEventActiveDisplay.h"
#include "game/events/special/screens/SpecialEventsPageController.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/GenericPopup.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/ArenaIconDisplay.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<SpecialEventDisplay> registeredSpecialEventDisplay;

void SpecialEventDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("specialEventActive", specialEventActive);
    f.Method("OnEventButtonClick", this, &SpecialEventDisplay::OnEventButtonClick);
    f.Method("OnEventDetailsButtonClick", this, &SpecialEventDisplay::OnEventDetailsButtonClick);
}

/// Returns the picture of the last reward.
static engine::Picture TopRewardPicture(const EventRun& run) {
    // An empty road falls back to the gift, and a reward without a look or picture to the cards. A
    // chest's `rewardId` must parse as a chest type, as the result is taken with `value()`.
    const std::vector<RewardLine> road = run.Road();
    if (road.empty()) return engine::Picture("Icons/gift");
    if (road.back().Is("Chest"))
        return engine::Picture(Chests::GetChestSprite(Chests::ParseChestType(road.back().rewardId).value()));
    const auto look = RewardLook::Of(road.back());
    return engine::Picture(look && !look->picture.empty() ? look->picture : "Icons/cards");
}

// ---------------------------------------------------------------- display

void SpecialEventDisplay::SetEventDisplay(const SpecialEventInfo& event) {
    // Set before anything else, because the prize, the rewards text and the subscriptions below
    // all read it.
    run = EventRun(event);
    const Parts parts(*object);
    // Only the first entry's text fits on the banner, and the details popup shows them all.
    // Without a description the text is blank and the details button hidden.
    const auto description = event.EventDescription();
    parts.Picture("Banner/Picture", SpecialEventsDataHandler::PictureOf(event));
    parts.Text("Banner/Title", LocText::Final(event.EventName()));
    parts.Text("Banner/Text", LocText::Final(description.empty() ? "" : description.front().text));
    parts["Banner/Details"].SetActive(!description.empty());
    parts.Picture("Inactive/Prize", TopRewardPicture(run));
    parts.Text("Inactive/Rewards", LocText::Final(EventTexts::TopRewards(run)));

    UserData::OnEventTicketChange.Subscribe(this, [this](bool) { UpdateEventCostDisplay(); });
    UserData::OnArenaChanged.Subscribe(this, [this](int) { Refresh(); });
    // The signal carries an event type as a number, and each card ignores the types of other
    // events.
    UserData::OnSpecialEventDataChange.Subscribe(this, [this](int type) {
        if (type == static_cast<int>(run.Type())) Refresh();
    });
    Refresh();
}

void SpecialEventDisplay::Refresh() {
    // A run whose event is locked counts as not running, so the card shows its entry side with the
    // lock.
    const bool isRunning = run.Exists() && !run.IsLocked();
    Parts(*object)["Inactive"].SetActive(!isRunning);
    specialEventActive->object->SetActive(isRunning);
    // Called only when a run exists, because the active part reads the run's progress without
    // checking for it.
    if (isRunning) specialEventActive->InitializeActiveSpecialEvent(*this);
    SetEventLockedVisuals();
    UpdateEventCostDisplay();
}

void SpecialEventDisplay::SetEventLockedVisuals() {
    using enum SpecialEventLockState;
    const SpecialEventInfo& event = run.Info();
    const SpecialEventLockState state = run.GetLockState();
    const Parts parts(*object);
    parts["Inactive/Enter"].SetActive(state == Unlocked);
    parts["Inactive/Locked"].SetActive(state != Unlocked);
    parts.Get<engine::Image>("Banner/Picture").color =
        state == Unlocked ? engine::Color() : engine::Color(0.68f, 0.64f, 0.78f, 1);
    // The time left is shown only on an event that is unlocked and has an end. A permanent event
    // never gets a countdown.
    parts["Banner/Ends"].SetActive(state == Unlocked && event.timeRestricted);
    if (event.timeRestricted) EventTexts::CountToEnd(parts.Get<CountdownLabel>("Banner/Ends/Time"), event.endTime);

    // Filled for every state, even `Unlocked`, where the whole panel is hidden. That way no part
    // of an earlier state is left over when the event locks again.
    const Parts lock(*object, "Inactive/Locked");
    lock["Arena"].SetActive(state == LowArena);
    lock.Picture("Icon", state == LowArena ? engine::Picture()
                                           : engine::Picture(state == HasntStarted ? "Icons/clock" : "Icons/lock"));
    lock["StartsIn"].SetActive(state == HasntStarted);
    // Arenas count from 0 in the data and from 1 in texts, so an `arenaUnlock` of 4 reads as 5,
    // while the arena icon below gets the plain 4. An event that hasn't started gets no text here,
    // as its countdown says it.
    lock.Text("Why", state == LowArena        ? LocText("EventUnlockedAt", {std::to_string(event.arenaUnlock + 1)})
                     : state == NoEntries     ? LocText("txtEventNoEntries")
                     : state == AlreadyPassed ? LocText("txtEventHasEnded")
                                              : LocText());
    if (state == LowArena) lock.Get<ArenaIconDisplay>("Arena").SetArena(event.arenaUnlock);
    if (state == HasntStarted) lock.Get<CountdownLabel>("StartsIn").CountTo({event.startTime});
}

void SpecialEventDisplay::UpdateEventCostDisplay() {
    const Price price = run.EntryPrice();
    // The number picks the icon inside the label: 3 tickets give "3 <sprite=12>" and 50 gems give
    // "50 <sprite=0>". The same two icons mark the ticket count on the page and the price of a
    // retry.
    const int icon = price.kind == Price::Kind::Tickets ? 12 : 0;
    Parts(*object).Text("Inactive/Enter/Label",
                        price.kind == Price::Kind::Free
                            ? LocText("txtEventFree")
                            : LocText::Final(fmt::format("{} <sprite={}>", price.amount, icon)));
}

// ---------------------------------------------------------------- taps

static void OnEventEntryPurchased(const EventRun& run) {
    // The lock is asked again because the event may have ended while the popup was open. A failure
    // that is neither this nor a lack of means gets no message from here.
    const EventRun::Purchase purchase = run.Enter();
    if (purchase == EventRun::Purchase::Done) AudioManager::PlaySFX("UI_Upgrade");
    else if (purchase == EventRun::Purchase::Unaffordable) StandardUIController::Instance()->ShowPinchPopup(true);
    else if (run.IsLocked()) ToasterManager::Toast("txtEventHasEnded");
}

void SpecialEventDisplay::OnEventButtonClick() {
    // The order matters: a locked event goes to its explanation even if it has a run, and a run
    // that exists can't be entered a second time. The connection is checked only when an entry
    // could follow.
    if (run.IsLocked()) return OnLockedBGClick();
    if (run.Exists()) return OnEventDetailsButtonClick();
    if (!NbGameManager::ConnectionCheck()) return;

    const std::string title = run.Info().EventName(), rewards = EventTexts::TopRewards(run);
    const Price price = run.EntryPrice();
    // The messages for paid entries take the amount first and the title second, while those for
    // free entries take only the title.
    const LocText::Values values{std::to_string(price.amount), title};
    // Goes by the event's listed costs, not by what this entry costs now. An event listed at 50
    // gems whose current price is free isn't always free, so it gets the other text and is still
    // marked as a cost.
    const bool isAlwaysFree = run.Info().eventCostGems == 0 && run.Info().eventCostTickets == 0;
    PopupContent popup{.title = LocText::Final(title),
                       .okText = "txtPlayBtn",
                       .cancelText = "txtCancelBtn",
                       .onOk = [self = engine::Ref(this), run = run] {
                           // Uses a copy of the run, so the entry goes through even if the card
                           // has been rebuilt meanwhile.
                           OnEventEntryPurchased(run);
                           // Scrolling needs both the living card and a run, which is missing if
                           // the entry failed.
                           if (!self || !run.Exists()) return;
                           self->object->GetComponentInParent<SpecialEventsPageController>()->ScrollTo(*self->object);
                       }};
    popup.costs = !isAlwaysFree; // a free first entry can only be used once
    if (price.kind == Price::Kind::Gems)
        popup.messages.push_back({{"txtGemEntryMsg", values}, engine::Picture("Icons/gem")});
    else if (price.kind == Price::Kind::Tickets)
        popup.messages.push_back({{"txtTicketEntryMsg", values}, engine::Picture("Icons/ticket")});
    else
        popup.messages.push_back({LocText(isAlwaysFree ? "txtAlwaysFreeEntryMsg" : "txtFreeEntryMsg", {title}),
                                  engine::Picture("Icons/ticket")});
    if (!rewards.empty())
        popup.messages.push_back(
            {LocText::Final(LocText("txtRewardCardsStr").Get() + "\n" + rewards), TopRewardPicture(run)});
    StandardUIController::ShowGenericPopup(std::move(popup));
}

void SpecialEventDisplay::OnEventDetailsButtonClick() {
    constexpr int lastColour = static_cast<int>(TitleColours::Grey);
    // The colour comes from the event's data as a plain number and is clamped before the cast, so
    // a negative value gives the first colour and one that is too high gives grey. A colour added
    // after `Grey` can't be reached until `lastColour` is changed.
    PopupContent popup{.title = LocText::Final(run.Info().EventName()),
                       .okText = "txtGotItBtn",
                       .titleColour = static_cast<TitleColours>(std::clamp(run.Info().titleColour, 0, lastColour))};
    for (const auto& [text, icon] : run.Info().EventDescription())
        popup.messages.push_back({LocText::Final(text), icon.empty() ? engine::Picture() : engine::Picture(icon)});
    if (!popup.messages.empty()) StandardUIController::ShowGenericPopup(std::move(popup));
}

void SpecialEventDisplay::OnLockedBGClick() {
    const SpecialEventInfo& event = run.Info();
    const UserData& player = *UserData::Instance();
    const bool isTooLow = player.Arena() < event.arenaUnlock;
    // A ticket counts only if the event both allows tickets and has a price in them.
    const bool holdsTicket = event.allowUseTickets && event.eventCostTickets >= 1 && player.EventTickets() >= 1;
    // The wait is told only if the event hasn't begun and the arena isn't the obstacle, either
    // because it is high enough or because a ticket is held. In the other cases the toast names
    // the arena, or there is none if the arena isn't the reason.
    if (event.startTime <= NbGameManager::GetUtcNowTicks() || (isTooLow && !holdsTicket)) {
        if (isTooLow) ToasterManager::Toast({"EventUnlockedAt", {std::to_string(event.arenaUnlock + 1)}});
        return;
    }
    const std::string wait = WriteCountdown(Calendar::SecondsUntil({event.startTime}), CountdownFormat::CustomWithDays);
    ToasterManager::Toast({"EventStartsIn", {event.EventName(), wait}});
}
