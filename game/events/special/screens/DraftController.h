#pragma once

#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/ui/framework/NbModal.h"

/// Lets the player choose one of two cards, five times. The chosen cards form the run's deck, and a match begins.
class DraftController : public NbModal {
public:
    float pickTimerLength = 15;

    static void Open(const EventRun& run);
    bool CanPick() const { return canPick; }
    /// Returns a match's deck in the format that runs store.
    static std::vector<RosterCard> GetSaveMatchupFormat(const std::vector<MatchCard>& deck);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override { ClosePress(); } // uses up the back key: the player can't go back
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

    /// Returns the chosen cards, and a random card from each remaining pair.
    std::vector<RosterCard> CompletedAtRandom() const;
    void GenerateFinalRoster();

    EventRun run;
    std::vector<DraftPickGenerator::Pair> pickList;
    std::vector<RosterCard> finalPlayerRoster;
    std::optional<int> pickedSide, previewedSide;
    bool canPick = false, isFinal = false;
};
