#pragma once

#include "game/battle/screens/kit/UIScreen.h"

class LocalizedTMPro;

namespace TDCore {

/// The simple end screen of a match with `MatchPanels`: a message, and buttons to leave the match.
class UIGameOverScreen : public UIScreen {
public:
    void Show(bool playerWon);
    void Hide() { HideScreen(); }

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> lbGameOverMsg;
};

} // namespace TDCore
