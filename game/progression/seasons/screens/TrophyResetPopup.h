#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/framework/NbWindow.h"

struct NewSeasonInfo;

/// Shows the end of a season: what the player reached, what they keep, and what the pass's bonus bank has paid. It
/// changes nothing; the record has already been updated.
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
    /// Ends the animation or, if it has already ended, closes the popup.
    void Tapped();

    engine::Tween counting;
};
