#pragma once

#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/ui/framework/NbModal.h"

/// Five times the player takes one of two cards. They become the deck of his run, and its first match begins.
class DraftController : public NbModal {
public:
    float pickTimerLength = 15;

    static void Open(const EventRun& run);
    bool CanPick() const { return canPick; }
    /// A match's deck as a run keeps it.
    static std::vector<RosterCard> GetSaveMatchupFormat(const std::vector<MatchCard>& deck);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override { ClosePress(); } // there is no way back
    void OnAppPause(bool paused) override;
    void OnAppQuit() override { GenerateFinalRoster(); }

private:
    engine::Routine StartDraft();
    engine::Routine OfferPair();
    engine::Routine FlyToDeck(int side);
    engine::Routine FinishDrafting();

    void PickedCard(int side);
    void PopupPlayerInfo(int side);
    void ClosePreview();
    void ShowTimer(float secondsLeft);
    void ShowDeck();
    engine::SceneObject& Choice(int side) const;

    /// The cards that he has, and for each pair that is left one by chance.
    std::vector<RosterCard> CompletedByChance() const;
    void GenerateFinalRoster();

    EventRun run;
    std::vector<DraftPickGenerator::Pair> pickList;
    std::vector<RosterCard> finalPlayerRoster;
    std::optional<int> pickedSide, previewedSide;
    bool canPick = false, isFinal = false;
};
