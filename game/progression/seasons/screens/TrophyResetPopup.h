#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/framework/NbWindow.h"

struct NewSeasonInfo;

/// The farewell to a season: what the player reached, what he takes along, and what the pass's bank has paid. It only
/// shows; the record has changed before.
class TrophyResetPopup : public NbWindow {
public:
    static void Open(const NewSeasonInfo& info);
    void Init(const NewSeasonInfo& info);

    void Describe(engine::Fields& f) override;

private:
    void ShowSeason(const char* card, int season, int trophies);
    engine::Motion CountTrophies(const char* card, int trophies);
    void StartCountNewTrophies();
    void StartCountBonusBankCoins();
    void AnimationEnd();
    /// The first tap ends the counting, the second closes.
    void Tapped();

    engine::Tween counting;
};
