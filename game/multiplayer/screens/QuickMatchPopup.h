#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/texts/LocText.h"
#include "game/ui/framework/NbWindow.h"

class LocalizedTMPro;

/// Asks whom to play with: whoever is found, or a friend with a room code.
class QuickMatchPopup : public NbWindow {
public:
    /// The callback starts the random search.
    static void Open(MatchType mode, const LocText& title, bool isBoosted, std::function<void()> onButtonClicked);

    void StartGame();
    void CustomMatch();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> titleText, noteText;
    engine::Ref<engine::SceneObject> boostedMatch;
    MatchType matchMode = MatchType::Multiplayer;
    std::function<void()> onButtonClicked; ///< None once the player has chosen.
};
