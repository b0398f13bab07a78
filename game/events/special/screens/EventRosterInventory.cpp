/*
 * Shows a run's deck together with the cards it may use, and swaps one for another. Initialize
 * creates the tiles; UpdateEventRoster then redraws them by position, so the children of both
 * containers must stay in the order of the roster and of `choices`. `chosen` carries the state
 * between two taps: Choose sets it, and TapSlot decides from it whether a tap on the deck selects
 * or swaps.
 */
#include "game/events/special/screens/EventRosterInventory.h"

#include "engine/scene/Layout.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/device/AudioManager.h"
#include "game/events/special/EventRoster.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<EventRosterInventory> registeredEventRosterInventory;

void EventRosterInventory::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("rosterSection", rosterSection)("contentContainer", contentContainer)("about", about);
}

void EventRosterInventory::Open(const EventRun& run) {
    if (run.Roster().empty()) return;
    engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("events/RosterWindow");
    if (auto* roster = window->GetComponent<EventRosterInventory>()) roster->Initialize(run);
}

engine::SceneObject& EventRosterInventory::AddTile(engine::SceneObject& parent, std::string name,
                                                   std::function<void()> onTap) {
    engine::SceneObject& tile = *engine::Instantiate(engine::Layout::Template("events/RosterTile"), &parent);
    tile.name = std::move(name);
    tile.GetComponent<NbButton>()->onClick.Subscribe(this, std::move(onTap));
    return tile;
}

void EventRosterInventory::Initialize(const EventRun& ofRun) {
    run = ofRun;
    choices = EventRoster::Choices(run.Info());
    Parts(*object).Text("Frame/Head/Title", LocText::Final(run.Info().EventName()));
    // The handler keeps the slot number rather than the card, because a swap changes the card in
    // the slot.
    for (int slot = 0; slot < std::ssize(run.Roster()); ++slot)
        AddTile(*rosterSection, fmt::format("Slot{}", slot), [this, slot] { TapSlot(slot); });
    for (const PlayerInfoStatic* card : choices)
        AddTile(*contentContainer, fmt::format("Card{}", card->id), [this, card] { Choose(*card); });
    UpdateEventRoster();
}

bool EventRosterInventory::IsPlayerInEventRoster(int cardId) const {
    return std::ranges::count(run.Roster(), cardId, &RosterCard::card) > 0;
}

void EventRosterInventory::UpdateEventRoster() {
    // A null mark sets an empty picture, which removes a lock or check left from an earlier call.
    const auto show = [](engine::SceneObject& object, const RosterCard& dealt, bool isLit, const char* mark) {
        const PlayerInfoStatic& card = *Inventory::Instance()->GetPlayerInfoStatic(dealt.card);
        const Parts tile(object);
        tile.Get<SmallCard>("Card").Show(card, EventRoster::EventDisplayLevel(dealt));
        tile.Text("Name", LocText::Final(card.Name()));
        tile["Focus"].SetActive(isLit);
        tile.Picture("Mark", mark != nullptr ? engine::Picture(mark) : engine::Picture());
    };
    // A swap needs a chosen card from outside the deck. While there is one, the slots that aren't
    // fixed light up. After the swap that card is in the deck, so the next update turns the lights
    // off.
    const bool isSwapping = chosen != nullptr && !IsPlayerInEventRoster(chosen->id);
    for (int slot = 0; const RosterCard& card : run.Roster()) {
        const bool isFixed = EventRoster::IsPlayerEventLocked(run.Info(), card.card);
        show(*rosterSection->Children()[slot++], card, isSwapping && !isFixed, isFixed ? "Icons/lock" : nullptr);
    }
    // `show` needs a roster entry, so AsDealt makes one for each card, whether or not it is in the
    // deck.
    for (int place = 0; const PlayerInfoStatic* card : choices)
        show(*contentContainer->Children()[place++], EventRoster::AsDealt(run.Info(), *card), card == chosen,
             IsPlayerInEventRoster(card->id) ? "Icons/check" : nullptr);

    const Parts parts(*about);
    parts.Text("Title", isSwapping          ? LocText("txtEventSwapFor", {chosen->Name()})
                        : chosen != nullptr ? LocText::Final(chosen->Name())
                                            : LocText("txtEventSwapTitle"));
    parts.Text("Text", chosen != nullptr ? LocText::Final(chosen->Description3()) : LocText("txtEventSwapHint"));
}

void EventRosterInventory::Choose(const PlayerInfoStatic& card) {
    chosen = &card;
    UpdateEventRoster();
}

void EventRosterInventory::TapSlot(int slot) {
    if (run.Roster().empty()) return CloseWindow(); // the run can lose its deck while the window is open
    const PlayerInfoStatic& inSlot = *Inventory::Instance()->GetPlayerInfoStatic(run.Roster().at(slot).card);
    // Without a chosen card from outside the deck, a tap only selects the card in this slot. If
    // card 12 is chosen from outside and slot 3 is tapped, SwapCard puts 12 there. Card 12 stays
    // chosen but is now in the deck, so the next tap on a slot selects again.
    if (chosen == nullptr || IsPlayerInEventRoster(chosen->id)) return Choose(inSlot);
    // A refused swap leaves `chosen` as it is, so the player can tap another slot right away.
    if (!run.SwapCard(chosen->id, slot)) return ToasterManager::Toast({"txtMustUseTower", {inSlot.Name()}});
    UpdateEventRoster();
    rosterSection->Children()[slot]->GetComponent<Pulse>()->Play();
    AudioManager::PlaySFX("UI_Upgrade");
}
