/*
 * Runs the draft as a chain of coroutines. For each pair, StartDraft waits until OfferPair has
 * settled a side, adds the card and lets FlyToDeck show it. The size of finalPlayerRoster is also
 * the index of the current pair, so a card may be added only once its pair is settled. Taps don't
 * advance the draft themselves: they set pickedSide or previewedSide, which OfferPair reads.
 * GenerateFinalRoster completes the deck and stores it.
 */
#include "game/events/special/screens/DraftController.h"

#include "engine/core/Time.h"
#include "engine/tween/Tween.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/NbRandom.h"
#include "game/device/AudioManager.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/screens/SpecialEventActiveDisplay.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/signin/SignIn.h"

static const engine::Registered<DraftController> registeredDraftController;

static constexpr float pairArrives = 0.35f, pickFlies = 0.4f, deckIsAdmired = 1.2f, hurrySeconds = 5;

static void ShowDrafted(SmallCard& tile, const RosterCard& card) {
    tile.Show(*Inventory::Instance()->GetPlayerInfoStatic(card.card), EventRoster::EventDisplayLevel(card));
}

void DraftController::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("pickTimerLength", pickTimerLength);
    f.Method("PickedCard", this, &DraftController::PickedCard);
    f.Method("PopupPlayerInfo", this, &DraftController::PopupPlayerInfo);
    f.Method("ClosePreview", this, &DraftController::ClosePreview);
}

void DraftController::Open(const EventRun& run) {
    // A run that already has a deck isn't drafted again. That includes the random deck stored
    // below, so a signed-in player who leaves early can't start the draft anew.
    if (!run.Exists() || !run.Roster().empty() || !DraftPickGenerator::CanDraft()) return;
    auto& draft = *StandardUIController::Instance()->OpenWindow("events/DraftScreen")->GetComponent<DraftController>();
    draft.run = run;
    draft.pickList = DraftPickGenerator::GenerateDraftQueue(NbRandom::GetCurrentRandomInstance());
    // A random deck is stored right away, so that the player's other devices don't find a run without one.
    if (services::SignIn::Instance().CurrentUser()) {
        // No card has been chosen yet, so this deck is random throughout. GenerateFinalRoster
        // later replaces it.
        UserData::Instance()->SetSpecialEventPlayerRoster(run.Type(), draft.CompletedAtRandom(), true);
        FileSave::RequestUploadOfAll();
    }
    draft.StartRoutine(draft.StartDraft());
}

engine::SceneObject& DraftController::Choice(int side) const {
    return Parts(*object)[side == 0 ? "Table/Left" : "Table/Right"];
}

// ---------------------------------------------------------------- the draft

engine::Routine DraftController::StartDraft() {
    ShowDeck();
    while (finalPlayerRoster.size() < pickList.size()) {
        co_await OfferPair();
        const PlayerInfoStatic& card = *pickList[finalPlayerRoster.size()][*pickedSide];
        finalPlayerRoster.push_back(DraftPickGenerator::AsDrafted(card));
        MergeGameStatTracker::DraftTower(card.id);
        AudioManager::PlaySFX("Card_" + card.rarity);
        co_await FlyToDeck(*pickedSide);
    }
    co_await FinishDrafting();
}

engine::Routine DraftController::OfferPair() {
    const std::size_t pick = finalPlayerRoster.size();
    Parts(*object).Text("Step", {"txtDraftStep", {std::to_string(pick + 1), std::to_string(pickList.size())}});
    for (const int side : {0, 1}) {
        const PlayerInfoStatic& card = *pickList[pick][side];
        const Parts choice(Choice(side));
        ShowDrafted(choice.Get<SmallCard>("Card"), DraftPickGenerator::AsDrafted(card));
        choice.Text("Name", LocText::Final(card.Name()));
        choice.Text("Text", LocText::Final(card.Description3()));
        Choice(side).SetActive(true);
    }

    // Without this, the previous pair's choice would end the loop at once.
    pickedSide.reset();
    // Taps count from 0.35 seconds on, which leaves about 14.65 of 15 seconds for a choice. The
    // loop ends early when PickedCard sets a side. Unscaled time keeps the limit independent of
    // the game's speed.
    for (float passed = 0; !pickedSide && passed <= pickTimerLength; passed += engine::Time::UnscaledDelta()) {
        canPick = passed >= pairArrives;
        ShowTimer(pickTimerLength - passed);
        co_await engine::NextFrame();
    }
    canPick = false;
    if (!pickedSide) {
        ShowTimer(0);
        // When time runs out, the card under preview counts as the choice, else a random one. This
        // has to come before ClosePreview, which forgets the previewed side.
        pickedSide = previewedSide ? *previewedSide : NbRandom::Range(0, 2);
    }
    ClosePreview();
}

engine::Routine DraftController::FlyToDeck(int side) {
    const Parts parts(*object);
    engine::SceneObject& flier = parts["Flier"];
    // The card is already in the roster, so its slot is the last one filled. ShowDeck hasn't run
    // since, so the slot stays hidden until the flight is over.
    engine::SceneObject& slot = *parts["Deck/Slots"].Children()[finalPlayerRoster.size() - 1];
    ShowDrafted(parts.Get<SmallCard>("Flier"), finalPlayerRoster.back());
    flier.SetActive(true);
    flier.transform.SetPosition(Parts(Choice(side))["Card"].transform.Position());
    flier.transform.SetLocalScale(1);
    for (const int each : {0, 1}) Choice(each).SetActive(false);

    // A slot 90 wide and a flier 180 wide give 0.5, so the card lands at the slot's size.
    const float shrunk = engine::RectTransform::Of(slot).Width() / engine::RectTransform::Of(flier).Width();
    engine::Tween::Start(this)
        .Append(engine::MoveTo(flier, slot.transform.Position(), pickFlies).With(engine::Ease::InBack))
        .Join(engine::ScaleTo(flier, shrunk, pickFlies).With(engine::Ease::InBack));
    co_await engine::RealSeconds(pickFlies);
    flier.SetActive(false);
    ShowDeck();
    slot.GetComponent<Pulse>()->Play();
}

engine::Routine DraftController::FinishDrafting() {
    // Comes first, so that the deck is complete before it is shown and played. canPick and the
    // preview are reset here too, since OnAppPause may have stopped OfferPair before it could do
    // so.
    GenerateFinalRoster();
    canPick = false;
    ClosePreview();
    ShowDeck();
    const Parts parts(*object);
    for (const char* gone : {"Table", "Timer", "Flier", "Step"}) parts[gone].SetActive(false);
    parts["Ready"].SetActive(true);
    parts.Get<Celebration>("Ready/Celebration").Play();
    co_await engine::RealSeconds(deckIsAdmired);
    SpecialEventActiveDisplay::StartNextMatch(run);
    engine::Destroy(object);
}

void DraftController::OnAppPause(bool paused) {
    // Leaving the app ends the draft, with random cards for the open pairs. The routines must stop
    // first: StartDraft would otherwise go on with a full roster and read past the end of
    // pickList. Once the deck is final nothing happens here, so the ending isn't begun twice.
    if (!paused || isFinal) return;
    StopRoutines();
    StartRoutine(FinishDrafting());
}

// ---------------------------------------------------------------- taps

void DraftController::PickedCard(int side) {
    // The first tap clears canPick, so a second tap in the same frame can't change the choice.
    if (std::exchange(canPick, false)) pickedSide = side;
}

void DraftController::PopupPlayerInfo(int side) {
    if (!canPick) return;
    previewedSide = side;
    const PlayerInfoStatic& card = *pickList[finalPlayerRoster.size()][side];
    const Parts preview(*object, "Preview/Frame");
    ShowDrafted(preview.Get<SmallCard>("Card"), DraftPickGenerator::AsDrafted(card));
    preview.Text("Ribbon/Title", LocText::Final(card.Name()));
    preview.Text("Text", LocText::Final(card.Name() + ": " + card.Description3()));
    Parts(*object)["Preview"].SetActive(true);
}

void DraftController::ClosePreview() {
    previewedSide.reset();
    Parts(*object)["Preview"].SetActive(false);
}

// ---------------------------------------------------------------- display

void DraftController::ShowTimer(float secondsLeft) {
    // Exactly 5 seconds left already gives the red bar. The label rounds to the nearest second, so
    // 4.6 shows as 5.
    const Parts parts(*object);
    parts.Get<engine::Slider>("Timer").SetValue(secondsLeft / pickTimerLength);
    parts.Picture("Timer/Inside/Fill", engine::Picture(secondsLeft > hurrySeconds ? "UI/bar_gold" : "UI/bar_red"));
    parts.Text("Timer/Label", {"txtDraftSeconds", {fmt::format("{:.0f}", secondsLeft)}});
}

void DraftController::ShowDeck() {
    for (std::size_t slot = 0;
         SmallCard * tile : Parts(*object)["Deck/Slots"].GetComponentsInChildren<SmallCard>(true)) {
        tile->object->SetActive(slot < finalPlayerRoster.size());
        if (slot < finalPlayerRoster.size()) ShowDrafted(*tile, finalPlayerRoster[slot]);
        ++slot;
    }
}

// ---------------------------------------------------------------- the deck

std::vector<RosterCard> DraftController::CompletedAtRandom() const {
    std::vector<RosterCard> roster = finalPlayerRoster;
    // The roster's size selects the next open pair: after two choices out of five, the loop adds
    // cards from the pairs at index 2, 3 and 4. finalPlayerRoster itself stays unchanged.
    while (roster.size() < pickList.size())
        roster.push_back(DraftPickGenerator::AsDrafted(*pickList[roster.size()][NbRandom::Range(0, 2)]));
    return roster;
}

std::vector<RosterCard> DraftController::GetSaveMatchupFormat(const std::vector<MatchCard>& deck) {
    std::vector<RosterCard> roster;
    for (const MatchCard& card : deck) roster.push_back({card.id, card.level});
    return roster;
}

void DraftController::GenerateFinalRoster() {
    // FinishDrafting and OnAppQuit both call this, and the flag keeps a second call from drawing
    // and storing again. The roster is completed even if the run no longer exists, because
    // ShowDeck still displays it.
    if (std::exchange(isFinal, true)) return;
    finalPlayerRoster = CompletedAtRandom();
    if (run.Exists()) UserData::Instance()->SetSpecialEventPlayerRoster(run.Type(), finalPlayerRoster);
}
