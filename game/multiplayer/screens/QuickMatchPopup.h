#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/texts/LocText.h"
#include "game/ui/framework/NbWindow.h"

class LocalizedTMPro;

/// Asks whether to play a quick match, or one with a friend by room code.
class QuickMatchPopup : public NbWindow {
public:
    /// `onButtonClicked` starts the quick match.
    static void Open(MatchType mode, const LocText& title, bool isBoosted, std::function<void()> onButtonClicked);

    void StartGame();
    void CustomMatch();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> titleText, noteText;
    engine::Ref<engine::SceneObject> boostedMatch;
    MatchType matchMode = MatchType::Multiplayer;
    std::function<void()> onButtonClicked; ///< Empty once the player has chosen.
};
